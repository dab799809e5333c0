/*
 * A click opens a popup list on the canvas, and a click on one of its rows sets the choice by its
 * index in the options. The button's own text is the chosen option, written again when the choice,
 * the options or the language change. The open list belongs to a routine, so closing means
 * stopping that routine, whose end destroys the list.
 */
using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A button that shows a choice, and opens the list of all of them.</summary>
public sealed class Dropdown : Button
{
    const float RowHeight = 56, MostRows = 7, Edge = 10;

    IReadOnlyList<string> _options = [];
    int _chosen;
    Routine? _open; // holds the list; it ends when the choice is made, and when this is hidden

    public Dropdown(string name, Node parent) : base(name, parent) => (Skin, Align, Pad) = ("well", Align.Left, new(18, 0, 50, 0));

    /// <summary>The choices, as texts or text ids.</summary>
    public IReadOnlyList<string> Options
    {
        get => _options;
        set
        {
            Close();
            _options = value;
            // Keeps the index within the new options without telling Changed: choice 5 of a list
            // cut to three becomes 2. With no options it is 0, and ShowChoice leaves the old text
            // standing.
            _chosen = Math.Clamp(_chosen, 0, Math.Max(0, value.Count - 1));
            ShowChoice();
        }
    }

    /// <summary>The number of the choice.</summary>
    public int Chosen
    {
        get => _chosen;
        set
        {
            // An index out of range is ignored, not clamped.
            if (value == _chosen || value < 0 || value >= _options.Count)
                return;
            _chosen = value;
            ShowChoice();
            if (Shown)
                Changed?.Invoke(value);
        }
    }

    /// <summary>Told of every other choice while it is shown.</summary>
    public Action<int>? Changed { get; set; }

    protected internal override void OnClicked(Vector2 at)
    {
        base.OnClicked(at);
        if (Enabled && Shown && _options.Count > 0) // what else a click did may have closed the window
            Open();
    }

    protected override void OnLanguageChanged() => ShowChoice();

    protected override void OnDraw(Pen pen, in Brush brush)
    {
        base.OnDraw(pen, brush);
        float arrow = 28 * pen.Scale * brush.Size;
        // The arrow ends half its width from the right edge, so it takes 42 units there, within
        // the 50 that Pad keeps free of text.
        pen.Icon("down", new(brush.Place.Right - 1.5f * arrow, brush.Place.Centre.Y - arrow / 2, arrow, arrow), brush.Of(Colour.White), size: brush.Size, look: brush.Look);
    }

    void ShowChoice()
    {
        if (Chosen < _options.Count)
            Write(TextOf(Chosen));
    }

    string TextOf(int option) => Canvas.Texts.Find(_options[option]) ?? _options[option];

    void Open()
    {
        Close();
        var box = Box;
        float height = MathF.Min(_options.Count, MostRows) * RowHeight + 2 * Edge;
        // Three options need 3 * 56 + 20 = 188 units, and seven or more need 412. With the
        // button's lower edge at 300, the first list hangs below it and the second stands on its
        // top.
        float y = box.Y - height > 0 ? box.Y - height : box.Top; // where there is room
        var list = new Widget("Options", Canvas) { Clicked = Close };
        _open = Run(Hold(list));
        var frame = new Widget("Frame", list) { Skin = "popup", Solid = true, Anchor = Align.Left | Align.Bottom, Position = new(box.X, y, 0), Size = new(box.Width, height) };
        var rows = new ListView("Rows", frame)
        {
            Width = new(-2 * Edge, 1),
            Height = new(-2 * Edge, 1),
            MakeCell = content => new Button("Option", content) { Height = RowHeight, Align = Align.Left, Pad = new(12, 0, 12, 0), SmallestText = 13 },
        };
        rows.FillCell = (option, row) =>
        {
            row.Text = TextOf(option);
            row.Skin = option == Chosen ? "cardhot" : null;
            row.Clicked = () => Choose(option);
        };
        rows.Count = _options.Count;
        rows.ScrollTo(Chosen);
    }

    void Choose(int option)
    {
        // The list is gone before Changed runs, so a handler can set new options or open something
        // else.
        Close();
        Chosen = option;
    }

    void Close() => _open?.Stop();

    static IEnumerator<Wait> Hold(Widget list)
    {
        try
        {
            yield return Wait.Until(() => list.Gone);
        }
        finally
        {
            // Runs however the routine ends, so no list outlives it.
            list.Destroy();
        }
    }
}
