using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Lies over everything: the flash between two scenes, and the sign that somebody waits for an answer.</summary>
public sealed class uiMask : uiGameWnd
{
    const float FlashTime = .5f, TurnTime = 1.2f;

    readonly Widget _flash = null!, _waiting = null!, _sign = null!;

    public override int Floor => 9;

    public override bool IsDialog => false;

    public bool IsWaiting
    {
        get => _waiting.Active;
        set => _waiting.Active = value;
    }

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => Windows.ShowWaitingWnd(true))];

    protected override void OnLaidOut() => _sign.TurnTo(new(0, 0, -180), TurnTime).Ease(Ease.InOutSine).Times(0).Real();

    public override void Hide()
    {
        base.Hide();
        IsWaiting = false;
    }

    public void Flash()
    {
        (_flash.Active, _flash.Alpha) = (true, 1);
        _flash.FadeTo(0, FlashTime).Real().Then(EndFlash);
    }

    public void EndFlash() => _flash.Active = false;
}
