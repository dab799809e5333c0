namespace Gloamhold;

/// <summary>Something costly begins only when the world says that it may count.</summary>
public sealed class Permission
{
    /// <summary>He waits for an answer.</summary>
    public bool IsAsked { get; private set; }

    /// <summary>Asks, and begins it if it may. If it may not, or nobody answers, he is told. Who plays without a world asks nobody.</summary>
    /// <param name="type">What it is, for the world.</param>
    public void Ask(string type, Action begin)
    {
        if (GameApplication.Instance.Network is not { } network)
        {
            begin();
            return;
        }
        IsAsked = true;
        uiManager.Instance.ShowWaitingWnd(true);
        network.RequestCheckStatus(type, good =>
        {
            IsAsked = false;
            uiManager.Instance.ShowWaitingWnd(false);
            if (good)
                begin();
            else
                uiManager.Instance.HintText("1582", bad: true);
        });
    }
}
