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
        if (ease == Ease.Swing)
            return .5f - MathF.Cos(t * MathF.PI) / 2;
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
        Ease.InQuart => t * t * t * t,
        Ease.InQuint => t * t * t * t * t,
        Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
        Ease.InExpo => MathF.Pow(2, 10 * (t - 1)) - (1 - t) / 1024, // the last term lets it start at 0
        Ease.InCirc => 1 - MathF.Sqrt(1 - t * t),
        Ease.InElastic => -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * 2 * MathF.PI / .3f),
        Ease.InBack => t * t * (2.70158f * t - 1.70158f), // goes back by a tenth first
        Ease.InBounce => 1 - Bounce(1 - t),
        _ => t,
    };

    static float Bounce(float t)
    {
        const float steepness = 7.5625f, width = 2.75f;
        if (t < 1 / width)
            return steepness * t * t;
        if (t < 2 / width)
            return steepness * (t - 1.5f / width) * (t - 1.5f / width) + .75f;
        if (t < 2.5f / width)
            return steepness * (t - 2.25f / width) * (t - 2.25f / width) + .9375f;
        return steepness * (t - 2.625f / width) * (t - 2.625f / width) + .984375f;
    }
}
