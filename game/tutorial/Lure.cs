namespace Gloamhold;

/// <summary>Shows a new player where to go: a ring on the ground when the hero stands idle, and lights to the way down of layer 1 after the first victory.</summary>
public sealed class Lure(Expedition run) : Component
{
    public const uint LastLayer = 3;

    const float Patience = 3, Again = 1.5f; // seconds of standing idle until the first ring, and between two rings

    float _idle;
    bool _lit;

    protected override void OnFrame()
    {
        if (run.Fight is not null || run.IsWalking || GameApplication.Instance.Windows.HasDialog())
        {
            _idle = 0;
            return;
        }
        if (!_lit && run is { Map.Layer: 1, View: { } view } && GameApplication.Instance.GetPlayer() is { } hero && hero.GetLevel() + hero.GetExp() > 1)
        {
            _lit = true;
            view.LightWayDown();
        }
        _idle += Scene.Clock.Delta;
        if (_idle < Patience)
            return;
        _idle = Patience - Again;
        if (run.Map.FindNext(run.At) is { } goal)
            run.View?.Mark(goal.X, goal.Y);
    }
}
