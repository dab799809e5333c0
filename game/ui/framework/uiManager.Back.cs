namespace Gloamhold;

// The way back, and what lies over all windows for a moment.
public sealed partial class uiManager
{
    const float Return = .1f; // seconds after which the system has told of the click that brought the player back

    double _waited = double.NegativeInfinity; // when time last did
    bool _returns;

    /// <summary>Somebody waits for an answer, and nothing can be touched meanwhile.</summary>
    public bool IsWaiting => IsOpen<uiMask>() && Of<uiMask>().IsWaiting;

    /// <summary>A change of scene is still hidden: nobody means what he can't see.</summary>
    public bool IsDark => IsOpen<uiMask>() && Of<uiMask>().IsDark;

    /// <summary>The topmost dialog: what he is busy with.</summary>
    public uiGameWnd? Dialog => Open.LastOrDefault(static window => window.IsDialog);

    /// <summary>The topmost dialog closes, unless it says otherwise. Where none is open the player is asked whether he wants to leave the place.</summary>
    public void OnPressBack()
    {
        if (IsWaiting)
            return;
        if (Dialog is { } top)
        {
            if (top.CanOnPressBack())
            {
                _game.Sound.Interface.Play("uiclick");
                Hide(top);
            }
        }
        else if (!Of<uiHelp>().IsTrigger() && !(IsOnLayer && _game.Canvas.Chosen is { Shown: true })) // else that is what he puts away
            (Open.FirstOrDefault(static window => window is uiGame or uiRace) ?? Of<uiHome>()).GoBack();
    }

    /// <summary>Where somebody could hurt him, time waits for a player who looks elsewhere.</summary>
    public void WaitFor(bool away)
    {
        bool waits = away && IsOnLayer;
        if (waits == _game.Scene.Clock.Waits)
            return;
        _game.Scene.Clock.Waits = waits;
        Show<uiMask>().Pause(waits);
    }

    /// <summary>The click by which the player comes back to his hero isn't meant for what lies under it.</summary>
    public void IgnoreReturn(Input input)
    {
        double now = _game.Scene.Clock.RealNow;
        if (_game.Scene.Clock.Waits && !_game.IsPaused)
            _waited = now;
        _returns = input.Down && (_returns || now - _waited < Return);
        input.Down &= !_returns;
    }

    /// <summary>Closes all that he was reading, but no question. None of them leads back to the one before.</summary>
    public void PutAway() => Leave(static window => window is { IsDialog: true } and not uiTip);

    /// <summary>A veil over everything covers a change of scene, until <see cref="ShowMaskFadeOut"/>.</summary>
    public void ShowMask() => Show<uiMask>().Veil();

    /// <summary>A veil over everything covers a change of scene, and lifts.</summary>
    public void ShowMaskFadeOut() => Show<uiMask>().Lift();

    public void HideDialogMask() => Of<uiMask>().Unveil();

    /// <summary>Lets nothing be touched until an answer has come, and says so if that takes a while.</summary>
    public void ShowWaitingWnd(bool show)
    {
        if (show)
            Show<uiMask>().Wait();
        else if (IsWaiting)
            Of<uiMask>().EndWait();
    }
}
