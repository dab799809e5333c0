namespace Gloamhold;

/// <summary>Lets the player choose between the arena and the summit duel.</summary>
[Window(eUIGameWndType.eDialogSelectArena)]
public sealed class uiSelectArena : uiGameWnd
{
    const float PopTime = .1f, DoorDelay = .1f;

    readonly Button[] _arrBtn = null!;

    public override bool Pops => false;

    public override void Refresh() => _arrBtn[0]["new"].Active = Hero.HasArenaReward;

    /// <summary>Opens the window. Its doors appear one after the other.</summary>
    public override void Show()
    {
        base.Show();
        foreach (var (i, door) in _arrBtn.Index())
        {
            door.Scale = new(.01f);
            door.ScaleTo(1, PopTime).Ease(Ease.OutSine).Delay(i * DoorDelay).Real().JumpIfHidden();
        }
    }

    /// <summary>Opens one of the two arenas, if it is switched on and the hero's level is high enough.</summary>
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
