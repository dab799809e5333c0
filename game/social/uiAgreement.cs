namespace Gloamhold;

/// <summary>What a player should know before he comes in for the first time. His yes opens the gate: it takes the place of the click that starts the game.</summary>
[Window(eUIGameWndType.eDialogAgreement)]
public sealed class uiAgreement : uiGameWnd
{
    const string Agreed = "gloamhold_agreement";

    static readonly TipLook _refusal = new("@agreement", "@refuseReally", TipAnswer.YesOrNo, "@quit", "@stay", Loses: true);

    readonly Button _agree = null!;

    /// <summary>Somebody has said yes on this machine.</summary>
    public static bool IsAgree => Game.Preferences.Has(Agreed);

    public static void Agree()
    {
        Game.Preferences.Set(Agreed, "true");
        Game.Preferences.Save();
    }

    public override bool CanOnPressBack() => false;

    /// <summary>Enter is a yes at once: it starts the game later, too.</summary>
    protected override void OnFrame()
    {
        if (Game.Input.Pressed(Key.Enter) && Game.Canvas.Chosen == _agree)
            OnClickAgree();
    }

    void OnClickAgree()
    {
        Agree();
        Windows.Of<uiHome>().Enter();
    }

    void OnClickDeny() => Windows.Of<uiTip>().Ask(_refusal, Game.Quit);
}
