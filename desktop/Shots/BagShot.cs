/*
 * Fills a bag grid and an item card from fixed tables. The grid's callback and the card's slot
 * both go through Show(Slot, int), which picks an item and hands its values to the public Show for
 * slots. Attribute lines use the Show for a Widget, which the bench picture calls too. The widget
 * fields must be set before OnLaidOut runs.
 */
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>A bag of many items in a recycling grid, and the card of one of them.</summary>
sealed class BagShot : ILaidOut
{
    /// <summary>
    /// Gems and Marks are split at spaces, and each gem word takes the next socket: "puple -" uses
    /// sockets 0 and 1.
    /// </summary>
    static readonly (int Level, int Frame, string? Icon, string Count, string Gems, string Marks)[] _items =
    [
        (4, 5, "weapon4", "+15", "red yello puple", "equip"), (3, 4, "weapon3", "+12", "red green", "select better"), (6, 6, "head4", "+9", "yello yello red", "new"),
        (5, 5, "body4", "+8", "puple -", "equitlock"), (2, 2, "feet2", "+4", "-", "better"),
        (1, 0, "hp1", "24", "", ""), (2, 0, "mp1", "11", "", ""), (3, 0, "elixir", "3", "", ""), (5, 0, "ruby", "7", "", "new"), (2, 0, "sapphire", "15", "", ""),
        (3, 3, "hand3", "+6", "green -", ""), (2, 2, "shield2", "+3", "-", ""), (4, 4, "neck3", "", "puple", "better"), (1, 1, "ring2", "", "", ""), (0, 1, "axe2", "", "", ""),
        (4, 0, "chest3", "2", "", ""), (3, 0, "key", "5", "", ""), (0, 0, "scroll", "6", "", ""), (1, 0, "petfood", "1.2K", "", ""), (3, 0, "petball", "9", "", ""),
        (2, 0, "emerald", "4", "", ""), (0, 0, "iron", "860", "", ""),
    ];

    static readonly (string Name, string Value, int Better)[] _attributes =
        [("900052", "1,284", 96), ("900053", "640", -35), ("900050", "3,200", 410), ("900056", "8.5%", 2), ("900055", "212", 24), ("900058", "1.15", 0)];

    readonly ListView _grid = null!;
    readonly Toggle[] _kinds = null!;
    readonly Widget _card = null!;

    public void OnLaidOut()
    {
        _kinds[0].On = true;
        _grid.FillCell = (index, cell) => Show((Slot)cell, index);
        _grid.Count = 10000;
        Show(_card.Get<Slot>("slot"), 1);
        // Item 1 carries the marks "select better", which Show has just set, so they can be
        // switched off only after it.
        _card["slot/select"].Active = _card["slot/better"].Active = false;
        foreach (var (name, value, better) in _attributes)
            Show(_card["attrs"].Add("attr", "text=" + name), value, better);
    }

    /// <summary>A line that names an attribute, with what would be gained or lost.</summary>
    public static void Show(Widget line, string value, int better)
    {
        line["val"].Text = value;
        // Expects a freshly added line: with 0 it returns before the arrows and the difference,
        // and nothing here clears old ones.
        if (better == 0)
            return;
        // The arrow carries the sign: -35 turns on "down" and reads 35.
        line[better > 0 ? "up" : "down"].Active = true;
        line["delta"].Text = Math.Abs(better).ToString();
        line["delta"].TextColour = Colour.Of(better > 0 ? 0x7DF06Au : 0xFF7A6Au);
    }

    static void Show(Slot slot, int index)
    {
        slot.Empty();
        // The 22 items repeat every 40 cells with 18 empty ones after them: index 41 shows item 1,
        // index 62 stays empty.
        if (index % 40 >= _items.Length)
            return;
        var item = _items[index % 40];
        Show(slot, item.Level, item.Frame, item.Icon, item.Count, item.Gems);
        foreach (string mark in item.Marks.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            slot.Mark(mark);
        // Must follow the call above, which sets this mark when frame is above 0; head4 would read
        // 12.
        if (item.Marks.Contains("new"))
            slot.Mark("equitlev", false);
    }

    public static void Show(Slot slot, int level, int frame, string? icon, string count, string gems)
    {
        (slot.Level, slot.Frame, slot.Picture, slot.Count) = (level, frame, icon, count);
        if (frame > 0)
            slot.Mark("equitlev", (level + frame).ToString());
        string[] sockets = gems.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (int i = 0; i < sockets.Length; i++)
            slot.Socket(i, sockets[i]);
    }
}
