namespace Gloamhold.Engine;

/// <summary>Calculations on a grid with a value for each pixel.</summary>
static class PixelGrid
{
    public const float Far = 1e10f;

    /// <summary>Replaces each value, which is 0 or <see cref="Far"/>, by the exact squared distance to the nearest 0.</summary>
    public static void Distance(float[] field, int width, int height)
    {
        int longest = Math.Max(width, height);
        float[] line = new float[longest], result = new float[longest], borders = new float[longest + 1];
        int[] centres = new int[longest];
        for (int x = 0; x < width; x++)
        {
            for (int y = 0; y < height; y++)
                line[y] = field[y * width + x];
            Distance(line.AsSpan(0, height), result, centres, borders);
            for (int y = 0; y < height; y++)
                field[y * width + x] = result[y];
        }
        for (int y = 0; y < height; y++)
        {
            field.AsSpan(y * width, width).CopyTo(line);
            Distance(line.AsSpan(0, width), result, centres, borders);
            result.AsSpan(0, width).CopyTo(field.AsSpan(y * width));
        }
    }

    // Handles one line: the result is the lowest of the parabolas that stand on its values. The one at centres[i] is the lowest between borders[i] and borders[i + 1].
    static void Distance(ReadOnlySpan<float> line, float[] result, int[] centres, float[] borders)
    {
        int last = 0;
        centres[0] = 0;
        borders[0] = float.NegativeInfinity;
        borders[1] = float.PositiveInfinity;
        for (int i = 1; i < line.Length; i++)
        {
            float crossing = Crossing(line, centres[last], i);
            while (last > 0 && crossing <= borders[last])
                crossing = Crossing(line, centres[--last], i);
            last++;
            centres[last] = i;
            borders[last] = crossing;
            borders[last + 1] = float.PositiveInfinity;
        }
        int at = 0;
        for (int i = 0; i < line.Length; i++)
        {
            while (borders[at + 1] < i)
                at++;
            float away = i - centres[at];
            result[i] = away * away + line[centres[at]];
        }
    }

    static float Crossing(ReadOnlySpan<float> line, int a, int b) => (line[b] + b * b - line[a] - a * a) / (2 * b - 2 * a);

    /// <summary>Blurs the values by two passes of a box blur.</summary>
    public static void Blur(float[] field, int width, int height, int reach)
    {
        float[] between = new float[field.Length];
        for (int pass = 0; pass < 2; pass++)
        {
            for (int y = 0; y < height; y++)
                Blur(field, between, start: y * width, step: 1, count: width, reach);
            for (int x = 0; x < width; x++)
                Blur(between, field, start: x, step: width, count: height, reach);
        }
    }

    static void Blur(float[] from, float[] to, int start, int step, int count, int reach)
    {
        float part = 1f / (2 * reach + 1), sum = from[start] * (reach + 1);
        for (int i = 1; i <= reach; i++)
            sum += from[start + Math.Min(i, count - 1) * step];
        for (int i = 0; i < count; i++)
        {
            to[start + i * step] = sum * part;
            sum += from[start + Math.Min(i + reach + 1, count - 1) * step] - from[start + Math.Max(i - reach, 0) * step];
        }
    }
}
