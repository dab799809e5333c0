using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The ribbon of light behind a blade while <see cref="IsDrawing"/>. It belongs on the node of the blade, whose tip points along +y.</summary>
public sealed class WeaponTrail : Glowing
{
    const int MaxSamples = 24;
    const int SegmentsPerSample = 5;
    const float Lifetime = .16f;
    const float Hilt = .6f, Tip = 1.1f; // distances along the blade between which the ribbon lies
    const float BodyBrightness = .6f, EdgeWidth = .22f; // the brightness beside the white edge, and the share of the ribbon that this edge takes

    static readonly Colour _colour = Colour.Of(0x8fe6ff);

    readonly (Vector3 Hilt, Vector3 Tip, float Age)[] _samples = new (Vector3, Vector3, float)[MaxSamples]; // newest first
    int _count;

    public bool IsDrawing { get; set; }

    protected internal override void OnLateFrame()
    {
        for (int i = 0; i < _count; i++)
            _samples[i].Age += Scene.Clock.Delta;
        while (_count > 0 && _samples[_count - 1].Age > Lifetime)
            _count--;
        if (!IsDrawing)
            return;
        if (_count < 2 || _samples[1].Age >= Lifetime / MaxSamples) // at high frame rates only the newest sample moves, because the array would be too short
        {
            _count = Math.Min(_count + 1, MaxSamples);
            Array.Copy(_samples, 0, _samples, 1, _count - 1);
        }
        var world = Node.World;
        _samples[0] = (Vector3.Transform(new(0, Hilt, 0), world), Vector3.Transform(new(0, Tip, 0), world), 0);
    }

    protected internal override void OnShown()
    {
        base.OnShown();
        _count = 0;
    }

    internal override void Draw(EffectBrush brush)
    {
        for (int i = 0; i < (_count - 1) * SegmentsPerSample; i++)
        {
            var (newer, older) = (SampleAt(i), SampleAt(i + 1));
            float light = Light(newer.Age), next = Light(older.Age);
            brush.Band(newer.Hilt, newer.Tip, older.Tip, older.Hilt, _colour with { A = 0 }, _colour.Fade(light * BodyBrightness), _colour.Fade(next * BodyBrightness), covers: false);
            brush.Band(Vector3.Lerp(newer.Tip, newer.Hilt, EdgeWidth), newer.Tip, older.Tip, Vector3.Lerp(older.Tip, older.Hilt, EdgeWidth), _colour with { A = 0 }, Colour.White.Fade(light), Colour.White.Fade(next), covers: false);
        }
    }

    static float Light(float age) => (1 - age / Lifetime) * (1 - age / Lifetime);

    // A blow lasts only a few frames, so the ribbon is curved smoothly between them.
    (Vector3 Hilt, Vector3 Tip, float Age) SampleAt(int step)
    {
        int at = step / SegmentsPerSample;
        float part = step % SegmentsPerSample / (float)SegmentsPerSample;
        var (before, from, to, after) = (_samples[Math.Max(at - 1, 0)], _samples[at], _samples[Math.Min(at + 1, _count - 1)], _samples[Math.Min(at + 2, _count - 1)]);
        return (Interpolate(before.Hilt, from.Hilt, to.Hilt, after.Hilt, part), Interpolate(before.Tip, from.Tip, to.Tip, after.Tip, part), float.Lerp(from.Age, to.Age, part));
    }

    /// <summary>Returns a point between the middle two of four points, on a smooth curve through all of them.</summary>
    static Vector3 Interpolate(Vector3 before, Vector3 from, Vector3 to, Vector3 after, float part)
    {
        Vector3 leaving = (to - before) / 2, coming = (after - from) / 2, way = to - from;
        return from + part * (leaving + part * (3 * way - 2 * leaving - coming + part * (leaving + coming - 2 * way)));
    }
}
