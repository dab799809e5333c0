namespace Gloamhold;

/// <summary>How the game keeps in touch with the world.</summary>
public static partial class GameSwitch
{
    /// <summary>After so many unanswered questions in a row the player is told.</summary>
    [SwitchKey("FAILTIMES")] public static uint FAILTIMES = 6;

    /// <summary>The most notes that are sent at a time.</summary>
    [SwitchKey("maxlognum")] public static int _nMaxLogMsgNum = 100;
}
