namespace Gloamhold;

/// <summary>Lies over everything: hides a change of scene, and shows that the game waits for an answer or is paused.</summary>
public sealed class uiMask : uiGameWnd
{
    const float FadeTime = .5f, TurnTime = 1.2f, SignDelay = .3f, SignFadeTime = .2f; // seconds; most answers come before the sign
    const float HoldTime = .1f; // seconds in which the new scene is built
    const float SeeThroughAlpha = .5f; // opacity; below this the player sees what he does
    const float WaitLimit = 5; // seconds; without any answer the player may go on then

    readonly Widget _veil = null!, _waiting = null!, _notice = null!, _sign = null!, _pause = null!;

    TextField? _typedIn; // where the player was typing when the wait began

    public override int Floor => 9;

    public override bool IsDialog => false;

    public bool IsWaiting => _waiting.Active;

    public bool IsCovering => _veil is { Shown: true, Solid: true };

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => Windows.ShowWaitingWnd(true)), ("pause", () => Windows.Show<uiMask>().Pause(true))];

    protected override void OnLaidOut()
    {
        _sign.TurnTo(new(0, 0, -180), TurnTime).Ease(Ease.InOutSine).Times(0).Real(); // 0 is for ever
        _veil.CoversCanvas = true;
    }

    public override void Hide()
    {
        base.Hide();
        EndWait();
    }

    /// <summary>Blocks all clicks until an answer has come, or until none can be expected any more.</summary>
    public void Wait()
    {
        if (IsWaiting)
            return;
        _typedIn = Game.Canvas.Focus;
        _notice.StopTweens(); // the last sign may still be fading in
        (_waiting.Active, _notice.Alpha) = (true, 0);
        _notice.FadeTo(1, SignFadeTime).Delay(SignDelay).Real();
        RestartLimit();
    }

    /// <summary>Waits longer, because the server has just answered an earlier request.</summary>
    public void RestartLimit()
    {
        Cancel(nameof(EndWait));
        Later(nameof(EndWait), WaitLimit, () =>
        {
            EndWait();
            Game.Network?.AbortBlockingCalls();
        }, real: true);
    }

    public void EndWait()
    {
        _waiting.Active = false;
        Cancel(nameof(EndWait));
        if (_typedIn is { Shown: true })
            Game.Canvas.Focus ??= _typedIn; // the player can correct what was refused
        _typedIn = null;
    }

    public void Pause(bool on) => _pause.Active = on;

    public void Cover()
    {
        _veil.StopTweens();
        (_veil.Active, _veil.Alpha, _veil.Solid) = (true, 1, true);
    }

    public void CoverAndFade()
    {
        Cover();
        _veil.FadeTo(SeeThroughAlpha, FadeTime * (1 - SeeThroughAlpha)).Delay(HoldTime).Real().Then(() =>
        {
            _veil.Solid = false;
            if (Game.Run is null && Windows.HasDialog())
                Game.Canvas.OnDialogOpened(); // only now the player sees the result of the fight from which the hero comes home
            _veil.FadeTo(0, FadeTime * SeeThroughAlpha).Real().Then(Uncover);
        });
    }

    public void Uncover() => _veil.Active = false;
}
