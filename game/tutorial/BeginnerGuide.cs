namespace Gloamhold;

/// <summary>Shows a new player where to go: a ring on the ground when the hero stands idle, and lights to the way down of layer 1 after the first victory.</summary>
public sealed class BeginnerGuide(Expedition run) : Component
{
    public const uint LastLayer = 3;

    const float FirstRingDelay = 3, NextRingDelay = 1.5f; // seconds of standing idle until the first ring, and between two rings

    float _idleSeconds;
    bool _hasLights;

    protected override void OnFrame()
    {
        if (run.Fight is not null || run.IsWalking || GameApplication.Instance.Windows.HasDialog())
        {
            _idleSeconds = 0;
            return;
        }
        if (!_hasLights && run is { Map.Layer: 1, View: { } view } && GameApplication.Instance.GetPlayer() is { } hero && hero.GetLevel() + hero.GetExp() > 1) // the first victory brings experience
        {
            _hasLights = true;
            view.LightWayDown();
        }
        _idleSeconds += Scene.Clock.Delta;
        if (_idleSeconds < FirstRingDelay)
            return;
        _idleSeconds = FirstRingDelay - NextRingDelay;
        if (run.Map.FindNextGoal(run.At) is { } goal)
            run.View?.Mark(goal.X, goal.Y);
    }
}
