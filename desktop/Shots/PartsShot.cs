/*
 * Paints every sample at fixed coordinates on one sheet, from top to bottom, and writes its skin
 * or style name below it. Draw sets the ground first and then calls one method per band; they
 * share nothing but the sheet, so a band that grows must be kept clear of its neighbours by hand.
 * Within a sample the skin comes first, then the icon or text that lies on it.
 */
namespace Gloamhold.Desktop;

/// <summary>Draws a sheet of all parts of the interface's skin and all text styles, with their names.</summary>
static class PartsShot
{
    /// <summary>
    /// The coordinates below are written for this size and don't follow it when it changes.
    /// </summary>
    public const int Width = 1200, Height = 1020;

    public static void Draw(Sheet sheet)
    {
        sheet.Ground(Width, Height);
        Frames(sheet);
        Buttons(sheet);
        Marks(sheet);
        Slots(sheet);
        TabsAndSkills(sheet);
        Styles(sheet);
    }

    /// <summary>
    /// Fills the top band: three large frames with widths of their own, then five surfaces in even
    /// steps.
    /// </summary>
    static void Frames(Sheet sheet)
    {
        foreach (var (name, x, width) in new[] { ("panel", 24, 180), ("popup", 228, 170), ("frame", 422, 130) })
        {
            sheet.Skin(name, x, 20, width, 150);
            sheet.Name(name, x, 177, width);
        }
        string[] surfaces = ["well", "card", "carddim", "cardhot", "tip"];
        // A step of 124 with a width of 104 leaves a gap of 20 between surfaces.
        for (int i = 0; i < surfaces.Length; i++)
        {
            sheet.Skin(surfaces[i], 572 + i * 124, 40, 104, 110);
            sheet.Name(surfaces[i], 572 + i * 124, 157, 104);
        }
    }

    /// <summary>
    /// Shows the wide buttons with their pressed and disabled states, and below them the square
    /// ones.
    /// </summary>
    static void Buttons(Sheet sheet)
    {
        (string Skin, string Text)[] buttons = [("green", "Buy"), ("gold", "Upgrade"), ("blue", "Refresh"), ("red", "Delete"), ("slate", "Cancel")];
        for (int i = 0; i < buttons.Length; i++)
        {
            float x = 24 + i * 168;
            sheet.Skin(buttons[i].Skin, x, 212, 150, 72);
            // The text box is 8 lower in height than the skin, which puts its middle 4 units above
            // the middle of the button.
            sheet.Text(buttons[i].Text, "btn", x, 212, 150, 64);
            sheet.Name(buttons[i].Skin, x, 291, 150);
        }
        // The pressed state is the 140 by 72 button at .95, which gives 133 by 68.4. Half of the
        // lost width moves x from 864 to 867.5; half of the lost height and 2 units more move y
        // from 212 to 215.8.
        sheet.Skin("green", 867.5f, 215.8f, 133, 68.4f, size: .95f, tint: Colour.Of(0xD6D6E2));
        sheet.Text("Buy", "btn", 867.5f, 216, 140, 64, size: .95f);
        sheet.Name("pressed", 864, 291, 140);
        // The grey look changes the skin alone, so the text gets its paler colour separately.
        sheet.Skin("green", 1022, 212, 140, 72, look: Look.Grey);
        sheet.Text("Buy", "btn", 1022, 212, 140, 64, colour: Colour.Of(0xA6ABC4));
        sheet.Name("disabled: grey", 1022, 291, 140);

        (string Skin, string Icon)[] squares = [("sq-green", "plus"), ("sq-gold", "gift"), ("sq-blue", "film"), ("sq-red", "cross"), ("sq-slate", "gear")];
        for (int i = 0; i < squares.Length; i++)
        {
            float x = 24 + i * 82;
            sheet.Skin(squares[i].Skin, x, 322, 60, 60);
            // The icon of 38 has 11 units on either side in the square of 60, but 8 above and 14
            // below, so it sits a little high.
            sheet.Icon(squares[i].Icon, x + 11, 330, 38);
            sheet.Name(squares[i].Skin, x, 389, 60);
        }
        sheet.Skin("x", 434, 325, 54, 54);
        sheet.Name("x", 434, 386, 54);
        sheet.Skin("check", 510, 330, 44, 44);
        // The tick is 2 units larger than its box and starts 5 units higher, so it sticks out at
        // the top.
        sheet.Icon("tick", 512, 325, 46);
        sheet.Name("check", 510, 381, 44);
    }

    /// <summary>
    /// Shows the small marks: dot, pills, plaque, chip, toast and bars.
    /// </summary>
    static void Marks(Sheet sheet)
    {
        sheet.Skin("dot", 588, 339, 26, 26);
        sheet.Name("dot", 588, 372, 26);
        (string Skin, string Text)[] pills = [("pill-red", "NEW"), ("pill-gold", "64"), ("pill-green", "OK"), ("pill-blue", "Info"), ("pill-violet", "Rare"), ("pill-dark", "Layer")];
        for (int i = 0; i < pills.Length; i++)
        {
            float x = 642 + i * 92;
            sheet.Skin(pills[i].Skin, x, 337, 76, 30);
            sheet.Text(pills[i].Text, "tag", x, 336, 76, 30);
            sheet.Name(pills[i].Skin, x, 374, 76);
        }

        sheet.Skin("plaque", 24, 420, 330, 76);
        sheet.Text("Title", "title", 24, 423, 330, 60);
        sheet.Name("plaque", 24, 503, 330);
        sheet.Skin("chip", 392, 436, 150, 44);
        // The coin begins 6 units left of the chip and overlaps its edge; the number starts at
        // 438, clear of the coin, which ends at 434.
        sheet.Icon("coin", 386, 433, 48);
        sheet.Text("1.36M", "num", 438, 438, 90, 40, Align.Right);
        sheet.Name("chip", 392, 487, 150);
        sheet.Skin("toast", 574, 430, 380, 56);
        sheet.Text("Bag is full", "h3", 574, 429, 380, 56, colour: Colour.Of(0xFF0000));
        sheet.Name("toast", 574, 493, 380);
        (string Skin, float Part)[] bars = [("bar-hp", .7f), ("bar-mp", .5f), ("bar-exp", .3f)];
        for (int i = 0; i < bars.Length; i++)
        {
            // The empty bar goes first, and the filled part is laid over it in the same rectangle.
            sheet.Skin("bar", 974, 424 + i * 28, 170, 22);
            sheet.Skin(bars[i].Skin, 974, 424 + i * 28, 170, 22, fill: bars[i].Part);
        }
        sheet.Name("bar + hp, mp, exp, green", 974, 503, 170);
    }

    /// <summary>
    /// Shows the item slots by colour, then the selection and the cooldown as layers over a filled
    /// slot.
    /// </summary>
    static void Slots(Sheet sheet)
    {
        // The index is also the number of the colour skin, so the order matters. The null leaves
        // the last slot empty.
        string?[] icons = ["scroll", "feet1", "hand2", "weapon3", "neck3", "shield3", "head4", null];
        for (int i = 0; i < icons.Length; i++)
        {
            float x = 24 + i * 115;
            sheet.Skin($"color{i}", x, 536, 98, 98);
            if (icons[i] is { } icon)
                sheet.Icon(icon, x + 9, 543, 80);
            // Steps are drawn for 1 to 6 only; slots 0 and 7 show their colour alone, and the
            // label below follows the same condition.
            if (i is > 0 and < 7)
                sheet.Skin($"step{i}", x, 536, 98, 98);
            sheet.Name(i is > 0 and < 7 ? $"color{i} +step{i}" : $"color{i}", x, 641, 98);
        }
        sheet.Skin("color3", 946, 536, 98, 98);
        sheet.Icon("staff3", 955, 543, 80);
        sheet.Skin("select", 946, 536, 98, 98);
        sheet.Name("select", 946, 641, 98);
        sheet.Skin("color1", 1068, 536, 98, 98);
        sheet.Icon("hp1", 1077, 543, 80);
        // The sweep gets the rest, .38, while the label names the .62.
        sheet.Sweep("cool", 1068, 536, 98, 1 - .62f);
        sheet.Text("8", "h1", 1068, 536, 98, 98);
        sheet.Name("cool .62", 1068, 641, 98);
    }

    static void TabsAndSkills(Sheet sheet)
    {
        // The active tab is 112 high and the other 96, but both end at y 796, so the active one
        // rises 16 units above it.
        sheet.Skin("tab-on", 24, 684, 130, 112);
        sheet.Icon("bag", 63, 696, 52);
        sheet.Text("tab on", "tabt", 24, 752, 130, 26);
        sheet.Skin("tab", 166, 700, 130, 96);
        sheet.Icon("store", 205, 706, 52);
        sheet.Text("tab off", "tabt", 166, 762, 130, 26);

        string[] skills = ["skill-fire", "skill-ice", "skill-bolt", "skill-holy", "skill-dark", "skill-steel"];
        for (int i = 0; i < skills.Length; i++)
        {
            sheet.Skin(skills[i], 314 + i * 112, 688, 96, 96);
            sheet.Name(skills[i], 314 + i * 112, 791, 96);
        }
        sheet.Skin("stripe", 990, 720, 190, 34);
        sheet.Text("Attack", "body", 1002, 723, 90, 28, Align.Left);
        sheet.Text("640", "h3", 1078, 723, 90, 28, Align.Right);
        sheet.Name("stripe", 990, 761, 190);
    }

    /// <summary>
    /// Writes a sample in each text style, with the name of the style 60 units below.
    /// </summary>
    static void Styles(Sheet sheet)
    {
        (string Style, string Text, float X)[] upper =
        [
            ("title", "Merchant", 24), ("big", "184,620", 224), ("h1", "Aldren 64", 404), ("h2", "Bone Warden", 554),
            ("h3", "Vault Key", 724), ("num", "2,480", 844), ("btn", "Equip", 924), ("btns", "Sold out", 1014),
        ];
        (string Style, string Text, float X)[] lower =
        [
            ("body", "Body text 20", 24), ("small", "Small text 18", 164), ("tiny", "Tiny 16", 304), ("tag", "TAG 16", 384), ("tabt", "Tab 19", 464),
            ("count", "+12 ×24", 544), ("dmg", "1,023", 644), ("crit", "2,846", 754), ("heal", "+1,420", 924), ("mana", "+85", 1064),
        ];
        // The x values are set by hand to suit the length of each sample. The box of 200 is wider
        // than most steps between them, so a longer sample can run into the next one.
        foreach (var (row, y) in new[] { (upper, 832), (lower, 924) })
            foreach (var (style, text, x) in row)
            {
                sheet.Text(text, style, x, y, 200, 62, Align.Left);
                sheet.Text(style, "tiny", x, y + 60, 100, 20, Align.Left);
            }
    }
}
