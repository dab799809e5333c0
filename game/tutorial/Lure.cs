namespace Gloamhold;

/// <summary>
/// On the first layers a ring on the ground shows a newcomer where he could go, whenever he stands about for a while.
/// On the very first one lights lead him to the way down as soon as he has won a fight.
/// </summary>
public sealed class Lure(Expedition run) : Component
{
    public const uint LastLayer = 3;

    const float Patience = 3, Again = 1.5f; // seconds: until the first ring, and from one to the next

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
