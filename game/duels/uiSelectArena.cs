namespace Gloamhold;

/// <summary>Behind the arena's gate: one door to the sand, one to the mountain.</summary>
[Window(eUIGameWndType.eDialogSelectArena)]
public sealed class uiSelectArena : uiGameWnd
{
    const float PopTime = .1f, Apart = .1f;

    readonly Button[] _arrBtn = null!;

    public override bool Pops => false;

    public override void Refresh() => _arrBtn[0]["new"].Active = Hero.HasArenaReward;

    /// <summary>The doors come one after the other.</summary>
    public override void Show()
    {
        base.Show();
        foreach (var (i, door) in _arrBtn.Index())
        {
            door.Scale = new(.01f);
            door.ScaleTo(1, PopTime).Ease(Ease.OutSine).Delay(i * Apart).Real().JumpIfHidden();
        }
    }

    /// <summary>Leads into the arena, if it is open and he is experienced enough.</summary>
    public static void Enter<T>(bool open) where T : uiGameWnd
    {
        if (!Hero.IsArenaOpen)
            Windows.HintText("1082", bad: true);
        else if (Windows.CheckSwitchFunction(open))
            Windows.Show<T>();
    }

    void OnClickArena() => Enter<uiArena>(GameSwitch._bSwitchPvp);

    void OnClickTopBattle() => Enter<uiTopBattle>(GameSwitch._bSwitchTopBattle);
}
