/*
 * Offers the code of the current hero for copying and brings back another hero by a typed code.
 * Refresh derives the state of both buttons from Network and _waits. A typed code passes from
 * OnClickBring through a yes-or-no question to Bring, whose callback ends the wait and closes the
 * window on success.
 */
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The copy of the hero that the town hall keeps: the code that brings him back, and a place for the code of another.</summary>
public sealed class uiRecovery : uiGameWnd
{
    readonly Widget _code = null!;
    readonly Button _copy = null!, _bring = null!;
    readonly TextField _other = null!;

    bool _waits;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () =>
        {
            Game.Preferences.Set(DataManager.RecoveryKey, "100001@mw7kq2zgxh");
            Windows.Show<uiRecovery>();
        }),
    ];

    public override void Show()
    {
        base.Show();
        // Filled here and not in Refresh, which would overwrite what the player is typing.
        _other.Text = Network.FormerCode;
        Game.Network?.RequestUploadData(); // the code shall bring back who he is now
    }

    public override void Refresh()
    {
        _copy.Enabled = Network.RecoveryCode.Length > 0;
        _code.Say(_copy.Enabled ? Network.RecoveryCode : "@noCopyYet");
        _bring.Enabled = !_waits && Game.Network is not null;
    }

    void OnClickCopy()
    {
        Game.Canvas.Copy?.Invoke(Network.RecoveryCode);
        Windows.HintText("@codeCopied");
    }

    void OnClickBring()
    {
        // A code of blanks counts as empty after trimming and gets the same hint as a failed
        // request, without asking the server.
        string code = _other.Text.Trim();
        if (Game.IsInGame)
            Windows.HintText("@swapAtHome", bad: true);
        else if (code.Length == 0)
            Windows.HintText("@nobodyCame", bad: true);
        else
            Windows.Of<uiTip>().Ask(new("@bringBack", "@bringBackReally", TipAnswer.YesOrNo, "@yes", "@no"), () => Bring(code), words: Game.GetPlayer()?.GetName() ?? Game.Texts["@hero"]);
    }

    void Bring(string code)
    {
        // Set before the request, so that even an answer that came at once would leave it false.
        _waits = true;
        Game.Network!.RequestRecoveryData(code, back =>
        {
            _waits = false;
            Windows.HintText(back ? "@heIsBack" : "@nobodyCame", bad: !back);
            if (back)
                Close();
            Windows.Changed();
        });
    }
}
