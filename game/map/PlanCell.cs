namespace Gloamhold;

/// <summary>The cell of a floor plan that describes one block.</summary>
/// <param name="Build">1 high wall, 2 floor, 3 low wall, 4 special floor, 5 pillar, 10 stage, 11 landmark, 12 slide; 0 for nothing and for blocks that do something.</param>
/// <param name="Ground">The ground under a block that does something.</param>
/// <param name="IsRefuge">True if the hero can be teleported here at random.</param>
public readonly record struct PlanCell(short Build, short Ground, eBlockFuncType Kind, eBlockOpenType Open, bool IsRefuge)
{
    /// <summary>The values of <see cref="Build"/> for plain floor and for a slide.</summary>
    public const short Floor = 2, Slide = 12;

    const char Hidden = '*', Closed = '!', NoRefuge = '#';

    public bool IsEmpty => this == default;

    /// <summary>Reads a cell such as "2", "*1" or "0&amp;80&amp;0" (ground, kind, open or not). A fourth number, the block's rotation, is ignored.</summary>
    internal static PlanCell Read(ReadOnlySpan<char> text)
    {
        char flag = text.IsEmpty || char.IsAsciiDigit(text[0]) ? ' ' : text[0];
        if (flag != ' ')
            text = text[1..];
        Span<Range> parts = stackalloc Range[4];
        int count = text.Split(parts, '&');
        Span<short> values = stackalloc short[4];
        for (int i = 0; i < count; i++)
            if (!short.TryParse(text[parts[i]], out values[i]))
                return default;

        bool acts = count > 2;
        short build = acts ? (short)0 : values[0];
        if (!acts && build == 0)
            return default;
        // Odd builds bar the way, even ones are open. Odd ones from 5 on are objects such as pillars, except 7 and 29.
        int open = (acts ? values[2] : 1 - build % 2) + flag switch { Hidden => 2, Closed => 4, _ => 0 };
        var kind = acts ? (eBlockFuncType)values[1] : build >= 5 && build % 2 == 1 && build is not (7 or 29) ? eBlockFuncType.eBFTypeSpecailBuild : eBlockFuncType.eBFTypeNone;
        return new(build, acts ? values[0] : (short)0, kind, (eBlockOpenType)open, flag != NoRefuge);
    }
}
