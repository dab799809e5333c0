namespace Gloamhold;

/// <summary>On the first layers a ring on the ground shows a newcomer where he could go, whenever he stands about for a while.</summary>
public sealed class Lure(Expedition run) : Component
{
    public const uint LastLayer = 3;

    const float Patience = 3, Again = 1.5f; // seconds: until the first ring, and from one to the next

    float _idle;

    protected override void OnFrame()
    {
        if (run.Fight is not null || run.IsWalking || GameApplication.Instance.Windows.HasDialog())
        {
            _idle = 0;
            return;
        }
        _idle += Scene.Clock.Delta;
        if (_idle < Patience)
            return;
        _idle = Patience - Again;
        if (run.Map.FindNext(run.At) is { } goal)
            run.View?.Mark(goal.X, goal.Y);
    }
}
