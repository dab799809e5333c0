using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using static Gloamhold.eNetworkError;

namespace Gloamhold;

// The connection to the server: the start, the login, and the polls for news. The game never waits for them, and goes on without answers.
public sealed partial class Network
{
    const float FirstRetryDelay = 2, MaxRetryDelay = 60; // seconds
    const uint MinPollInterval = 10, MaxPollInterval = 300, ClockTolerance = 1;

    static readonly (string Key, Action<Network, JsonNode> Hear)[] _newsHandlers =
    [
        .. from method in typeof(Network).GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)
           from attribute in method.GetCustomAttributes<HearsAttribute>()
           select (attribute.Key, method.CreateDelegate<Action<Network, JsonNode>>()),
    ];

    float _pollInterval = MinPollInterval;
    int _failuresInRow;
    bool _isLoggedIn, _isOffline;

    /// <summary>Requests the server's settings and time.</summary>
    public void RequestWorldConifg() =>
        Ask("/getconfig.php", new() { ["rc"] = "login" }, eLoginWorldCfgRequestError, HandleNews, () => RetryLater(RequestWorldConifg));

    /// <summary>Logs the hero in. From then on, the game polls for news.</summary>
    public void RequestWorldLogin()
    {
        _isLoggedIn = false;
        Ask("/login.php", new() { ["rc"] = "login" }, eLoginWorldRequestError, account =>
        {
            if (!HandleNotice(account))
                return;
            if (!IsSuccess(account))
                throw new JsonException("The world does not know him.");
            RequestLogin(account);
        }, () => RetryLater(RequestWorldLogin), anyResult: true);
    }

    /// <summary>Polls for news now. Each answer starts the timer for the next poll.</summary>
    public void RequestMsgList()
    {
        if (!_isLoggedIn)
            return;
        ReportRides(); // the hero may have improved one, and a race may compare them
        Ask(Game, new() { ["rc"] = "msg", ["action"] = "list" }, eRequestMsgListFailed, OnPolled, () => RetryLater(RequestMsgList), anyResult: true);
    }

    /// <summary>Called when a day begins. Requests all that changes daily on the server.</summary>
    public void OnNewDay() => RunAfter(ClockTolerance + 1, RequestDailyChanges); // when the day has begun on the server, too

    /// <summary>Called when the language has changed, because rivals then have other names. Drops what is requested on demand, and requests the rest again.</summary>
    public void OnLanguageChanged()
    {
        Data.ClearPlayerCache();
        Data._dicRace.Clear();
        Data._dicRaceRankUntil.Clear();
        Data._lastRequestRideRankTime.Clear();
        Data._worldMineWarRankRefreshTime = 0;
        Array.Clear(Data._sealedLandRanks);
        Data._dicLevelPlayInfo.Clear();
        App.RequestLayerData(); // for the current layer
        if (Data.GetArenaLeaders().Length > 0)
            RequestRankListInfo(eC2SRankType.eC2SRTPlayerPvp);
        if (Data._listMyInvitePlayer.Count > 0)
            RequestMyInvitePlayer();
        if (Data._arrCurrentPvpTargetList.Count > 0)
            Ask(Game, CreateHeroRequest("pvp", "look"), eNetworkError.eRequestPVPListFailed, UpdatePvpList);
    }

    void RequestDailyChanges()
    {
        if (!_isLoggedIn)
            return; // the next login brings the news
        CheckRaceReset();
        Data._dicRaceRankUntil.Clear(); // a new week may have begun, too
        Data._worldMineWarRankRefreshTime = 0;
        App.RankingsChanged?.Invoke();
        RequestShowcases();
        if (Hero?.IsArenaOpen == true)
            RequestPVPLog();
        RenewTopBattle();
        if (Data._monsterAttack is not null || Data.GetCurEvent(eEventType.eEventWorldBoss) is not null)
            RequestMonsterAttackInfo();
        App.CheckSealedLandInfo();
    }

    void RequestLogin(JsonObject account)
    {
        Hero?._accountID.data = account["accountid"].As(0u);
        Ask(Game, new() { ["rc"] = "login" }, eLoginRequestError, answer =>
        {
            if (answer["result"].Text() is not ("newplayer" or "playerinfo"))
                throw new JsonException("The world does not let him in.");
            _isLoggedIn = true;
            OnNews(answer);
            RequestSendBuyLog();
            RequestWorldServerData();
            RequestShowcases();
            if (Hero?.IsArenaOpen == true)
                RequestPVPLog();
        }, () => RetryLater(RequestWorldLogin), anyResult: true);
    }

    void OnPolled(JsonObject answer)
    {
        if (answer["result"].Text() is "" or "fail")
            throw new JsonException("There are no news in it.");
        if (HandleNotice(answer))
            OnNews(answer);
    }

    void OnNews(JsonObject answer)
    {
        HandleNews(answer);
        RunAfter(_pollInterval, RequestMsgList);
        CopyIfDue();
        RequestResLog();
    }

    void HandleNews(JsonObject answer)
    {
        if (_isOffline)
            ShowHint("@worldIsBack");
        (_failuresInRow, _isOffline) = (0, false);
        foreach (var (key, hear) in _newsHandlers)
            if (answer[key] is { } value)
                TryRead(() => hear(this, value), key);
    }

    /// <summary>Repeats a failed step after a pause that grows each time. After several failures, tells the player once that the server doesn't answer.</summary>
    void RetryLater(Action step)
    {
        if (++_failuresInRow >= GameSwitch.FAILTIMES && !_isOffline && Hero is not null) // without a hero the hint would not be shown, and it comes only once
        {
            _isOffline = true;
            Data.SaveUserData();
            ShowHint("@worldIsSilent");
        }
        RunAfter(Math.Min(MaxRetryDelay, FirstRetryDelay * (1 << Math.Min(_failuresInRow - 1, 10))), step);
    }

    void RunAfter(float seconds, Action step)
    {
        _timers.Cancel(step.Method.Name);
        _timers.Later(step.Method.Name, seconds, step, real: true);
    }

    /// <summary>Shows a hint if there is a hero. It doesn't look like an error, because the player can't do anything about it.</summary>
    static void ShowHint(string text)
    {
        if (Hero is not null)
            App.Windows.HintText(text);
    }

    [Hears("servertime"), Hears("time")]
    void OnTime(JsonNode value)
    {
        if (value.As(0u) is not 0 and var now && Math.Abs((long)now - App.GetServerTime()) > ClockTolerance) // smaller corrections would make countdowns jump at each poll
            App.SetServerTime(now);
    }

    [Hears("msgpooltime")]
    void OnPollInterval(JsonNode value) => _pollInterval = Math.Clamp(value.As(0u), MinPollInterval, MaxPollInterval);

    [Hears("playerid")]
    void OnPlayerId(JsonNode value) => Hero?._idPlayer = value.As(Hero._idPlayer);

    [Hears("serverid")]
    void OnServerId(JsonNode value) => Hero?._idServer = value.As(Hero._idServer);

    [Hears("createtime")]
    void OnCreateTime(JsonNode value) => Hero?.SetCreateTime(value.As(0u));

    /// <summary>Shows what other heroes have achieved.</summary>
    [Hears("data"), Hears("msgpool")]
    void OnFeats(JsonNode value)
    {
        foreach (var feat in value as JsonArray ?? [])
            App.Windows.Notify?.AddNotifyTips(Json.ParseObject(feat?["msg"].Text() ?? ""), isOwnFeat: false);
    }
}
