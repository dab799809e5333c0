/*
 * Parses a widget's anchor, offset and size from the words of one attribute and sets all four on
 * the widget together.
 */
using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The value of the attribute "at" in a layout: "anchor dx dy w h", or just "w h".</summary>
readonly record struct LayoutPlace(Align Anchor, Vector3 Offset, Length Width, Length Height)
{
    /// <summary>
    /// The spaces around each name make the search match whole words only, so "tl" is found but
    /// "lt" is not.
    /// </summary>
    const string Anchors = " tl t tr l c r bl b br ";

    public static bool TryParse(string text, out LayoutPlace place)
    {
        place = default;
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length is not (2 or 5) || !Length.TryParse(words[^2], out var width) || !Length.TryParse(words[^1], out var height))
            return false;
        if (words.Length == 2)
        {
            place = new(Align.Left | Align.Top, default, width, height);
            return true;
        }
        // Offsets must be plain units, so a length with a share is refused here, though width and
        // height may have one.
        if (Anchors.IndexOf($" {words[0]} ", StringComparison.Ordinal) < 0 || !Length.TryParse(words[1], out var x) || !Length.TryParse(words[2], out var y) || x.Share != 0 || y.Share != 0)
            return false;
        place = new(LayoutAttribute.ChangeAlign(words[0], default), new(x.Units, y.Units, 0), width, height);
        return true;
    }

    public void Apply(Widget widget) => (widget.Anchor, widget.Position, widget.Width, widget.Height) = (Anchor, Offset, Width, Height);
}
