namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly List<CAnnounce> _ListAnnounce = [];

    /// <summary>Those that were shown since the game began.</summary>
    [OfHero] public HashSet<uint> _ListShowAnnounce = [];

    /// <summary>Whom the world would like to show to heroes.</summary>
    [OfHero] public Showcase[] _showcases = [];

    /// <summary>Who has come down because of the hero, the deepest first.</summary>
    [OfHero] public List<PlayerInfo> _listMyInvitePlayer = [];

    /// <summary>Changes whenever the world has something else to tell of them.</summary>
    [OfHero] public string _inviteVersion = "";

    /// <summary>What a newcomer gets for the code of whoever has brought him, and the deepest layer on which he still is one.</summary>
    [OfHero] public string _strInviteItem = "";
    [OfHero] public uint _uInviteLayer = 30;

    public readonly List<PopularData> _arrPopularTasks = [];
    public readonly List<LetterData> _arrLetter = [];
    public readonly List<AnnounceData> _arrAnnounce = [];
    public readonly List<NoticeData> _arrNotice = [];

    /// <summary>What the hero should be told now; null if there is nothing.</summary>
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
