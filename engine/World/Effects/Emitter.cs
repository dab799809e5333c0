using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>One line of an effect: the pictures that it gives off and what becomes of them.</summary>
public sealed class Emitter
{
    delegate void Setting(Emitter emitter, ref Words words);

    static readonly Dictionary<string, Setting> _settings = new()
    {
        ["count"] = (e, ref w) => e.Count = (int)w.Number(),
        ["rate"] = (e, ref w) => e.Rate = w.Number(),
        ["for"] = (e, ref w) => e.Seconds = w.Number(),
        ["delay"] = (e, ref w) => e.Delay = w.Number(),
        ["life"] = (e, ref w) => e.Life = w.Spread(),
        ["at"] = (e, ref w) => e.At = w.Place(),
        ["area"] = (e, ref w) => e.Area = w.Place(),
        ["speed"] = (e, ref w) => e.Speed = w.Spread(),
        ["drift"] = (e, ref w) => e.Drift = w.Place(),
        ["fall"] = (e, ref w) => e.Fall = w.Number(),
        ["drag"] = (e, ref w) => e.Drag = w.Number(),
        ["size"] = (e, ref w) => e.Size = w.Spread(),
        ["grow"] = (e, ref w) => e.Grow = w.Number(),
        ["tall"] = (e, ref w) => e.Tall = w.Number(),
        ["colour"] = (e, ref w) => e.Colours = w.Colours(),
        ["fade"] = (e, ref w) => e.Fade = w.Colour(),
        ["in"] = (e, ref w) => e.In = w.Number(),
        ["out"] = (e, ref w) => e.Out = w.Number(),
        ["turn"] = (e, ref w) => e.Turn = w.Spread(),
        ["spin"] = (e, ref w) => e.Spin = w.Spread(),
        ["pulse"] = (e, ref w) => (e.Pulse, e.Beat) = (w.Number(), w.Number()),
        ["covers"] = (e, ref _) => e.Covers = true,
        ["follows"] = (e, ref _) => e.Follows = true,
        ["flat"] = (e, ref _) => e.Shape = EffectShape.Flat,
        ["upright"] = (e, ref _) => e.Shape = EffectShape.Upright,
        ["streak"] = (e, ref _) => e.Shape = EffectShape.Streak,
        ["arc"] = (e, ref w) => (e.Shape, e.Inner, e.Sweep) = (EffectShape.Arc, w.Number(), w.Spread()),
    };

    public required EffectPicture Picture { get; init; }
    public EffectShape Shape { get; private set; }

    /// <summary>How many appear at once when the effect starts.</summary>
    public int Count { get; private set; }

    /// <summary>How many appear each second, for so many seconds; without an end until the effect is stopped.</summary>
    public float Rate { get; private set; }
    public float Seconds { get; private set; } = float.PositiveInfinity;

    public float Delay { get; private set; }

    /// <summary>How long each lives; without a life it stays until the effect is stopped.</summary>
    public Spread Life { get; private set; } = new(float.PositiveInfinity, float.PositiveInfinity);

    /// <summary>Where they appear: a point, and how far about it.</summary>
    public Vector3 At { get; private set; }
    public Vector3 Area { get; private set; }

    /// <summary>How fast they fly apart, and where all of them go.</summary>
    public Spread Speed { get; private set; }
    public Vector3 Drift { get; private set; }

    /// <summary>How much their speed falls or rises each second.</summary>
    public float Fall { get; private set; }
    public float Drag { get; private set; }

    public Spread Size { get; private set; } = new(1, 1);

    /// <summary>Their size at the end, against the start; height against width.</summary>
    public float Grow { get; private set; } = 1;
    public float Tall { get; private set; } = 1;

    /// <summary>Each takes one of these colours, and turns into the other one.</summary>
    public Colour[] Colours { get; private set; } = [Colour.White];
    public Colour? Fade { get; private set; }

    /// <summary>Shares of the life in which they appear and vanish; seconds, if they stay.</summary>
    public float In { get; private set; }
    public float Out { get; private set; } = .5f;

    /// <summary>Degrees at the start and for each second.</summary>
    public Spread Turn { get; private set; }
    public Spread Spin { get; private set; }

    /// <summary>How much they breathe, and how often a second.</summary>
    public float Pulse { get; private set; }
    public float Beat { get; private set; }

    /// <summary>They hide what is behind them instead of being added to it.</summary>
    public bool Covers { get; private set; }

    /// <summary>They move with the node; those without a life always do.</summary>
    public bool Follows { get; private set; }

    /// <summary>For arcs: the inner edge against the outer, and the angles that it sweeps.</summary>
    public float Inner { get; private set; } = .5f;
    public Spread Sweep { get; private set; } = new(-120, 80);

    /// <summary>The most that can be there at once.</summary>
    internal int Most => Count + (Rate > 0 ? (int)MathF.Ceiling(Rate * MathF.Min(Seconds, Life.To)) + 1 : 0);

    /// <summary>Reads "glow count 14 life .3...5 size .1 colour FFD060".</summary>
    internal static Emitter Read(string name, ref Words words)
    {
        if (!Enum.TryParse(name, ignoreCase: true, out EffectPicture picture) || char.IsDigit(name[0]))
            throw words.Fault($"there is no effect picture \"{name}\"");
        var emitter = new Emitter { Picture = picture };
        while (words.More)
        {
            string key = words.Next().ToString();
            if (!_settings.TryGetValue(key, out var setting))
                throw words.Fault($"an effect knows no \"{key}\"");
            setting(emitter, ref words);
        }
        if (emitter.Count == 0 && emitter.Rate == 0)
            emitter.Count = 1;
        if (emitter.Rate > 0 && float.IsPositiveInfinity(emitter.Life.To))
            throw words.Fault("what appears by a rate needs a life");
        emitter.Follows |= float.IsPositiveInfinity(emitter.Life.To);
        return emitter;
    }
}
