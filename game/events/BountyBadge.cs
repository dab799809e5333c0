namespace Gloamhold;

/// <summary>Shows on a layer how events multiply experience and loot, and for how long.</summary>
/// <param name="badge">Hidden while nothing is multiplied, and during fights.</param>
public sealed class BountyBadge(Widget badge) : Component
{
    const float UpdateInterval = .25f; // seconds

    (int Exp, int Loot, uint Seconds) _shown;
    float _untilUpdate;

    protected override void OnFrame()
    {
        var game = GameApplication.Instance;
        if ((_untilUpdate -= Scene.Clock.RealDelta) > 0 && (!badge.Active || game.Fight is null))
            return;
        _untilUpdate = UpdateInterval;
        var bounty = game.Run is { Fight: null } ? game.GetPlayer()!.Bounty : default;
        if (bounty == _shown)
            return;
        _shown = bounty;
        badge.Active = bounty.Seconds > 0;
        Show(badge["exp"], bounty.Exp);
        Show(badge["loot"], bounty.Loot);
        badge["time"].Text = uiManager.GetFromTime(bounty.Seconds);

        static void Show(Widget line, int times)
        {
            line.Active = times > 1;
            line["txt"].Text = $"×{times}";
        }
    }
}
