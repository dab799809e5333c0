namespace Gloamhold.Engine;

/// <summary>The connected areas of a shape. Each takes its own material.</summary>
sealed class ReliefParts
{
    public readonly record struct Part(int Area, float X, float Y);

    readonly List<Part> _parts = [];
    readonly int[] _ranks;

    public ReliefParts(bool[] shape, int width, int height)
    {
        Labels = new int[shape.Length];
        var stack = new Stack<int>();
        for (int i = 0; i < shape.Length; i++)
            if (shape[i] && Labels[i] == 0)
                _parts.Add(Fill(i));
        float area = Math.Max(1, _parts.Sum(part => (float)part.Area));
        Centre = (_parts.Sum(part => part.X * part.Area) / area, _parts.Sum(part => part.Y * part.Area) / area);
        _ranks = Rank();

        Part Fill(int from)
        {
            int label = _parts.Count + 1, area = 0;
            double sumX = 0, sumY = 0;
            Reach(from);
            while (stack.TryPop(out int at))
            {
                int x = at % width, y = at / width;
                area++;
                sumX += x;
                sumY += y;
                if (x > 0)
                    Reach(at - 1);
                if (x < width - 1)
                    Reach(at + 1);
                if (y > 0)
                    Reach(at - width);
                if (y < height - 1)
                    Reach(at + width);
            }
            return new(area, (float)(sumX / area / width), (float)(sumY / area / height));

            void Reach(int at)
            {
                if (!shape[at] || Labels[at] != 0)
                    return;
                Labels[at] = label;
                stack.Push(at);
            }
        }
    }

    /// <summary>The number of the part to which each pixel belongs, from 1; 0 is none.</summary>
    public int[] Labels { get; }

    /// <summary>The middle of all parts, from 0 to 1 across and down.</summary>
    public (float X, float Y) Centre { get; }

    public Part this[int label] => _parts[label - 1];

    public int Count => _parts.Count;

    /// <summary>Returns which material a part takes: 0, the first, is for the largest part.</summary>
    public int MaterialIndexOf(int label) => _ranks[label - 1];

    // Mirrored parts left and right of the middle share a material, such as the two gloves of a pair.
    int[] Rank()
    {
        int[] ranks = new int[_parts.Count];
        int next = 0;
        var order = Enumerable.Range(0, _parts.Count).OrderByDescending(i => _parts[i].Area).ToArray();
        for (int i = 0; i < order.Length; i++)
        {
            var part = _parts[order[i]];
            int twin = Array.FindIndex(order, 0, i, other => AreMirrored(part, _parts[other]));
            ranks[order[i]] = twin >= 0 ? ranks[order[twin]] : next++;
        }
        return ranks;
    }

    bool AreMirrored(Part part, Part larger) =>
        part.Area > larger.Area * .72f && MathF.Abs(part.Y - larger.Y) < .05f && MathF.Abs(part.X + larger.X - 2 * Centre.X) < .07f;
}
