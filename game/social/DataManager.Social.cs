namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly List<CAnnounce> _ListAnnounce = [];

    /// <summary>The ids of the announcements that were shown since the game started.</summary>
    [OfHero] public HashSet<uint> _ListShowAnnounce = [];

    [OfHero] public Showcase[] _showcases = [];

    /// <summary>The players whom the hero has invited, the deepest first.</summary>
    [OfHero] public List<PlayerInfo> _listMyInvitePlayer = [];

    /// <summary>The version of the list of invited players. If the server names another one, the list is requested again.</summary>
    [OfHero] public string _inviteVersion = "";

    /// <summary>The gift for a newcomer who enters a friend's code, and the deepest layer that a newcomer may have reached.</summary>
    [OfHero] public string _strInviteItem = "";
    [OfHero] public uint _uInviteLayer = 30;

    public readonly List<PopularData> _arrPopularTasks = [];
    public readonly List<LetterData> _arrLetter = [];
    public readonly List<AnnounceData> _arrAnnounce = [];
    public readonly List<NoticeData> _arrNotice = [];

    /// <summary>Returns the next announcement for the hero; null if there is none.</summary>
    public CAnnounce? GetShowAnnounce() => Hero is { } hero && GameApplication.Instance.GetServerTime() is not 0 and var now
        ? _ListAnnounce.Find(one => !_ListShowAnnounce.Contains(one._uID) && one._nStartMapLevel <= hero.GetMaxMapLev() && hero.GetMaxMapLev() < one._nEndMapLevel
            && one._uStartTime <= now && now < one._uEndTime && (one._uCnt == 0 || hero.GetAnnouceHaveShowNum(one._uID) < one._uCnt))
        : null;

    [Loads(34, "@popular", "Load popular.txt failed!")]
    bool LoadPopularTasks() => PopularData.Load(_arrPopularTasks);

    [Loads(34, "@letter", "Load letter.txt failed!")]
    bool LoadLetters() => LetterData.Load(_arrLetter);

    [Loads(34, "@announce", "Load announce.txt failed!")]
    bool LoadAnnouncements() => AnnounceData.Load(_arrAnnounce);

    [Loads(34, "@notice", "Load notice.txt failed!")]
    bool LoadNotices() => NoticeData.Load(_arrNotice);
}
