namespace Gloamhold;

/// <summary>Lets the player enter a code word that brings a gift.</summary>
public sealed class uiCode : uiGameWnd
{
    const int MaxCodeLength = 24;

    readonly TextField _inputCode = null!;

    public override int Floor => 1;

    protected override void OnLaidOut() => (_inputCode.Limit, _inputCode.Finished) = (MaxCodeLength, _ => OnClickSay());

    void OnClickSay()
    {
        string code = _inputCode.Text.Trim();
        if (code.Length == 0)
        {
            Windows.HintText("951014", bad: true);
            return;
        }
        Game.Network?.RequestRedemption(code, taken: () => _inputCode.Text = ""); // a wrong code stays, so that the player can correct it
        Close();
    }
}
