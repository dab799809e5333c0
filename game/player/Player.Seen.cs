namespace Gloamhold;

// The windows that the player has opened. A window that unlocks later is marked as new until then.
public sealed partial class Player
{
    [Saved("seenwnd")] readonly List<uint> _seenWindows = [];

    public bool HasSeen(eUIGameWndType window) => _seenWindows.Contains((uint)window);

    public void See(eUIGameWndType window)
    {
        if (!HasSeen(window))
            _seenWindows.Add((uint)window);
    }
}
