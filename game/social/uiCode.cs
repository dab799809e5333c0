namespace Gloamhold;

/// <summary>Where a word is said that brings a gift.</summary>
public sealed class uiCode : uiGameWnd
{
    const int Longest = 24;

    readonly TextField _inputCode = null!;

    public override int Floor => 1;

    protected override void OnLaidOut() => _inputCode.Finished = _ => OnClickSay();

    public override void Show()
    {
        base.Show();
        (_inputCode.Limit, _inputCode.Text) = (Longest, "");
    }

    void OnClickSay()
    {
        if (_inputCode.Text.Trim() is not { Length: > 0 } code)
            return;
        Game.Network?.RequestRedemption(code);
        Close();
    }
}
