using System.Text;

namespace Gloamhold.Pack;

/// <summary>A floor plan as its file draws it: one sign for each block, in the middle of a square whose outermost blocks are always empty.</summary>
sealed class Drawing
{
    public const int Size = 50, Blocks = Size * Size;
    const int HeadLines = 2; // a line about the plan, and an empty one

    readonly char[] _signs = new char[Blocks];
    readonly int _top, _left;

    /// <exception cref="FormatException">The plan is too large, or has an unknown sign.</exception>
    public Drawing(string text)
    {
        string[] rows = [.. text.TrimEnd().Split('\n').Skip(HeadLines).Select(static row => row.TrimEnd())];
        int width = rows.Select(static row => row.Length).DefaultIfEmpty().Max();
        if (rows.Length is 0 or > Size - 2 || width > Size - 2)
            throw new FormatException($"is {rows.Length} × {width} blocks large; 1 to {Size - 2} each way fit, below a head and an empty line");
        (_top, _left) = ((Size - rows.Length) / 2, (Size - width) / 2);
        Array.Fill(_signs, ' ');
        foreach (var (i, row) in rows.Index())
            row.CopyTo(0, _signs, (_top + i) * Size + _left, row.Length);
        foreach (var (block, sign) in _signs.Index())
            if (Signs.Cell(sign) is null)
                throw new FormatException($"the sign {sign} in line {LineOf(block)} means nothing");
    }

    public char this[int block] => _signs[block];

    public ReadOnlySpan<char> AllSigns => _signs;

    public IEnumerable<int> Find(char sign)
    {
        for (int block = -1; (block = Array.IndexOf(_signs, sign, block + 1)) >= 0;)
            yield return block;
    }

    public int LineOf(int block) => block / Size - _top + HeadLines + 1;

    public int ColumnOf(int block) => block % Size - _left + 1;

    /// <summary>Returns the plan as the table that the game reads.</summary>
    /// <param name="isRefuge">Whether the hero can be teleported to a block at random.</param>
    public string ToTable(Func<int, bool> isRefuge)
    {
        var table = new StringBuilder();
        for (int block = 0; block < Blocks; block++)
        {
            if (block > 0)
                table.Append(block % Size == 0 ? "\r\n" : ",");
            if (Signs.Floors.Contains(_signs[block]) && !isRefuge(block))
                table.Append('#'); // bars random teleports
            string cell = Signs.Cell(_signs[block])!;
            table.Append(IsOnSlide(block) ? Signs.OnSlide(cell) : cell);
        }
        return table.ToString();

        bool IsOnSlide(int block) => _signs[block] != ' ' && WalkGraph.SideSteps.Count(step => _signs[block + step] == Signs.Slide) > 1;
    }
}
