using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>One line of an effect: the pictures that it emits, and how they move and change.</summary>
public sealed class Emitter
{
    delegate void Setting(Emitter emitter, ref WordReader words);

    static readonly Dictionary<string, Setting> _settings = new()
    {
        ["count"] = (e, ref w) => e.Count = (int)w.Number(),
        ["rate"] = (e, ref w) => e.Rate = w.Number(),
        ["for"] = (e, ref w) => e.Seconds = w.Number(),
        ["delay"] = (e, ref w) => e.Delay = w.Number(),
        ["life"] = (e, ref w) => e.Life = w.NumberRange(),
        ["at"] = (e, ref w) => e.At = w.Vector(),
        ["area"] = (e, ref w) => e.Area = w.Vector(),
        ["speed"] = (e, ref w) => e.Speed = w.NumberRange(),
        ["drift"] = (e, ref w) => e.Drift = w.Vector(),
        ["fall"] = (e, ref w) => e.Fall = w.Number(),
        ["drag"] = (e, ref w) => e.Drag = w.Number(),
        ["size"] = (e, ref w) => e.Size = w.NumberRange(),
        ["grow"] = (e, ref w) => e.Grow = w.Number(),
        ["tall"] = (e, ref w) => e.Tall = w.Number(),
        ["colour"] = (e, ref w) => e.Colours = w.Colours(),
        ["fade"] = (e, ref w) => e.Fade = w.Colour(),
        ["in"] = (e, ref w) => e.In = w.Number(),
        ["out"] = (e, ref w) => e.Out = w.Number(),
        ["turn"] = (e, ref w) => e.Turn = w.NumberRange(),
        ["spin"] = (e, ref w) => e.Spin = w.NumberRange(),
        ["pulse"] = (e, ref w) => (e.Pulse, e.Beat) = (w.Number(), w.Number()),
        ["covers"] = (e, ref _) => e.Covers = true,
        ["follows"] = (e, ref _) => e.Follows = true,
        ["flat"] = (e, ref _) => e.Shape = EffectShape.Flat,
        ["upright"] = (e, ref _) => e.Shape = EffectShape.Upright,
        ["streak"] = (e, ref _) => e.Shape = EffectShape.Streak,
        ["arc"] = (e, ref w) => (e.Shape, e.Inner, e.Sweep) = (EffectShape.Arc, w.Number(), w.NumberRange()),
    };

    public required EffectPicture Picture { get; init; }
    public EffectShape Shape { get; private set; }

    /// <summary>The number of pictures that appear at once when the effect starts.</summary>
    public int Count { get; private set; }

    /// <summary>The number of pictures that appear per second, and for how many seconds; by default until the effect is stopped.</summary>
    public float Rate { get; private set; }
    public float Seconds { get; private set; } = float.PositiveInfinity;

    public float Delay { get; private set; }

    /// <summary>The lifetime of a picture in seconds; by default until the effect is stopped.</summary>
    public NumberRange Life { get; private set; } = new(float.PositiveInfinity, float.PositiveInfinity);

    /// <summary>The point around which pictures appear, and the greatest distance from it along each axis.</summary>
    public Vector3 At { get; private set; }
    public Vector3 Area { get; private set; }

    /// <summary>The speed at which pictures fly apart, and the velocity that all of them share.</summary>
    public NumberRange Speed { get; private set; }
    public Vector3 Drift { get; private set; }

    /// <summary>The downward acceleration, and the share of their speed that pictures lose per second.</summary>
    public float Fall { get; private set; }
    public float Drag { get; private set; }

    public NumberRange Size { get; private set; } = new(1, 1);

    /// <summary>The size at the end relative to the start, and the height relative to the width.</summary>
    public float Grow { get; private set; } = 1;
    public float Tall { get; private set; } = 1;

    /// <summary>The colours at the start, of which each picture gets one, and the colour at the end; null for no change.</summary>
    public Colour[] Colours { get; private set; } = [Colour.White];
    public Colour? Fade { get; private set; }

    /// <summary>The shares of the lifetime in which a picture fades in and out. For pictures without a lifetime, <see cref="In"/> is in seconds.</summary>
    public float In { get; private set; }
    public float Out { get; private set; } = .5f;

    /// <summary>The angle at the start in degrees, and the rotation in degrees per second.</summary>
    public NumberRange Turn { get; private set; }
    public NumberRange Spin { get; private set; }

    /// <summary>How much the size pulsates, relative to the size, and how often per second.</summary>
    public float Pulse { get; private set; }
    public float Beat { get; private set; }

    /// <summary>True if the pictures cover things behind them; false if their light is added to theirs.</summary>
    public bool Covers { get; private set; }

    /// <summary>True if the pictures move with the node. Those without a lifetime always do.</summary>
    public bool Follows { get; private set; }

    /// <summary>For arcs: the inner radius relative to the outer one, and the angles in degrees at which the sweep begins and ends.</summary>
    public float Inner { get; private set; } = .5f;
    public NumberRange Sweep { get; private set; } = new(-120, 80);

    /// <summary>The largest number of pictures that can exist at once.</summary>
    internal int MaxCount => Count + (Rate > 0 ? (int)MathF.Ceiling(Rate * MathF.Min(Seconds, Life.To)) + 1 : 0);

    /// <summary>Reads "glow count 14 life .3...5 size .1 colour FFD060".</summary>
    internal static Emitter Read(string name, ref WordReader words)
    {
        if (!Enum.TryParse(name, ignoreCase: true, out EffectPicture picture) || char.IsDigit(name[0]))
            throw words.Fault($"there is no effect picture \"{name}\"");
        var emitter = new Emitter { Picture = picture };
        while (words.HasMore)
        {
            string key = words.NextWord().ToString();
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
