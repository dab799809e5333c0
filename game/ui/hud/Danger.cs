using System.Numerics;

namespace Gloamhold;

/// <summary>Reddens the edge of the picture while the hero has little health: two strong beats, then a weak pulse. A critical blow makes it flash at any time.</summary>
/// <param name="scratches">The scratches that a critical blow of claws or teeth leaves on the picture.</param>
public sealed class Danger(Widget scratches) : Component
{
    const float From = .2f; // share of the hero's health
    const float Tears = .2f, Heals = .6f, Torn = 1.1f;
    const float Beat = .55f, Beats = 2, Strong = .85f, Calm = .36f, Breath = .1f, BreathPace = 2.4f, FadePace = 3;

    float _age;

    protected override void OnShown()
    {
        ((Widget)Node).Alpha = scratches.Alpha = 0; // the last flash may have been cut off
        GameApplication.Instance.GetPlayer()?.HitHard += Flash;
    }

    protected override void OnHidden() => GameApplication.Instance.GetPlayer()?.HitHard -= Flash;

    protected override void OnFrame()
    {
        var hero = GameApplication.Instance.GetPlayer();
        var edge = (Widget)Node;
        bool warns = hero is not null && hero.GetHp() > 0 && hero.GetHpRate() < From;
        _age = warns ? _age + Scene.Clock.RealDelta : 0;
        float goal = !warns ? 0
            : _age < Beats * Beat ? float.Lerp(Strong, Calm, _age % Beat / Beat)
            : Calm + Breath * MathF.Sin((_age - Beats * Beat) * BreathPace);
        edge.Alpha = goal > edge.Alpha ? goal : MathF.Max(goal, edge.Alpha - FadePace * Scene.Clock.RealDelta);
    }

    void Flash(IRole foe)
    {
        ((Widget)Node).Alpha = Strong;
        if (!Manners.Of(foe).Scratches)
            return;
        scratches.StopTweens();
        (scratches.Alpha, scratches.Scale) = (Strong, Vector3.One);
        scratches.ScaleTo(Torn, Tears).Real();
        scratches.FadeTo(0, Heals).Real();
    }
}
