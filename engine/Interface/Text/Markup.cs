using System.Globalization;
using System.Text;

namespace Gloamhold.Engine;

/// <summary>Reads the tags of a text: <c>&lt;color=#rrggbb[aa]&gt; &lt;size=n&gt; &lt;b&gt; &lt;a href=target&gt; &lt;icon=name&gt;</c>. Anything else in angle brackets stays text.</summary>
public static class Markup
{
    /// <summary>The start of a link tag.</summary>
    internal const string LinkStart = "<" + LinkTag;

    const string LinkTag = "a href=";

    static readonly Colour _linkColour = Colour.Of(0x8FB2F0);

    /// <summary>Returns a text from outside, such as a player's name, so that tags in it are shown as they are and have no effect.</summary>
    public static string Escape(string text) => text.Replace("<", "<\u2060"); // an invisible joiner: no tag starts with it

    /// <summary>Adds the characters of a text to a list, each with the style from its tags, and its links to another list.</summary>
    internal static void Read(string text, Colour? colour, List<MarkupCharacter> marks, List<TextLink> links)
    {
        var style = new MarkupCharacter { Colour = colour, Link = -1 };
        var open = new Stack<(char Tag, MarkupCharacter Before)>(); // the first letter of each open tag, and the style before it
        for (int i = 0; i < text.Length;)
        {
            if (text[i] == '<' && text.IndexOf('>', i) is var end and > 0 && Take(text.AsSpan(i + 1, end - i - 1), i))
            {
                i = end + 1;
                continue;
            }
            Rune.DecodeFromUtf16(text.AsSpan(i), out var rune, out int length);
            if (IsVisible(rune))
                marks.Add(style with { Character = rune.Value == '\t' ? ' ' : rune.Value, Index = i });
            i += length;
        }

        bool Take(ReadOnlySpan<char> tag, int index)
        {
            if (tag is "/color" or "/size" or "/b" or "/a")
                return Close(tag[1]);
            if (tag is "b")
                return Open('b', style with { Bold = true });
            if (Value(tag, "color=") is { IsEmpty: false } hex && Colour.TryParse(hex, out var shade))
                return Open('c', style with { Colour = shade.MakeReadable() });
            if (AssetNumber.TryRead(Value(tag, "size="), out float size) && size is > 0 and < 500)
                return Open('s', style with { Size = size });
            if (Value(tag, "icon=") is { IsEmpty: false } icon)
            {
                marks.Add(style with { Icon = icon.ToString(), Index = index });
                return true;
            }
            if (Value(tag, LinkTag) is not { IsEmpty: false } target)
                return false;
            links.Add(new(target.ToString()));
            return Open('a', style with { Link = links.Count - 1, Colour = _linkColour });
        }

        bool Open(char tag, MarkupCharacter next)
        {
            open.Push((tag, style));
            style = next;
            return true;
        }

        // Tags that were opened inside this one and not closed end here too.
        bool Close(char tag)
        {
            if (!open.Any(o => o.Tag == tag))
                return false;
            while (open.Peek().Tag != tag)
                open.Pop();
            style = open.Pop().Before;
            return true;
        }
    }

    /// <summary>False for control characters such as joiners and text direction marks, for which fonts draw strange signs.</summary>
    internal static bool IsVisible(Rune rune) => rune.Value is '\n' or '\t'
        || rune.Value is not (>= 0xFE00 and <= 0xFE0F) && Rune.GetUnicodeCategory(rune) is not (UnicodeCategory.Control or UnicodeCategory.Format);

    static ReadOnlySpan<char> Value(ReadOnlySpan<char> tag, string start) =>
        tag.StartsWith(start, StringComparison.OrdinalIgnoreCase) ? tag[start.Length..].Trim("\"' ") : default;
}
