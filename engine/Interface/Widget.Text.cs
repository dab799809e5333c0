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

    /// <summary>What is written on it, with the tags of <see cref="Markup"/>.</summary>
    public virtual string Text
    {
        get => _text;
        set
        {
            _textId = null;
            Write(value);
        }
    }

    /// <summary>Shows a text by its id, or else just what is given, as layouts do.</summary>
    public void Say(string text) => LayoutAttribute.Write(this, text);

    /// <summary>The id of its text: the widget reads it again when the language changes. Writing another <see cref="Text"/> ends that.</summary>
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
        set => Rewrite(ref _style, Canvas.Styles[value]);
    }

    /// <summary>In place of the style's own colour; a dark one is made readable.</summary>
    public Colour? TextColour
    {
        get;
        set => Rewrite(ref field, value);
    }

    /// <summary>Where the text stands in the widget; a group puts its children there.</summary>
    public Align Align
    {
        get;
        set
        {
            Rewrite(ref field, value);
            Unsettle();
        }
    }

    /// <summary>Long lines go on in the next.</summary>
    public bool Wraps
    {
        get;
        set => Rewrite(ref field, value);
    }

    /// <summary>Letters may shrink to this size until the text fits; 0 keeps them as they are.</summary>
    public float SmallestText
    {
        get;
        set => Rewrite(ref field, value);
    }

    /// <summary>The most that a text or the room around may widen the widget; 0 is no limit.</summary>
    public float MostWidth
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The text as it is set now: its lines, characters and links.</summary>
    public TextRun TextRun
    {
        get
        {
            Canvas.Settle();
            return SetText(_runGrey);
        }
    }

    /// <summary>The size that the text would take if lines broke at this width, or did not break.</summary>
    public Vector2 MeasureText(float width = 0)
    {
        var run = Canvas.Setter.Set(_text, StyleNow, width, wrap: width > 0);
        return new(MathF.Ceiling(run.Width), MathF.Ceiling(run.Height));
    }

    /// <summary>Where the text's room is in the widget, from its lower left corner.</summary>
    protected Box TextRoom => new(Pad.Left, Pad.Bottom, _size.X - Pad.Width, _size.Y - Pad.Height);

    /// <summary>Sets all texts anew, here and below: the language changed, or the size of the letters.</summary>
    internal void Reread()
    {
        _run = null;
        Unsettle();
        if (_textId is not null)
            Write(Canvas.Texts[_textId]);
        OnLanguageChanged();
        foreach (var child in Children)
            (child as Widget)?.Reread();
    }

    /// <summary>Texts that the widget makes itself are to be made anew.</summary>
    protected virtual void OnLanguageChanged() { }

    /// <summary>Changes the text without forgetting its id.</summary>
    protected void Write(string text)
    {
        HasLink = text.Contains(Markup.Link, StringComparison.OrdinalIgnoreCase);
        Rewrite(ref _text, text);
    }

    TextStyle StyleNow => _style ??= Canvas.Styles["body"];

    void Rewrite<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        _run = null;
        if (FitsWidth || FitsHeight)
            Unsettle();
    }

    Vector2 FitText(Vector2 size)
    {
        if (_text.Length == 0 || !(FitsWidth || FitsHeight))
            return size;
        var fitting = MeasureText(Wraps ? size.X - Pad.Width : 0);
        float width = fitting.X + Pad.Width;
        return new(FitsWidth ? MostWidth > 0 ? MathF.Min(width, MostWidth) : width : size.X, FitsHeight ? fitting.Y + Pad.Height : size.Y);
    }

    TextRun SetText(bool grey)
    {
        var room = new Vector2(_size.X - Pad.Width, _size.Y - Pad.Height);
        if (_run is null || _runRoom != room || _runGrey != grey || _run.Scale != Canvas.Setter.Scale)
            _run = Canvas.Setter.Set(_text, StyleNow, room.X, room.Y, Align, Wraps, SmallestText, grey ? _greyText : TextColour);
        (_runRoom, _runGrey) = (room, grey);
        return _run;
    }
}
