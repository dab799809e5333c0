using System.Numerics;

namespace Gloamhold.Engine;

public partial class Widget
{
    static readonly Colour _greyText = Colour.Of(0xA6ABC4);

    string _text = "";
    string? _textId;
    TextStyle? _style;
    TextRun? _run;
    Vector2 _runRoom;
    bool _runGrey;

    /// <summary>The text on the widget, with the tags of <see cref="Markup"/>.</summary>
    public virtual string Text
    {
        get => _text;
        set
        {
            _textId = null;
            Write(value);
        }
    }

    /// <summary>Shows the text with this id, or the given text itself if it is not an id.</summary>
    public void Say(string text) => LayoutAttribute.Write(this, text);

    /// <summary>The id of the text, which then follows the player's language; null after <see cref="Text"/> was set directly.</summary>
    public string? TextId
    {
        get => _textId;
        set
        {
            _textId = value;
            Write(value is null ? "" : Canvas.Texts[value]);
        }
    }

    /// <summary>The name of the text's style.</summary>
    public string Style
    {
        get => _style?.Name ?? "body";
        set => ChangeText(ref _style, Canvas.Styles[value]);
    }

    /// <summary>The colour of the text; null takes that of the style. Dark colours are lightened to stay readable.</summary>
    public Colour? TextColour
    {
        get;
        set => ChangeText(ref field, value);
    }

    /// <summary>The place of the text in the widget, or of a group's children.</summary>
    public Align Align
    {
        get;
        set
        {
            ChangeText(ref field, value);
            InvalidateLayout();
        }
    }

    /// <summary>True if long lines break at the widget's width.</summary>
    public bool Wraps
    {
        get;
        set => ChangeText(ref field, value);
    }

    /// <summary>The font size to which letters may shrink so that the text fits; 0 never shrinks them.</summary>
    public float MinTextSize
    {
        get;
        set => ChangeText(ref field, value);
    }

    /// <summary>The largest width that the text or the parent can give the widget; 0 is no limit.</summary>
    public float MaxWidth
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The laid-out text, with its lines, characters and links.</summary>
    public TextRun TextRun
    {
        get
        {
            Canvas.UpdateLayout();
            return LayOutText(_runGrey);
        }
    }

    /// <summary>Returns the size of the text with lines broken at this width; 0 breaks no lines.</summary>
    public Vector2 MeasureText(float width = 0)
    {
        var run = Canvas.TextLayouter.LayOut(_text, StyleNow, width, wrap: width > 0);
        return new(MathF.Ceiling(run.Width), MathF.Ceiling(run.Height));
    }

    /// <summary>The box for the text, counted from the widget's lower left corner.</summary>
    protected Box TextRoom => new(Pad.Left, Pad.Bottom, _size.X - Pad.Width, _size.Y - Pad.Height);

    /// <summary>Lays out all texts again, here and below, after a change of the language or of the screen's scale.</summary>
    internal void RefreshTexts()
    {
        _run = null;
        InvalidateLayout();
        if (_textId is not null)
            Write(Canvas.Texts[_textId]);
        OnLanguageChanged();
        foreach (var child in Children)
            (child as Widget)?.RefreshTexts();
    }

    /// <summary>Called when the language may have changed. Widgets that compose their own text renew it here.</summary>
    protected virtual void OnLanguageChanged() { }

    /// <summary>Changes the text, but keeps <see cref="TextId"/>.</summary>
    protected void Write(string text)
    {
        HasLink = text.Contains(Markup.LinkStart, StringComparison.OrdinalIgnoreCase);
        ChangeText(ref _text, text);
    }

    TextStyle StyleNow => _style ??= Canvas.Styles["body"];

    void ChangeText<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        _run = null;
        if (FitsWidth || FitsHeight)
            InvalidateLayout();
    }

    Vector2 FitText(Vector2 size)
    {
        if (_text.Length == 0 || !(FitsWidth || FitsHeight))
            return size;
        var fitting = MeasureText(Wraps ? size.X - Pad.Width : 0);
        float width = fitting.X + Pad.Width;
        return new(FitsWidth ? MaxWidth > 0 ? MathF.Min(width, MaxWidth) : width : size.X, FitsHeight ? fitting.Y + Pad.Height : size.Y);
    }

    TextRun LayOutText(bool grey)
    {
        var room = new Vector2(_size.X - Pad.Width, _size.Y - Pad.Height);
        if (_run is null || _runRoom != room || _runGrey != grey || _run.Scale != Canvas.TextLayouter.Scale)
            _run = Canvas.TextLayouter.LayOut(_text, StyleNow, room.X, room.Y, Align, Wraps, MinTextSize, grey ? _greyText : TextColour);
        (_runRoom, _runGrey) = (room, grey);
        return _run;
    }
}
