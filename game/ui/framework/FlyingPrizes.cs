/*
 * Spawns icons at a claimed prize, bursts them into a ring and sends them one by one to the target
 * widget. Each icon runs its own chain of two moves, which ends in Arrive. No state is kept
 * between calls.
 */
using System.Numerics;

namespace Gloamhold;

/// <summary>Lets the icons of claimed prizes fly to where the hero keeps them.</summary>
static class FlyingPrizes
{
    const int MaxIcons = 8;
    const float IconSize = 56, Scatter = 70, BurstSeconds = .18f, FlightSeconds = .42f, IconDelay = .05f;

    /// <param name="count">The amount. A large one shows only a few icons.</param>
    public static void Fly(Widget from, Widget to, string icon, long count) => Fly(from.Box.Centre, to, icon, count);

    /// <inheritdoc cref="Fly(Widget, Widget, string, long)"/>
    public static void Fly(Vector2 from, Widget to, string icon, long count)
    {
        var canvas = to.Canvas;
        Vector2 start = from - Canvas.Bounds.Centre, end = to.Box.Centre - Canvas.Bounds.Centre;
        // Clamped while still a long, so a huge amount can't overflow the cast; zero or less still
        // shows one icon.
        int iconCount = (int)Math.Clamp(count, 1, MaxIcons);
        for (int i = 0; i < iconCount; i++)
        {
            var prize = new Widget("prize", canvas) { Icon = icon, Size = new(IconSize), Position = new(start, 0) };
            // Spaces the icons evenly on a circle: four stand at 0, 90, 180 and 270 degrees.
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / iconCount);
            var aside = start + new Vector2(cos, sin) * (iconCount > 1 ? Scatter : 0);
            // Staggers the arrivals: the eighth icon waits .35 s and lands after about .95 s.
            float wait = i * IconDelay;
            prize.MoveTo(new(aside, 0), BurstSeconds).Ease(Ease.OutSine).Real()
                .Then(() => prize.MoveTo(new(end, 0), FlightSeconds).Ease(Ease.InQuad).Delay(wait).Real().Then(() => Arrive(prize, to)));
        }
    }

    static void Arrive(Widget prize, Widget to)
    {
        prize.Destroy();
        // Set anew by each icon, so the target pulses once per arrival.
        to.Scale = new(1.18f);
        to.ScaleTo(1, .16f).Ease(Ease.OutSine).Real().JumpIfHidden();
    }
}
