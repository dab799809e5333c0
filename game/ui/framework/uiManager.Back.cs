namespace Gloamhold;

// The back key, and the mask that lies over all windows for a moment.
public sealed partial class uiManager
{
    const float ReturnClickSeconds = .1f; // seconds; the click that brings the player back to the game arrives within this time

    double _lastAwayAt = double.NegativeInfinity; // when the game last stood still because the player was away
    bool _ignoresPress;

    /// <summary>True while the game waits for an answer of the server and nothing can be clicked.</summary>
    public bool IsWaiting => IsOpen<uiMask>() && Of<uiMask>().IsWaiting;

    /// <summary>True while a mask hides a change of scene, so that the player can't see what he does.</summary>
    public bool IsCovered => IsOpen<uiMask>() && Of<uiMask>().IsCovering;

    /// <summary>The topmost open dialog; null if there is none.</summary>
    public uiGameWnd? Dialog => Open.LastOrDefault(static window => window.IsDialog);

    /// <summary>Closes the topmost dialog, unless it refuses. If none is open, asks the player whether he wants to leave the place.</summary>
    public void OnPressBack()
    {
        if (IsWaiting)
            return;
        Changed(); // a dialog can change as much by closing as by a click
        if (Dialog is { } top)
        {
            if (top.CanOnPressBack())
            {
                _game.Sound.Interface.Play("uiclick");
                Hide(top);
            }
        }
        else if (!Of<uiHelp>().IsTrigger() && !(IsOnLayer && _game.Canvas.Selected is { Shown: true })) // otherwise the key ends the lesson, or deselects the button chosen with Tab
            (Open.FirstOrDefault(static window => window is uiGame or uiRace) ?? Of<uiHome>()).GoBack();
    }

    /// <summary>Pauses the game while the player looks elsewhere, if the hero is on a layer, in a fight or in a race.</summary>
    public void PauseWhileAway(bool away)
    {
        bool waits = away && IsOnLayer;
        if (waits == _game.Scene.Clock.IsStopped)
            return;
        _game.Scene.Clock.IsStopped = waits;
        Show<uiMask>().Pause(waits);
    }

    /// <summary>Ignores the click by which the player comes back to a paused game: it isn't meant for what lies under it.</summary>
    public void IgnoreReturnClick(Input input)
    {
        double now = _game.Scene.Clock.RealNow;
        if (_game.Scene.Clock.IsStopped && !_game.IsPaused)
            _lastAwayAt = now;
        _ignoresPress = input.Down && (_ignoresPress || now - _lastAwayAt < ReturnClickSeconds);
        input.Down &= !_ignoresPress;
    }

    /// <summary>Closes all dialogs except questions, without returning to their home windows.</summary>
    public void CloseDialogs() => CloseAll(static window => window is { IsDialog: true } and not uiTip);

    /// <summary>Covers everything during a change of scene, until <see cref="ShowMaskFadeOut"/>.</summary>
    public void ShowMask() => Show<uiMask>().Cover();

    /// <summary>Covers everything during a change of scene, then fades out.</summary>
    public void ShowMaskFadeOut() => Show<uiMask>().CoverAndFade();

    public void HideDialogMask() => Of<uiMask>().Uncover();

    /// <summary>If the player waits for an answer, gives the server more time, because it has just answered an earlier request.</summary>
    public void ExtendWait()
    {
        if (IsWaiting)
            Of<uiMask>().RestartLimit();
    }

    /// <summary>Blocks all clicks until an answer has come, and says so if that takes a while.</summary>
    public void ShowWaitingWnd(bool show)
    {
        if (show)
            Show<uiMask>().Wait();
        else if (IsWaiting)
            Of<uiMask>().EndWait();
    }
}
