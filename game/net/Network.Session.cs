using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using static Gloamhold.eNetworkError;

namespace Gloamhold;

// The connection to the server: the start, the login, and the polls for news. The game never waits for them, and goes on without answers.
public sealed partial class Network
{
    const float FirstPause = 2, LongestPause = 60; // seconds
    const uint ShortestPoll = 10, LongestPoll = 300, ClockSlack = 1;

    static readonly (string Key, Action<Network, JsonNode> Hear)[] _news =
    [
        .. from method in typeof(Network).GetMethods(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)
           from told in method.GetCustomAttributes<HearsAttribute>()
           select (told.Key, method.CreateDelegate<Action<Network, JsonNode>>()),
    ];

    float _pollPause = ShortestPoll;
    int _silences;
    bool _isIn, _isAlone;

    /// <summary>Requests the server's settings and time.</summary>
    public void RequestWorldConifg() =>
        Ask("/getconfig.php", new() { ["rc"] = "login" }, eLoginWorldCfgRequestError, Hear, () => TryAgain(RequestWorldConifg));

    /// <summary>Logs the hero in. From then on, the game polls for news.</summary>
    public void RequestWorldLogin()
    {
        _isIn = false;
        Ask("/login.php", new() { ["rc"] = "login" }, eLoginWorldRequestError, account =>
        {
            if (!Heed(account))
                return;
            if (!IsGood(account))
                throw new JsonException("The world does not know him.");
            RequestLogin(account);
        }, () => TryAgain(RequestWorldLogin), any: true);
    }

    /// <summary>Polls for news now. Each answer starts the timer for the next poll.</summary>
    public void RequestMsgList()
    {
        if (!_isIn)
            return;
        ReportRides(); // the hero may have improved one, and a race may compare them
        Ask(Game, new() { ["rc"] = "msg", ["action"] = "list" }, eRequestMsgListFailed, OnPolled, () => TryAgain(RequestMsgList), any: true);
    }

    /// <summary>Called when a day begins. Requests all that changes daily on the server.</summary>
    public void HearOfNewDay() => In(ClockSlack + 1, AskAboutDay); // when the day has begun on the server, too

    /// <summary>Called when the language has changed, because rivals then have other names. Drops what is requested on demand, and requests the rest again.</summary>
    public void HearOfLanguage()
    {
        Data.ForgetBuilds();
        Data._dicRace.Clear();
        Data._dicRaceRankUntil.Clear();
        Data._lastRequestRideRankTime.Clear();
        Data._worldMineWarRankRefreshTime = 0;
        Array.Clear(Data._sealedLandRanks);
        Data._dicLevelPlayInfo.Clear();
        App.AskForNews(); // for the current layer
        if (Data.GetLenders().Length > 0)
            RequestRankListInfo(eC2SRankType.eC2SRTPlayerPvp);
        if (Data._listMyInvitePlayer.Count > 0)
            RequestMyInvitePlayer();
        if (Data._arrCurrentPvpTargetList.Count > 0)
            Ask(Game, Introduce("pvp", "look"), eNetworkError.eRequestPVPListFailed, UpdatePvpList);
    }

    void AskAboutDay()
    {
        if (!_isIn)
            return; // the next login brings the news
        CheckRaceReset();
        Data._dicRaceRankUntil.Clear(); // a new week may have begun, too
        Data._worldMineWarRankRefreshTime = 0;
        App.RanksTurned?.Invoke();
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
            _isIn = true;
            OnNews(answer);
            RequestSendBuyLog();
            RequestWorldServerData();
            RequestShowcases();
            if (Hero?.IsArenaOpen == true)
                RequestPVPLog();
        }, () => TryAgain(RequestWorldLogin), any: true);
    }

    void OnPolled(JsonObject answer)
    {
        if (answer["result"].Text() is "" or "fail")
            throw new JsonException("There are no news in it.");
        if (Heed(answer))
            OnNews(answer);
    }

    void OnNews(JsonObject answer)
    {
        Hear(answer);
        In(_pollPause, RequestMsgList);
        KeepCopy();
        RequestResLog();
    }

    void Hear(JsonObject answer)
    {
        if (_isAlone)
            Say("@worldIsBack");
        (_silences, _isAlone) = (0, false);
        foreach (var (key, hear) in _news)
            if (answer[key] is { } told)
                Try(() => hear(this, told), key);
    }

    /// <summary>Repeats a failed step after a pause that grows each time. After several failures, tells the player once that the server doesn't answer.</summary>
    void TryAgain(Action step)
    {
        if (++_silences >= GameSwitch.FAILTIMES && !_isAlone && Hero is not null) // without a hero the hint would not be shown, and it comes only once
        {
            _isAlone = true;
            Data.SaveUserData();
            Say("@worldIsSilent");
        }
        In(Math.Min(LongestPause, FirstPause * (1 << Math.Min(_silences - 1, 10))), step);
    }

    void In(float seconds, Action step)
    {
        _time.Cancel(step.Method.Name);
        _time.Later(step.Method.Name, seconds, step, real: true);
    }

    /// <summary>Shows a hint if there is a hero. It doesn't look like an error, because the player can't do anything about it.</summary>
    static void Say(string text)
    {
        if (Hero is not null)
            App.Windows.HintText(text);
    }

    [Hears("servertime"), Hears("time")]
    void OnTime(JsonNode told)
    {
        if (told.As(0u) is not 0 and var now && Math.Abs((long)now - App.GetServerTime()) > ClockSlack) // smaller corrections would make countdowns jump at each poll
            App.SetServerTime(now);
    }

    [Hears("msgpooltime")]
    void OnPollPause(JsonNode told) => _pollPause = Math.Clamp(told.As(0u), ShortestPoll, LongestPoll);

    [Hears("playerid")]
    void OnPlayerId(JsonNode told) => Hero?._idPlayer = told.As(Hero._idPlayer);

    [Hears("serverid")]
    void OnServerId(JsonNode told) => Hero?._idServer = told.As(Hero._idServer);

    [Hears("createtime")]
    void OnCreateTime(JsonNode told) => Hero?.SetOut(told.As(0u));

    /// <summary>Shows what other heroes have achieved.</summary>
    [Hears("data"), Hears("msgpool")]
    void OnFeats(JsonNode told)
    {
        foreach (var feat in told as JsonArray ?? [])
            App.Windows.Notify?.AddNotifyTips(Json.ParseObject(feat?["msg"].Text() ?? ""), false);
    }
}
