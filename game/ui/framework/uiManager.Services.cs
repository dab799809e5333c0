using System.Globalization;
using static Gloamhold.Calendar;

namespace Gloamhold;

// Small services for all windows.
public sealed partial class uiManager
{
    /// <summary>The window for short notices; null if it isn't open, because rules also run without windows.</summary>
    public uiNotify? Notify => IsOpen<uiNotify>() ? Of<uiNotify>() : null;

    /// <summary>Shows a short result or refusal above everything, given as a text or its id.</summary>
    public void HintText(string text, bool bad = false)
    {
        if (bad)
            _game.Canvas.StopRepeats(); // a held button would be refused again and again
        if (IsOpen<uiNotify>())
            Show<uiNotify>().HintText(text, bad); // brings the hint above windows that have opened since
    }

    /// <summary>Copies a text to the clipboard, and tells the player whether that worked.</summary>
    /// <param name="successText">The id of the text that confirms it.</param>
    public void Copy(string text, string successText)
    {
        bool copied = _game.Canvas.Copy?.Invoke(text) == true;
        HintText(copied ? successText : "@notCopied", bad: !copied);
    }

    /// <summary>Opens the details of an item.</summary>
    /// <param name="owner">The owner of the item; null for the player's hero.</param>
    public void ShowItemDescInfo(Item item, IPlayer? owner = null)
    {
        if (item._itemData is not null)
            Of<uiItemDescInfo>().ShowItemInfo(item, owner ?? _game.GetPlayer());
    }

    /// <summary>Opens the details of an item that nobody owns yet. The random properties of gear show only when the hero has it.</summary>
    public void ShowOffered(Item item) => Of<uiItemDescInfo>().ShowItemInfo(item, owner: null);

    /// <summary>Opens the details of an artifact, or of a kind of artifact in a colour.</summary>
    /// <param name="owner">The owner of the artifact; null for the player's hero.</param>
    public void ShowArtifactDescInfo(ArtifactData kind, uint colour, Artifact? artifact = null, IPlayer? owner = null) =>
        Of<uiArtifactDescInfo>().FillItemDesc(kind, colour, artifact, owner);

    /// <summary>Returns whether a feature is switched on. If it isn't, tells the player.</summary>
    public bool CheckSwitchFunction(bool bOK)
    {
        if (!bOK)
            HintText("1271");
        return bOK;
    }

    /// <summary>Returns a moment in the player's time zone, in a form that suits all languages.</summary>
    public static string GetDateTime(uint uTargetTime) => DateTimeOffset.FromUnixTimeSeconds(uTargetTime).LocalDateTime.ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);

    /// <summary>Returns a duration: "02:05", "3:41:08", or the number of days that have begun.</summary>
    public static string GetFromTime(uint seconds) => seconds switch
    {
        >= Day => GameApplication.Instance.Texts.Format("1223", seconds / Day + 1),
        < Hour => $"{seconds / Minute:00}:{seconds % Minute:00}",
        _ => $"{seconds / Hour}:{seconds / Minute % 60:00}:{seconds % Minute:00}",
    };

    /// <summary>Returns a duration in hours, however many: "00:05:09" or "49:03:07".</summary>
    public static string GetFromTime24HourFormat(uint seconds) => seconds switch
    {
        0 => "00:00",
        < Hour => $"00:{seconds / Minute:00}:{seconds % Minute:00}",
        _ => $"{seconds / Hour}:{seconds / Minute % 60:00}:{seconds % Minute:00}",
    };

    /// <summary>Returns the time from now until a moment on the server's clock, in hours.</summary>
    public static string GetLeaveTimeTxt24HourFormat(uint uTargetTime) => GetFromTime24HourFormat(GameApplication.Instance.GetServerTime() is var now && now < uTargetTime ? uTargetTime - now : 0);
}
