namespace Gloamhold.Engine;

public static class Easings
{
    /// <summary>How far the value has come when <paramref name="t"/> (0 to 1) of the time has passed. Some easings overshoot.</summary>
    public static float At(this Ease ease, float t)
    {
        if (t <= 0)
            return 0;
        if (t >= 1)
            return 1;
        if (ease == Ease.Linear)
            return t;
        // From here on each curve has three forms: in, out, and both halves joined.
        var curve = Ease.InQuad + (ease - Ease.InQuad) / 3 * 3;
        return (ease - curve) switch
        {
            0 => In(curve, t),
            1 => 1 - In(curve, 1 - t),
            _ => t < .5f ? In(curve, 2 * t) / 2 : 1 - In(curve, 2 - 2 * t) / 2,
        };
    }

    static float In(Ease curve, float t) => curve switch
    {
        Ease.InQuad => t * t,
        Ease.InCubic => t * t * t,
        Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.InBack => t * t * (2.70158f * t - 1.70158f), // goes back by a tenth first
        _ => t,
    };
}
