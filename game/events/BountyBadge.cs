namespace Gloamhold;

/// <summary>Shows on a layer how events multiply experience and loot, and for how long.</summary>
/// <param name="badge">Hidden while nothing is multiplied, and during fights.</param>
public sealed class BountyBadge(Widget badge) : Component
{
    const float UpdateInterval = .25f; // seconds

    (int Exp, int Loot, uint Seconds) _shown;
    float _untilUpdate;

    static (int Exp, int Loot, uint Seconds) Current => GameApplication.Instance is { Run.Fight: null } game ? game.GetPlayer()!.Bounty : default;

    protected override void OnFrame()
    {
        var game = GameApplication.Instance;
        if ((_untilUpdate -= Scene.Clock.RealDelta) > 0 && (!badge.Active || game.Fight is null))
            return;
        _untilUpdate = UpdateInterval;
        if (Current != _shown)
            Refresh();
    }

    public void Refresh()
    {
        _shown = Current;
        badge.Active = _shown.Seconds > 0;
        Show(badge["exp"], _shown.Exp);
        Show(badge["loot"], _shown.Loot);
        badge["time"].Text = uiManager.GetFromTime(_shown.Seconds);

        static void Show(Widget line, int times)
        {
            line.Active = times > 1;
            line["txt"].Text = $"×{times}";
        }
    }
}
