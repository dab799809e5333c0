namespace Gloamhold.Engine;

/// <summary>Packs rectangles into a larger one from the top: each goes where its lower edge ends highest, below those that are already there.</summary>
sealed class Skyline(int across, int down)
{
    readonly List<(int X, int Y, int Width)> _steps = [(0, 0, across)]; // the lower outline of all placed rectangles, from left to right

    /// <returns>False if there is not enough room left.</returns>
    public bool Place(int width, int height, out int x, out int y)
    {
        int best = -1, bestEnd = int.MaxValue, bestWidth = int.MaxValue;
        for (int i = 0; i < _steps.Count && _steps[i].X + width <= across; i++)
        {
            int end = LowestEdge(i, width) + height;
            if (end <= down && (end < bestEnd || end == bestEnd && _steps[i].Width < bestWidth))
                (best, bestEnd, bestWidth) = (i, end, _steps[i].Width);
        }
        (x, y) = best < 0 ? default : (_steps[best].X, bestEnd - height);
        if (best >= 0)
            Cover(best, width, bestEnd);
        return best >= 0;
    }

    /// <summary>Returns how far down the placed rectangles reach within a width, counted from the left end of a step.</summary>
    int LowestEdge(int step, int width)
    {
        int y = 0;
        for (; width > 0; step++)
        {
            y = Math.Max(y, _steps[step].Y);
            width -= _steps[step].Width;
        }
        return y;
    }

    void Cover(int step, int width, int end)
    {
        int x = _steps[step].X, right = x + width;
        _steps.Insert(step, (x, end, width));
        int next = step + 1;
        while (next < _steps.Count && _steps[next].X + _steps[next].Width <= right)
            _steps.RemoveAt(next);
        if (next < _steps.Count && _steps[next].X < right)
            _steps[next] = (right, _steps[next].Y, _steps[next].X + _steps[next].Width - right);
    }
}
