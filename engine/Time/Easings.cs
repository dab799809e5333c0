namespace Gloamhold.Engine;

public static class Easings
{
    /// <summary>Returns the progress of the value at a time, both from 0 to 1. Some easings overshoot.</summary>
    public static float At(this Ease ease, float t)
    {
        if (t <= 0)
            return 0;
        if (t >= 1)
            return 1;
        if (ease == Ease.Linear)
            return t;
        // Each of the other curves has three forms: in, out, and both halves joined.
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
        Ease.InBack => t * t * (2.70158f * t - 1.70158f), // starts by going back by a tenth
        _ => t,
    };
}
