using System.Numerics;

namespace Gloamhold;

/// <summary>Reddens the edge of the picture while the hero has little health: two strong beats, then a weak pulse. A critical blow makes it flash at any time.</summary>
/// <param name="scratches">The scratches that a critical blow of claws or teeth leaves on the picture.</param>
public sealed class LowHealthWarning(Widget scratches) : Component
{
    const float WarningHealthShare = .2f;
    const float ScratchGrowSeconds = .2f, ScratchFadeSeconds = .6f, ScratchScale = 1.1f;
    const float BeatSeconds = .55f, Beats = 2, StrongAlpha = .85f, WeakAlpha = .36f, PulseAlpha = .1f, PulseSpeed = 2.4f, FadePace = 3;

    float _age;

    protected override void OnShown()
    {
        ((Widget)Node).Alpha = scratches.Alpha = 0; // the last flash may have been cut off
        GameApplication.Instance.GetPlayer()?.CriticallyHit += Flash;
    }

    protected override void OnHidden() => GameApplication.Instance.GetPlayer()?.CriticallyHit -= Flash;

    protected override void OnFrame()
    {
        var hero = GameApplication.Instance.GetPlayer();
        var edge = (Widget)Node;
        bool warns = hero is not null && hero.GetHp() > 0 && hero.GetHpRate() < WarningHealthShare;
        _age = warns ? _age + Scene.Clock.RealDelta : 0;
        float goal = !warns ? 0
            : _age < Beats * BeatSeconds ? float.Lerp(StrongAlpha, WeakAlpha, _age % BeatSeconds / BeatSeconds)
            : WeakAlpha + PulseAlpha * MathF.Sin((_age - Beats * BeatSeconds) * PulseSpeed);
        edge.Alpha = goal > edge.Alpha ? goal : MathF.Max(goal, edge.Alpha - FadePace * Scene.Clock.RealDelta);
    }

    void Flash(IRole foe)
    {
        ((Widget)Node).Alpha = StrongAlpha;
        if (!FightEffects.Of(foe).HasClaws)
            return;
        scratches.StopTweens();
        (scratches.Alpha, scratches.Scale) = (StrongAlpha, Vector3.One);
        scratches.ScaleTo(ScratchScale, ScratchGrowSeconds).Real();
        scratches.FadeTo(0, ScratchFadeSeconds).Real();
    }
}
