using System.Globalization;
using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A field in which the player types a line of text, with any keyboard or input method.</summary>
public sealed class TextField : Widget
{
    const float Blink = .5f; // seconds
    const int MaxCodePoints = 8; // code points in a character: enough for any language, but not for a prank with thousands of accents
    static readonly Colour _hintColour = Colour.Of(0x8F98C8);

    string _written = "";
    int _caret;
    double _caretMovedAt;

    public TextField(string name, Node parent) : base(name, parent) => (Solid, ClipsChildren, Align, Pad) = (true, true, Align.Left, new(16, 0, 16, 0));

    /// <summary>The largest number of characters; 0 is no limit. Text set by code is cut too.</summary>
    public int Limit
    {
        get;
        set
        {
            field = value;
            Text = _written;
        }
    }

    /// <summary>The written text. Tags in it are shown as they are.</summary>
    public override string Text
    {
        get => _written;
        set
        {
            value = Cut(OneLine(value));
            bool same = value == _written;
            _written = value;
            if (!same)
                MoveCaret(value.Length);
            ShowText();
            if (!same && Shown)
                Changed?.Invoke(value);
        }
    }

    /// <summary>The text shown while the field is empty, or its id.</summary>
    public string Hint
    {
        get;
        set
        {
            field = value;
            ShowText();
        }
    } = "";

    /// <summary>True if Tab and the arrows up and down do not leave the field.</summary>
    public bool KeepsKeys { get; set; }

    /// <summary>Called with the text after every change while the field is shown.</summary>
    public Action<string>? Changed { get; set; }

    /// <summary>Called with the text when the player presses Enter.</summary>
    public Action<string>? Finished { get; set; }

    protected internal override void OnPressed(Vector2 at)
    {
        Canvas.Focus = this;
        MoveCaret(CaretAt(ToLocal(at).X));
        base.OnPressed(at);
    }

    internal void OnFocused() => MoveCaret(_written.Length);

    internal void OnKeys(Input input)
    {
        if (input.Pressed(Key.Left))
            MoveCaret(_caret - LengthBeforeCaret());
        if (input.Pressed(Key.Right))
            MoveCaret(_caret + LengthAfterCaret());
        if (input.Pressed(Key.Home))
            MoveCaret(0);
        if (input.Pressed(Key.End))
            MoveCaret(_written.Length);
        if (input.Pressed(Key.Erase))
            Replace(_caret - LengthBeforeCaret(), _caret, "");
        if (input.Pressed(Key.Delete))
            Replace(_caret, _caret + LengthAfterCaret(), "");
        if (input.Pressed(Key.Copy))
            Canvas.Copy?.Invoke(_written);
        if (input.Typed.Length > 0)
            Replace(_caret, _caret, input.Typed);
        if (input.Pressed(Key.Paste) && Canvas.Paste?.Invoke() is { Length: > 0 } pasted)
            Replace(_caret, _caret, pasted);
        if (!input.Pressed(Key.Enter))
            return;
        Canvas.FieldFinished?.Invoke();
        Finished?.Invoke(_written);
    }

    protected override void OnLanguageChanged() => ShowText();

    protected override void OnDraw(Pen pen, in Brush brush)
    {
        if (Skin is { } skin)
            DrawSkin(pen, brush, skin, brush.Place);
        bool focused = Canvas.Focus == this;
        float pixels = pen.Scale * brush.Scale, caret = CaretX();
        float shift = focused ? MathF.Max(0, caret - TextRoom.Width) * pixels : 0; // the caret stays in view
        var clip = pen.Clip;
        pen.Clip = clip.Intersect(brush.Place with { X = brush.Place.X + Pad.Left * pixels - 2, Width = TextRoom.Width * pixels + 4 });
        DrawText(pen, brush with { Place = brush.Place with { X = brush.Place.X - shift } });
        if (focused && (Scene.Clock.RealNow - _caretMovedAt) % (2 * Blink) < Blink)
            pen.Quad(new(brush.Place.X + (Pad.Left + caret) * pixels - shift, brush.Place.Centre.Y - 14 * pixels, MathF.Max(1, 2 * pixels), 28 * pixels), brush.Fade(Colour.White));
        pen.Clip = clip;
    }

    static string OneLine(string text)
    {
        string line = string.Concat(text.EnumerateRunes().Where(static letter => letter.Value >= ' ' && Markup.IsVisible(letter)));
        return string.Concat(Characters(line).Select(static character => string.Concat(character.EnumerateRunes().Take(MaxCodePoints))));
    }

    static IEnumerable<string> Characters(string text)
    {
        for (var character = StringInfo.GetTextElementEnumerator(text); character.MoveNext();)
            yield return character.GetTextElement();
    }

    /// <summary>Cuts a text to <see cref="Limit"/>, but never within a character.</summary>
    string Cut(string text)
    {
        var characters = new StringInfo(text);
        return Limit <= 0 || characters.LengthInTextElements <= Limit ? text : characters.SubstringByTextElements(0, Limit);
    }

    void ShowText()
    {
        bool hint = _written.Length == 0;
        Write(hint ? Canvas.Texts.Find(Hint) ?? Hint : Markup.Escape(_written));
        TextColour = hint ? _hintColour : null;
    }

    void Replace(int from, int to, string text)
    {
        text = OneLine(text);
        int room = Limit <= 0 ? int.MaxValue : Limit - new StringInfo(_written.Remove(from, to - from)).LengthInTextElements;
        var added = new StringInfo(text);
        if (added.LengthInTextElements > room)
            text = room > 0 ? added.SubstringByTextElements(0, room) : "";
        Text = _written[..from] + text + _written[to..];
        MoveCaret(from + text.Length);
    }

    int LengthBeforeCaret() => _caret == 0 ? 0 : _caret > 1 && char.IsLowSurrogate(_written[_caret - 1]) ? 2 : 1;

    int LengthAfterCaret() => _caret == _written.Length ? 0 : char.IsHighSurrogate(_written[_caret]) && _caret + 1 < _written.Length ? 2 : 1;

    void MoveCaret(int to) => (_caret, _caretMovedAt) = (Math.Clamp(to, 0, _written.Length), Scene.Clock.RealNow);

    /// <summary>Returns the distance of the caret from the left end of the text's box, in canvas units.</summary>
    float CaretX()
    {
        int before = 0;
        foreach (var _ in _written.AsSpan(0, _caret).EnumerateRunes())
            before++;
        var characters = TextRun.Characters;
        return before == 0 || characters.Length == 0 ? 0 : characters[Math.Min(before, characters.Length) - 1].Place.Right;
    }

    int CaretAt(float x)
    {
        x -= Pad.Left;
        int place = 0, i = 0;
        var characters = TextRun.Characters;
        foreach (var rune in _written.EnumerateRunes())
        {
            if (i >= characters.Length || characters[i++].Place.Centre.X > x)
                break;
            place += rune.Utf16SequenceLength;
        }
        return place;
    }
}
