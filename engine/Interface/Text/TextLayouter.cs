namespace Gloamhold.Engine;

/// <summary>Lays out texts: finds the place of each letter. To measure a text, lay it out without limits or with only a width.</summary>
public sealed class TextLayouter(Fonts fonts)
{
    const float LineHeight = 1.24f;
    const float IconSize = 1.2f, IconStep = 1.25f; // relative to the font size
    const float TitleGap = .3f; // relative to the font size; the font's own gap between words is too small for thick outlines

    const string Latin = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789.,:;!?'\"%+-/()×";
    const string Cyrillic = "абвгдежзийклмнопрстуфхцчшщъыьэюяАБВГДЕЖЗИКЛМНОПРСТУФХЦЧШЭЮЯ«»—";

    readonly List<MarkupCharacter> _marks = [];
    readonly List<TextLink> _links = [];
    readonly List<Line> _lines = [];

    readonly record struct Line(int Start, int End, float Width, int Size)
    {
        public float Height => MathF.Round(Size * LineHeight);
    }

    /// <summary>The pixels per canvas unit. Letters stand on whole pixels.</summary>
    public float Scale { get; set; } = 1;

    /// <inheritdoc cref="Fonts.LoadInBackground"/>
    public void LoadInBackground() => fonts.LoadInBackground();

    /// <summary>True if the fonts have all characters of a text. Missing ones would show as empty boxes.</summary>
    public bool CanWrite(string text) => text.EnumerateRunes().All(character => fonts.Text.Has(character.Value));

    /// <summary>Paints the most common letters before they are needed. Any thread may call it.</summary>
    public void PaintCommonLetters(TextStyles styles, Language language)
    {
        foreach (var style in styles.Names.Select(name => styles[name]))
            foreach (char letter in language == Language.Russian ? Latin + Cyrillic : Latin)
            {
                var character = Character(new() { Character = letter }, style, Pixels(style.Size), place: default, x: 0, baseline: 0);
                _ = (character.Letter?.Picture, character.Outline?.Picture);
            }
    }

    /// <summary>Lays out a text in a box. Sizes are in canvas units.</summary>
    /// <param name="width">The width of the box; 0 is no limit.</param>
    /// <param name="height">The height of the box; 0 is no limit.</param>
    /// <param name="wrap">True to break lines at the width.</param>
    /// <param name="min">The font size to which letters may shrink so that the text fits; 0 never shrinks them.</param>
    /// <param name="colour">Replaces the colour of the style. Dark colours are lightened to stay readable.</param>
    public TextRun LayOut(string text, TextStyle style, float width = 0, float height = 0, Align align = Align.Middle, bool wrap = false, float min = 0, Colour? colour = null)
    {
        _marks.Clear();
        _links.Clear();
        Markup.Read(text, colour?.MakeReadable(), _marks, _links);

        int size = Pixels(style.Size);
        bool fits = Fits(size);
        if (!fits && min > 0 && Pixels(min) < size)
        {
            int most = size - 1;
            size = Pixels(min);
            while (size < most)
            {
                int half = (size + most + 1) / 2;
                if (Fits(half))
                    size = half;
                else
                    most = half - 1;
            }
            fits = Fits(size);
        }
        return Place(style, size, fits, width * Scale, height * Scale, align);

        bool Fits(int size)
        {
            bool whole = BreakLines(style, size, wrap && width > 0 ? width * Scale : float.PositiveInfinity);
            var (widest, tall) = MeasureLines();
            return whole && (width <= 0 || widest <= width * Scale + .5f) && (height <= 0 || tall <= height * Scale + size * .37f); // the empty space of the lines may stick out
        }
    }

    int Pixels(float units) => Math.Max(1, (int)MathF.Round(units * Scale));

    /// <summary>Breaks the text into lines that are at most <paramref name="limit"/> pixels wide. Returns false if a word had to be cut in two.</summary>
    bool BreakLines(TextStyle style, int size, float limit)
    {
        _lines.Clear();
        bool whole = true;
        for (int start = 0, end; start <= _marks.Count; start = end + 1)
        {
            end = start;
            while (end < _marks.Count && _marks[end].Character != '\n')
                end++;
            whole &= AddParagraph(start, end, style, size, limit);
            EndLinesAtPunctuation(style, size, limit);
            JoinLoneCharacter(style, size, limit);
        }
        return whole;
    }

    /// <summary>Adds the lines of a paragraph. Lines that end with a short Russian word are avoided if that costs no further line. Returns false if a word had to be cut in two.</summary>
    bool AddParagraph(int start, int end, TextStyle style, int size, float limit)
    {
        int first = _lines.Count;
        bool whole = Break(keepShortWords: false);
        int count = _lines.Count;
        bool hasShortEnd = count > first + 1 && _lines.FindIndex(first, count - first - 1, line => LineBreaks.EndsWithShortWord(_marks, line.End)) >= 0;
        if (hasShortEnd && !(Break(keepShortWords: true) && _lines.Count <= count))
            Break(keepShortWords: false);
        return whole;

        bool Break(bool keepShortWords)
        {
            _lines.RemoveRange(first, _lines.Count - first);
            return BreakParagraph(start, end, style, size, limit, keepShortWords);
        }
    }

    /// <summary>Adds the lines of a paragraph. Returns false if a word had to be cut in two.</summary>
    /// <param name="keepShortWords">True if a Russian preposition has to stay on the line of the word after it.</param>
    bool BreakParagraph(int start, int end, TextStyle style, int size, float limit, bool keepShortWords)
    {
        bool whole = true;
        int lastBreak = start;
        float x = 0, width = 0, widthAtBreak = 0; // the widths leave out spaces at the end of a line
        int i = start;
        while (i < end)
        {
            var mark = _marks[i];
            if (i > start && LineBreaks.CanBreak(_marks[i - 1].Character, mark.Character) && !(keepShortWords && LineBreaks.EndsWithShortWord(_marks, i)))
                (lastBreak, widthAtBreak) = (i, width);
            float step = AdvanceOf(mark, style, size);
            if (x + step > limit && i > start && mark.Character != ' ')
            {
                if (lastBreak == start)
                {
                    whole = false;
                    (lastBreak, widthAtBreak) = (i, width);
                }
                AddLine(lastBreak, widthAtBreak);
                i = start = lastBreak;
                continue;
            }
            x += step;
            if (mark.Character != ' ')
                width = x;
            i++;
        }
        AddLine(end, width);
        return whole;

        void AddLine(int lineEnd, float lineWidth)
        {
            int tallest = start == lineEnd ? size : 0;
            for (int j = start; j < lineEnd; j++)
                tallest = Math.Max(tallest, SizeOf(_marks[j], style, size));
            _lines.Add(new(start, lineEnd, lineWidth, tallest));
            x = width = 0;
        }
    }

    /// <summary>
    /// Lets the Chinese lines of the last paragraph end after punctuation if what follows it fits into the next line.
    /// Chinese has no spaces between words, so other line ends often cut a word in two.
    /// </summary>
    void EndLinesAtPunctuation(TextStyle style, int size, float limit)
    {
        const float ShortestLine = .5f; // relative to the limit

        for (int i = _lines.Count - 2; i >= 0 && _lines[i].End == _lines[i + 1].Start; i--)
        {
            var (above, below) = (_lines[i], _lines[i + 1]);
            int start = below.Start;
            float moved = 0;
            while (start > above.Start && !LineBreaks.EndsClause(_marks[start - 1].Character))
                moved += AdvanceOf(_marks[--start], style, size);
            if (start == above.Start || start == below.Start || !LineBreaks.CanBreak(_marks[start - 1].Character, _marks[start].Character)
                || below.Width + moved > limit || above.Width - moved < limit * ShortestLine)
                continue;
            _lines[i] = above with { End = start, Width = above.Width - moved };
            _lines[i + 1] = below with { Start = start, Width = below.Width + moved };
        }
    }

    /// <summary>Avoids a line with only one Chinese character and its punctuation: the character before comes along, as most words have two.</summary>
    void JoinLoneCharacter(TextStyle style, int size, float limit)
    {
        if (_lines is not [.., var above, var last] || last.Start != above.End || last.End - last.Start < 2
            || !LineBreaks.IsChinese(_marks[last.Start].Character) || Enumerable.Range(last.Start + 1, last.End - last.Start - 1).Any(CanEnd))
            return;
        int start = last.Start;
        float width = last.Width;
        do
            width += AdvanceOf(_marks[--start], style, size);
        while (start > above.Start && !CanEnd(start));
        if (start - above.Start < 2 || width > limit)
            return;
        _lines[^2] = above with { End = start, Width = above.Width + last.Width - width };
        _lines[^1] = last with { Start = start, Width = width };

        bool CanEnd(int before) => LineBreaks.CanBreak(_marks[before - 1].Character, _marks[before].Character);
    }

    static int SizeOf(in MarkupCharacter mark, TextStyle style, int size) => mark.Size > 0 ? Math.Max(1, (int)MathF.Round(mark.Size / style.Size * size)) : size;

    float AdvanceOf(in MarkupCharacter mark, TextStyle style, int size)
    {
        int own = SizeOf(mark, style, size);
        if (mark.Icon is not null)
            return MathF.Round(own * IconStep);
        float step = fonts.Letter(FaceOf(mark, style), own, mark.Character).Advance;
        return style.Title && mark.Character is ' ' or '\u00A0' ? MathF.Max(step, own * TitleGap) : step;
    }

    Face FaceOf(in MarkupCharacter mark, TextStyle style) => style.Title ? fonts.Title : mark.Bold ? fonts.Bold : fonts.Text;

    (float Width, float Height) MeasureLines()
    {
        float widest = 0, tall = 0;
        foreach (var line in _lines)
        {
            widest = MathF.Max(widest, line.Width);
            tall += line.Height;
        }
        return (widest, tall);
    }

    TextRun Place(TextStyle style, int size, bool fits, float roomWidth, float roomHeight, Align align)
    {
        var (widest, tall) = MeasureLines();
        roomWidth = roomWidth > 0 ? roomWidth : widest;
        roomHeight = roomHeight > 0 ? roomHeight : tall;
        float y = align.HasFlag(Align.Top) ? 0 : align.HasFlag(Align.Bottom) ? roomHeight - tall : (roomHeight - tall) / 2;
        var characters = new TextCharacter[_marks.Count(mark => mark.Character != '\n')];
        int count = 0;
        foreach (var line in _lines)
        {
            float x = align.HasFlag(Align.Left) ? 0 : align.HasFlag(Align.Right) ? roomWidth - line.Width : (roomWidth - line.Width) / 2;
            float baseline = MathF.Round(y + line.Height / 2 + line.Size * (style.Title ? fonts.Title : fonts.Text).BaselineOffset);
            int link = -1;
            for (int i = line.Start; i < line.End; i++)
            {
                var mark = _marks[i];
                float step = AdvanceOf(mark, style, size);
                var place = new Box(x / Scale, (roomHeight - y - line.Height) / Scale, step / Scale, line.Height / Scale);
                characters[count++] = Character(mark, style, size, place, MathF.Round(x), baseline);
                if (mark.Link >= 0)
                    ExtendLink(_links[mark.Link], place, goesOn: mark.Link == link);
                link = mark.Link;
                x += step;
            }
            y += line.Height;
        }
        return new(style, Scale, characters, [.. _links]) { Width = widest / Scale, Height = tall / Scale, Lines = _lines.Count, Size = size / Scale, Fits = fits };
    }

    TextCharacter Character(in MarkupCharacter mark, TextStyle style, int size, Box place, float x, float baseline)
    {
        int own = SizeOf(mark, style, size);
        if (mark.Icon is not null)
            return new() { Index = mark.Index, Place = place, X = x, Y = MathF.Round(baseline - own * .935f), Icon = mark.Icon, IconSize = MathF.Round(own * IconSize) };
        var face = FaceOf(mark, style);
        var letter = fonts.Letter(face, own, mark.Character);
        if (letter.Blank)
            return new() { Index = mark.Index, Place = place, X = x, Y = baseline };

        float pixelsPerUnit = size / style.Size;
        int outline = (int)MathF.Round(style.Outline * pixelsPerUnit * 4), drop = (int)MathF.Round(style.Drop * pixelsPerUnit); // the outline is counted in quarter pixels
        var bottom = mark.Colour ?? style.Bottom;
        var top = mark.Colour is null || style.Top == style.Bottom ? mark.Colour ?? style.Top : Colour.Lerp(bottom, Colour.White with { A = bottom.A }, .5f); // a colour in place of the style's gets lighter upwards too, if that one does
        return new()
        {
            Index = mark.Index,
            Place = place,
            X = x,
            Y = baseline,
            Letter = letter,
            Outline = outline > 0 ? fonts.Letter(face, own, mark.Character, outline, drop) : null,
            Top = Shade(letter.Top),
            Bottom = Shade(letter.Top + letter.Height),
        };

        // The colour changes from the top of a capital letter to just under the baseline.
        Colour Shade(float y) => Colour.Lerp(top, bottom, (y + own * .7f) / (own * .72f));
    }

    static void ExtendLink(TextLink link, Box place, bool goesOn)
    {
        if (goesOn)
            link.BoxList[^1] = link.BoxList[^1] with { Width = place.Right - link.BoxList[^1].X };
        else
            link.BoxList.Add(place);
    }
}
