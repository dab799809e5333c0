namespace Gloamhold;

/// <summary>The agreement before the first game. Accepting it also starts the game, without another click.</summary>
[Window(eUIGameWndType.eDialogAgreement)]
public sealed class uiAgreement : uiGameWnd
{
    const string AgreedKey = "gloamhold_agreement";

    static readonly TipLook _refusal = new("@agreement", "@refuseReally", TipAnswer.YesOrNo, "@quit", IsLoss: true);

    readonly Button _agree = null!;

    /// <summary>True if the agreement was accepted on this machine.</summary>
    public static bool IsAgree => Game.Preferences.Has(AgreedKey);

    public static void Agree()
    {
        Game.Preferences.Set(AgreedKey, "true");
        Game.Preferences.Save();
    }

    public override bool CanOnPressBack() => false;

    /// <summary>Lets the first press of Enter accept, though it usually only selects a button. At later starts, Enter starts the game too.</summary>
    protected override void OnFrame()
    {
        if (Game.Input.Pressed(Key.Enter) && Game.Canvas.Selected == _agree)
            OnClickAgree();
    }

    void OnClickAgree()
    {
        Agree();
        Windows.Of<uiHome>().Enter();
    }

    void OnClickDeny() => Windows.Of<uiTip>().Ask(_refusal, Game.Quit);
}
