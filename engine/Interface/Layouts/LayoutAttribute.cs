/*
 * Holds the table that turns the text of a layout attribute into a change on a widget.
 * LayoutReader looks up an entry by tag and name, checks WidgetType and calls Read once; the
 * action that comes back is kept in the part and runs for each widget built from it. Read returns
 * null for text that doesn't fit, which the reader reports as a fault. An entry pairs one of the
 * small readers below with a setter, and For joins the two. LayoutPlace also uses ChangeAlign, and
 * LayoutReader uses IsTextId.
 */
using System.Globalization;
using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>An attribute of the layout files: the type of widget that has it, how its text is read, and the kind of asset it names, if any.</summary>
sealed record LayoutAttribute(Type WidgetType, Func<string, Action<Widget>?> Read, string? AssetKind = null)
{
    delegate bool Reader<T>(string text, out T value);

    /// <summary>All attributes by name. One with another meaning on a certain tag has the key "tag attribute".</summary>
    public static readonly Dictionary<string, LayoutAttribute> All = new()
    {
        ["at"] = For<Widget, LayoutPlace>(LayoutPlace.TryParse, (widget, place) => place.Apply(widget)),
        ["s"] = For<Widget, string>(Word, (widget, skin) => widget.Skin = skin, "skin"),
        ["icon"] = For<Widget, string>(Word, (widget, icon) => widget.Icon = icon, "icon"),
        ["tint"] = For<Widget, Colour>(HexColour, (widget, colour) => widget.Tint = colour),
        ["alpha"] = For<Widget, float>(Number, (widget, alpha) => widget.Alpha = alpha),
        ["scale"] = For<Widget, float>(Number, (widget, scale) => widget.Scale *= scale),
        ["flip"] = For<Widget, bool>(Flag, (widget, on) => widget.Scale *= new Vector3(on ? -1 : 1, 1, 1)),
        ["turn"] = For<Widget, float>(Number, (widget, degrees) => widget.Angles = new(0, 0, -degrees)),
        ["mood"] = For<Widget, Mood>(MoodName, (widget, mood) => widget.Mood = mood),
        ["grey"] = For<Widget, bool>(Flag, (widget, on) => widget.Grey = on),
        ["add"] = For<Widget, bool>(Flag, (widget, on) => widget.Glows = on),
        ["fill"] = For<Widget, float>(Number, (widget, fill) => widget.Fill = fill),
        ["cool"] = For<Widget, float>(Number, (widget, left) => widget.CoolDownLeft = left),
        ["coolmask"] = For<Widget, string>(Word, (widget, skin) => widget.CoolDownSkin = skin, "skin"),
        ["clip"] = For<Widget, bool>(Flag, (widget, on) => widget.ClipsChildren = on),
        ["cover"] = For<Widget, bool>(Flag, (widget, on) => (widget.CoversCanvas, widget.Solid) = (on, on)),
        ["solid"] = For<Widget, bool>(Flag, (widget, on) => widget.Solid = on),
        ["binds"] = For<Widget, bool>(Flag, (widget, on) => widget.Binds = on),
        ["opens"] = For<Widget, string>(Word, (widget, window) => widget.Canvas.Layouts.Opens?.Invoke(widget, window)),
        ["off"] = For<Widget, bool>(Flag, (widget, off) => widget.Active = !off),

        ["text"] = For<Widget, string>(Word, Write),
        ["style"] = For<Widget, string>(Word, (widget, style) => widget.Style = style, "style"),
        ["c"] = For<Widget, Colour>(HexColour, (widget, colour) => widget.TextColour = colour),
        ["align"] = For<Widget, string>(Sides, (widget, sides) => widget.Align = ChangeAlign(sides, widget.Align)),
        ["min"] = For<Widget, float>(Number, (widget, size) => widget.MinTextSize = size),
        ["max"] = For<Widget, float>(Number, (widget, width) => widget.MaxWidth = width),
        ["wrap"] = For<Widget, bool>(Flag, (widget, on) => widget.Wraps = on),
        ["pad"] = For<Widget, Padding>(Pads, (widget, pad) => widget.Pad = pad),
        ["fit"] = For<Widget, string>(Word, (widget, sides) => (widget.FitsWidth, widget.FitsHeight) = (sides.Contains('w'), sides.Contains('h'))),

        ["gap"] = For<Group, Vector2>(Pair, (group, gap) => group.Gap = gap),
        ["cols"] = For<Group, int>(Integer, (group, columns) => group.Columns = columns),
        ["list gap"] = For<ListView, Vector2>(Pair, (list, gap) => list.Gap = gap),
        ["list cols"] = For<ListView, int>(Integer, (list, columns) => list.Columns = columns),
        ["across"] = For<ScrollView, bool>(Flag, (scroll, on) => scroll.Sideways = on),

        ["on"] = For<Toggle, bool>(Flag, (toggle, on) => toggle.On = on),
        ["one"] = For<Toggle, bool>(Flag, (toggle, on) => toggle.Exclusive = on),
        ["son"] = For<Toggle, string>(Word, (toggle, skin) => toggle.SkinOn = skin, "skin"),
        ["dead"] = For<Button, bool>(Flag, (button, on) => button.Enabled = !on),
        ["repeat"] = For<Button, float>(Number, (button, seconds) => button.RepeatInterval = seconds),
        ["bar s"] = For<ProgressBar, string>(Word, (bar, skin) => bar.FillSkin = "bar-" + skin),
        ["limit"] = For<TextField, int>(Integer, (field, limit) => field.Limit = limit),
        ["hint"] = For<TextField, string>(Word, (field, hint) => field.Hint = hint),
        ["time text"] = For<Countdown, string>(Word, (time, sentence) => time.Sentence = sentence),
    };

    /// <summary>True if a text is an id: only digits, or a name such as "@settings". Layouts never show plain numbers, so digits are always an id.</summary>
    public static bool IsTextId(string text) => text is ['@', .. var name] ? name.All(char.IsAsciiLetterOrDigit) : text.Length > 0 && text.All(char.IsAsciiDigit);

    /// <summary>Changes an alignment by letters: l, c, r for left, centre, right; t, m, b for top, middle, bottom. A direction without a letter stays.</summary>
    public static Align ChangeAlign(string letters, Align before)
    {
        // The letters apply in order, so of two for the same direction the last wins: "lr" ends as
        // right. Centre and middle are stored as neither flag set, so a case for a side clears the
        // opposite flag and sets its own. For example, "tr" turns Left | Bottom into Left | Top
        // and then into Right | Top. The last case is meant for m but takes any other letter too,
        // so callers check the letters first.
        foreach (char letter in letters)
            before = letter switch
            {
                'l' => before & ~Align.Right | Align.Left,
                'r' => before & ~Align.Left | Align.Right,
                't' => before & ~Align.Bottom | Align.Top,
                'b' => before & ~Align.Top | Align.Bottom,
                'c' => before & ~(Align.Left | Align.Right),
                _ => before & ~(Align.Top | Align.Bottom),
            };
        return before;
    }

    /// <summary>
    /// Hides T and TWidget behind one signature, so that entries for all kinds of widgets fit in
    /// one dictionary. The text is parsed when Read is called and not when the action runs, so the
    /// widgets built from one part share the parsed value. The cast throws on a widget of another
    /// kind; WidgetType must therefore be checked before the action is kept.
    /// </summary>
    static LayoutAttribute For<TWidget, T>(Reader<T> read, Action<TWidget, T> set, string? assetKind = null) where TWidget : Widget =>
        new(typeof(TWidget), text => read(text, out var value) ? widget => set((TWidget)widget, value) : null, assetKind);

    /// <inheritdoc cref="Widget.Say"/>
    public static void Write(Widget widget, string text)
    {
        if (IsTextId(text))
            widget.TextId = text;
        else
            widget.Text = text;
    }

    /// <summary>
    /// Accepts any text; whether a skin, icon or style of that name exists is not checked here.
    /// </summary>
    static bool Word(string text, out string value)
    {
        value = text;
        return true;
    }

    /// <summary>
    /// Only checks the letters. The setter calls ChangeAlign, because the result depends on the
    /// alignment that the widget has by then.
    /// </summary>
    static bool Sides(string text, out string value)
    {
        value = text;
        return text.All(letter => "lcrtmb".Contains(letter));
    }

    static bool HexColour(string text, out Colour value) => Colour.TryParse(text, out value);

    /// <summary>
    /// Enum.TryParse also accepts plain numbers, even those without a name in the enum; IsDefined
    /// turns these down.
    /// </summary>
    static bool MoodName(string text, out Mood value) => Enum.TryParse(text, ignoreCase: true, out value) && Enum.IsDefined(value);

    static bool Number(string text, out float value) => AssetNumber.TryRead(text, out value);

    /// <summary>
    /// Allows a sign but no spaces or separators: "-3" is read, "1,000" and " 3" are not.
    /// </summary>
    static bool Integer(string text, out int value) => int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out value);

    static bool Flag(string text, out bool value)
    {
        // Only "0" and "1" are valid, so "true" is reported as a fault instead of counting as off.
        value = text == "1";
        return text is "0" or "1";
    }

    static bool Numbers(string text, out float[] values)
    {
        // Repeated spaces don't matter. A text without words succeeds with an empty array, so
        // callers must check the count.
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        values = new float[words.Length];
        for (int i = 0; i < words.Length; i++)
            if (!Number(words[i], out values[i]))
                return false;
        return true;
    }

    static bool Pair(string text, out Vector2 value)
    {
        // With one number, n[0] and n[^1] are the same element: "8" gives (8, 8), and "8 4" gives
        // (8, 4). The count is part of the check because an empty array has neither.
        bool good = Numbers(text, out float[] n) && n.Length is 1 or 2;
        value = good ? new(n[0], n[^1]) : default;
        return good;
    }

    // One number for all sides, two for the sides and for top and bottom, or four for left, top, right and bottom.
    static bool Pads(string text, out Padding value)
    {
        bool good = Numbers(text, out float[] n) && n.Length is 1 or 2 or 4;
        // Here too n[^1] serves both short forms: "6" gives 6 on all sides, "6 2" gives 6 left and
        // right and 2 at top and bottom.
        value = !good ? default : n.Length == 4 ? new(n[0], n[1], n[2], n[3]) : new(n[0], n[^1], n[0], n[^1]);
        return good;
    }
}
