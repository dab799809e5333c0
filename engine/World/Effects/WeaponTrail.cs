using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The ribbon of light behind a blade while <see cref="Drawing"/>. It belongs on the node of the blade, whose tip points along +y.</summary>
public sealed class WeaponTrail : Glowing
{
    const int Most = 24;
    const int Steps = 5;
    const float Life = .16f;
    const float Hilt = .6f, Tip = 1.1f; // distances along the blade between which the ribbon lies
    const float Body = .6f, Edge = .22f; // the brightness beside the white edge, and the share of the ribbon that this edge takes

    static readonly Colour _colour = Colour.Of(0x8fe6ff);

    readonly (Vector3 Hilt, Vector3 Tip, float Age)[] _cuts = new (Vector3, Vector3, float)[Most]; // newest first
    int _count;

    public bool Drawing { get; set; }

    protected internal override void OnLateFrame()
    {
        for (int i = 0; i < _count; i++)
            _cuts[i].Age += Scene.Clock.Delta;
        while (_count > 0 && _cuts[_count - 1].Age > Life)
            _count--;
        if (!Drawing)
            return;
        if (_count < 2 || _cuts[1].Age >= Life / Most) // at high frame rates only the newest sample moves, because the array would be too short
        {
            _count = Math.Min(_count + 1, Most);
            Array.Copy(_cuts, 0, _cuts, 1, _count - 1);
        }
        var world = Node.World;
        _cuts[0] = (Vector3.Transform(new(0, Hilt, 0), world), Vector3.Transform(new(0, Tip, 0), world), 0);
    }

    protected internal override void OnShown()
    {
        base.OnShown();
        _count = 0;
    }

    internal override void Draw(EffectBrush brush)
    {
        for (int i = 0; i < (_count - 1) * Steps; i++)
        {
            var (newer, older) = (Cut(i), Cut(i + 1));
            float light = Light(newer.Age), next = Light(older.Age);
            brush.Band(newer.Hilt, newer.Tip, older.Tip, older.Hilt, _colour with { A = 0 }, _colour.Fade(light * Body), _colour.Fade(next * Body), covers: false);
            brush.Band(Vector3.Lerp(newer.Tip, newer.Hilt, Edge), newer.Tip, older.Tip, Vector3.Lerp(older.Tip, older.Hilt, Edge), _colour with { A = 0 }, Colour.White.Fade(light), Colour.White.Fade(next), covers: false);
        }
    }

    static float Light(float age) => (1 - age / Life) * (1 - age / Life);

    // A blow lasts only a few frames, so the ribbon is curved smoothly between them.
    (Vector3 Hilt, Vector3 Tip, float Age) Cut(int step)
    {
        int at = step / Steps;
        float part = step % Steps / (float)Steps;
        var (before, from, to, after) = (_cuts[Math.Max(at - 1, 0)], _cuts[at], _cuts[Math.Min(at + 1, _count - 1)], _cuts[Math.Min(at + 2, _count - 1)]);
        return (Bend(before.Hilt, from.Hilt, to.Hilt, after.Hilt, part), Bend(before.Tip, from.Tip, to.Tip, after.Tip, part), float.Lerp(from.Age, to.Age, part));
    }

    /// <summary>Returns a point between the middle two of four points, on a smooth curve through all of them.</summary>
    static Vector3 Bend(Vector3 before, Vector3 from, Vector3 to, Vector3 after, float part)
    {
        Vector3 leaving = (to - before) / 2, coming = (after - from) / 2, way = to - from;
        return from + part * (leaving + part * (3 * way - 2 * leaving - coming + part * (leaving + coming - 2 * way)));
    }
}
