namespace Gloamhold;

/// <summary>Asks the server before something costly begins.</summary>
public sealed class Permission
{
    public bool IsPending { get; private set; }

    /// <summary>Begins an action if the server allows it; if not, tells the player. Without a server, everything is allowed.</summary>
    /// <param name="type">The server's name for the action.</param>
    public void Ask(string type, Action begin)
    {
        if (GameApplication.Instance.Network is not { } network)
        {
            begin();
            return;
        }
        IsPending = true;
        network.RequestCheckStatus(type, good =>
        {
            IsPending = false;
            if (good)
                begin();
            else
                uiManager.Instance.HintText("1582", bad: true);
        });
    }
}
