using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The ribbon of light that a blade draws through the air while <see cref="Drawing"/>. It sits on the blade's node; the tip lies along +y.</summary>
public sealed class WeaponTrail : Glowing
{
    const int Most = 24;
    const float Life = .22f;

    readonly (Vector3 Hilt, Vector3 Tip, float Age)[] _cuts = new (Vector3, Vector3, float)[Most]; // newest first
    int _count;

    public bool Drawing { get; set; }

    public Colour Colour { get; set; } = Colour.Of(0x8fe6ff);

    /// <summary>Where on the blade the ribbon begins, and how far it reaches.</summary>
    public float Hilt { get; set; } = .3f;
    public float Tip { get; set; } = 1.1f;

    protected internal override void OnLateFrame()
    {
        for (int i = 0; i < _count; i++)
            _cuts[i].Age += Scene.Clock.Delta;
        while (_count > 0 && _cuts[_count - 1].Age > Life)
            _count--;
        if (!Drawing)
            return;
        _count = Math.Min(_count + 1, Most);
        Array.Copy(_cuts, 0, _cuts, 1, _count - 1);
        var world = Node.World;
        _cuts[0] = (Vector3.Transform(new(0, Hilt, 0), world), Vector3.Transform(new(0, Tip, 0), world), 0);
    }

    protected internal override void OnHidden()
    {
        base.OnHidden();
        _count = 0;
    }

    internal override void Draw(EffectBrush brush)
    {
        for (int i = 0; i + 1 < _count; i++)
        {
            var (newer, older) = (_cuts[i], _cuts[i + 1]);
            float light = 1 - newer.Age / Life, next = 1 - older.Age / Life;
            brush.Band(newer.Hilt, newer.Tip, older.Tip, older.Hilt, Colour with { A = 0 }, Colour.Fade(light), Colour.Fade(next), covers: false);
        }
    }
}
