using System.Globalization;
using static Gloamhold.Calendar;

namespace Gloamhold;

// Small things that many windows need.
public sealed partial class uiManager
{
    /// <summary>Where short news are told; null if nobody would read them, for rules also run without windows.</summary>
    public uiNotify? Notify => IsOpen<uiNotify>() ? Of<uiNotify>() : null;

    /// <summary>Tells a short result or refusal over everything: a text's id, or the text itself.</summary>
    public void HintText(string text, bool bad = false)
    {
        if (bad)
            _game.Canvas.EndHold(); // he would only be refused again and again
        if (IsOpen<uiNotify>())
            Show<uiNotify>().HintText(text, bad); // above whatever has opened since
    }

    /// <summary>Copies something that he needs elsewhere.</summary>
    /// <param name="told">He hears that it is copied, by a text's id.</param>
    public void Copy(string text, string told)
    {
        bool copied = _game.Canvas.Copy?.Invoke(text) == true;
        HintText(copied ? told : "@notCopied", bad: !copied);
    }

    /// <summary>Shows a thing in all its details.</summary>
    /// <param name="owner">Whose it is, if not the hero's.</param>
    public void ShowItemDescInfo(Item item, IPlayer? owner = null)
    {
        if (item._itemData is not null)
            Of<uiItemDescInfo>().ShowItemInfo(item, owner ?? _game.GetPlayer());
    }

    /// <summary>The same for what is nobody's yet: which properties gear was rolled with shows when he has it.</summary>
    public void ShowOffered(Item item) => Of<uiItemDescInfo>().ShowItemInfo(item, null);

    /// <summary>Shows all about an artifact, or about a kind of them in that colour.</summary>
    /// <param name="owner">Whose it is, if not the hero's.</param>
    public void ShowArtifactDescInfo(ArtifactData kind, uint colour, Artifact? artifact = null, IPlayer? owner = null) =>
        Of<uiArtifactDescInfo>().FillItemDesc(kind, colour, artifact, owner);

    /// <summary>Whether a feature is switched on; if it isn't, the player is told.</summary>
    public bool CheckSwitchFunction(bool bOK)
    {
        if (!bOK)
            HintText("1271");
        return bOK;
    }

    /// <summary>When something was by the player's own clock, in the form that all languages read alike.</summary>
    public static string GetDateTime(uint uTargetTime) => DateTimeOffset.FromUnixTimeSeconds(uTargetTime).LocalDateTime.ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);

    /// <summary>How long something lasts: "02:05", "3:41:08", or the days that have begun.</summary>
    public static string GetFromTime(uint seconds) => seconds switch
    {
        >= Day => GameApplication.Instance.Texts.Format("1223", seconds / Day + 1),
        < Hour => $"{seconds / Minute:00}:{seconds % Minute:00}",
        _ => $"{seconds / Hour}:{seconds / Minute % 60:00}:{seconds % Minute:00}",
    };

    /// <summary>The same in hours, however many.</summary>
    public static string GetFromTime24HourFormat(uint seconds) => seconds switch
    {
        0 => "00:00",
        < Hour => $"00:{seconds / Minute:00}:{seconds % Minute:00}",
        _ => $"{seconds / Hour}:{seconds / Minute % 60:00}:{seconds % Minute:00}",
    };

    /// <summary>How long it is from now on the server's clock, in hours.</summary>
    public static string GetLeaveTimeTxt24HourFormat(uint uTargetTime) => GetFromTime24HourFormat(GameApplication.Instance.GetServerTime() is var now && now < uTargetTime ? uTargetTime - now : 0);
}
