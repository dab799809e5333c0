/*
 * Turns each line into a pattern and its words, and replays the words of all matching lines, in
 * file order, whenever a model's view is asked for. The constructor tries each line once, so a
 * wrong one is reported and left out, and Find only meets lines that can be read.
 */
using System.Globalization;
using System.IO.Enumeration;

namespace Gloamhold.Pack;

/// <summary>Reads assets/portraits.txt: which models get a portrait, and how they are posed. If several lines match a model, later settings win.</summary>
sealed class PortraitBook
{
    readonly List<(string Pattern, string[] Words)> _lines = [];

    /// <param name="fault">Called with the number of each wrong line and what is wrong.</param>
    public PortraitBook(string text, Action<int, string> fault)
    {
        foreach (var (i, line) in text.Split('\n').Index())
            if (line.Split('#')[0].Split((char[])[' ', '\r'], StringSplitOptions.RemoveEmptyEntries) is [var pattern, .. var words])
                try
                {
                    // The result is dropped: this call only throws for a bad word or number before
                    // the line is stored.
                    Read(new(), words);
                    _lines.Add((pattern, words));
                }
                catch (FormatException wrong)
                {
                    fault(i + 1, wrong.Message);
                }
    }

    /// <summary>Returns the view of a model, or null if it gets no portrait.</summary>
    public PortraitView? Find(string model)
    {
        PortraitView? view = null;
        // Each match builds on the view so far. With "* yaw 30", "wolf* none" and "wolfking zoom
        // 2", wolfking gets a portrait with yaw 30 and zoom 2, but wolfpup gets none.
        foreach (var (pattern, words) in _lines)
            if (FileSystemName.MatchesSimpleExpression(pattern, model, ignoreCase: false))
                view = Read(view ?? new(), words);
        return view is { None: false } ? view : null;
    }

    static PortraitView Read(PortraitView view, ReadOnlySpan<string> words)
    {
        // A later matching line lifts an earlier "none", unless it says "none" itself.
        view = view with { None = false };
        while (words is [var word, .. var rest])
        {
            string value = rest is [var next, ..] ? next : "";
            view = word switch
            {
                "none" => view with { None = true },
                "yaw" => view with { Yaw = Number() },
                "tilt" => view with { Tilt = Number() },
                "roll" => view with { Roll = Number() },
                "lens" => view with { Lens = Math.Clamp(Number(), 1, 90) },
                "zoom" => view with { Zoom = Math.Max(.1f, Number()) },
                "at" => view with { At = Number() },
                "part" => view with { Part = value },
                "stand" => view with { Stand = value },
                "bare" => view with { Bare = value },
                "clip" => view with { Clip = value },
                _ => throw new FormatException($"there is no \"{word}\""),
            };
            // "none" stands alone, while other words use up the next one as their value. A last
            // word without a value reads "", which fails for numbers but is accepted for texts.
            words = word == "none" || rest.IsEmpty ? rest : rest[1..];

            float Number() => float.TryParse(value, CultureInfo.InvariantCulture, out float number) ? number : throw new FormatException($"\"{word}\" needs a number");
        }
        return view;
    }
}
