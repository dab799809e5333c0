using System.Globalization;
using System.Text.Json.Nodes;
using Gloamhold.Engine;
using static Gloamhold.MineWar;
using static Gloamhold.MineWarLog._logEvent;

namespace Gloamhold;

/// <summary>The war for the mines: who holds which place, what lies there, and what has happened to his own.</summary>
[Window(eUIGameWndType.eDialogMineWar, Layer = 80)]
public sealed class uiMineWar : uiGameWnd
{
    const float RaysTurn = 24;
    const float Near = 1.2f; // somebody with more than so much of his power is marked
    const uint Warning = 0xFF8A76, Day = 86400;
    const int SizeName = 1573; // and the size

    readonly Widget _map = null!, _log = null!, _areaID = null!, _holds = null!, _tries = null!, _quiet = null!;
    readonly Widget _title = null!, _face = null!, _holder = null!, _power = null!, _swords = null!, _rays = null!, _noteTitle = null!, _noteText = null!, _take = null!;
    readonly Widget[] _titles = null!, _figures = null!, _facts = null!;
    readonly Button[] _mines = null!;
    readonly Button _detail = null!, _note = null!, _view = null!, _fight = null!, _retreat = null!;
    readonly Slot[] _gains = null!;
    readonly ListView _entries = null!;
    readonly Tab[] _pages = null!;

    int _detailMine = -1;
    float _updateTime;
    MineWarLog? _told; // what the note is about

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => Example(0)),
        ("log", () => Example(1)),
        ("held", () => Open(3)),
        ("own", () => Open(FirstMedium + 2)),
        ("free", () => Open(FirstMedium)),
        ("lost", () =>
        {
            Example(0);
            Tell(Hero._minewarlog[0]);
        }),
        ("won", () =>
        {
            Example(0);
            ShowResultWnd(true, true, [new(Resource.Silver, 240), new(Resource.Gold, 88000)]);
        }),
    ];

    static uint Now => Game.GetServerTime();

    public override void Show()
    {
        base.Show();
        Game.Network?.RequestMineWar(static () => Windows.HintText("1582", bad: true));
    }

    public override void Hide()
    {
        base.Hide();
        _detailMine = -1;
    }

    public override bool CanOnPressBack()
    {
        if (_note.Active)
            OnClickCollectLog();
        else if (_detailMine >= 0)
            OnClickUnshowDetail();
        else
            return true;
        return false;
    }

    public override void Refresh()
    {
        (_map.Active, _log.Active, _pages[1]["new"].Active) = (_pages[0].On, _pages[1].On, Hero.HasUnreadLog());
        _entries.Count = Hero._minewarlog.Count;
        _tries.Text = Hero._mineChallenge.data.ToString();
        _detail.Active = _detailMine >= 0 && Data._mineWar is not null;
        if (Data._mineWar is { } war)
            ShowWar(war);
        if (_log.Active)
            ShowLog();
        else if (!_note.Active && Hero.OwedByMineWar is { } owed)
            Tell(owed);
    }

    /// <summary>Tells how a fight went, and what it has brought.</summary>
    /// <param name="stays">The place is his now.</param>
    public void ShowResultWnd(bool win, bool stays, List<CItemInfo> gains)
    {
        Game.Sound.Interface.Play(win ? "uiareanwin" : "uiareanlose");
        Note(Game.Texts[win ? "1711" : "1713"], Game.Texts[!win ? "@mineLost" : stays ? "@mineWon" : "@mineRobbed"], gains, win);
    }

    /// <summary>Tells of a place that he no longer holds. When he has read it, he gets what it has brought.</summary>
    public void Tell(MineWarLog entry)
    {
        _told = entry;
        Note(TitleOf(entry), TextOf(entry), entry.mineRemain > 0 ? [new(Player.WarMetal(entry.outputtype), (int)Math.Min(entry.mineRemain, int.MaxValue))] : [], entry._event == finish);
    }

    protected override void OnLaidOut()
    {
        foreach (var (place, button) in _mines.Index())
            button.Clicked = () => OnClickShowDetail(place);
        _entries.FillCell = static (index, line) => ShowEntry(line, Hero._minewarlog[^(index + 1)]);
        _pages[0].Clicked = static () => Game.Sound.Interface.Play("uiTab");
        _pages[1].Clicked = static () =>
        {
            Game.Sound.Interface.Play("uiTab");
            foreach (var entry in Hero._minewarlog.ToArray()) // what he reads there is paid too
                Hero.Collect(entry);
        };
    }

    protected override void OnFrame()
    {
        _rays.Angles += new System.Numerics.Vector3(0, 0, RaysTurn * Scene.Clock.RealDelta);
        if ((_updateTime += Scene.Clock.RealDelta) <= 1)
            return;
        _updateTime = 0;
        Windows.Changed();
        if (Data._hasMineWarLog)
        {
            Data._hasMineWarLog = false;
            Game.Network?.RequestMineWar();
        }
    }

    static void ShowEntry(Widget line, MineWarLog entry)
    {
        (line["title"].Text, line["content"].Text) = (TitleOf(entry), TextOf(entry));
        line["time"].Text = DateTimeOffset.FromUnixTimeSeconds(entry.time).ToLocalTime().ToString("MM-dd  HH:mm", CultureInfo.InvariantCulture);
    }

    static string TitleOf(MineWarLog entry) => Game.Texts[entry._event switch { occupy => "1703", finish => "1705", defence_fail => "1707", defence_success => "1709", challenge_success => "1711", _ => "1713" }];

    static string TextOf(MineWarLog entry)
    {
        string metal = Data.GetItemData(Player.WarMetal(entry.outputtype))?.getName() ?? "", size = NameOf((_MineType)entry.minetype), gain = GameApplication.GetKMBTxt(entry.mineRemain);
        return entry._event switch
        {
            occupy => Game.Texts.Format("1704", size),
            finish => Game.Texts.Format("1706", size, Span(entry.mineTake), metal, gain),
            defence_fail => Game.Texts.Format("1708", entry.attacker_name, metal, GameApplication.GetKMBTxt(entry.mineTake), gain),
            defence_success => Game.Texts.Format("1710", entry.attacker_name),
            challenge_success => Game.Texts.Format("1712", entry.attacker_name, metal, gain),
            _ => Game.Texts.Format("1714", entry.attacker_name),
        };
    }

    static string NameOf(_MineType size) => Records.Text((uint)(SizeName + (int)size));

    static string Span(long seconds) => $"{seconds / 3600:d2}:{seconds / 60 % 60:d2}:{seconds % 60:d2}";

    void ShowWar(MineWar war)
    {
        _areaID.Text = Game.Texts.Format("1610", war._curMineWar);
        _holds.Text = war.Own is { } own ? $"{NameOf(own.Size)} · {Records.Text(1608)}{Span(Now - Math.Min(Now, own.Since))}" : Game.Texts["@mineNone"];
        foreach (var (i, title) in _titles.Index())
        {
            var first = war.Mines[i switch { 0 => 0, 1 => 1, 2 => FirstMedium, _ => SmallMine }];
            title.Text = $"{NameOf(first.Size)} · {Game.Texts.Format("1578", GameApplication.GetKMBTxt(first.Output))}";
        }
        foreach (var mine in war.Mines)
            ShowMine(_mines[mine.Place], war, mine);
        if (_detailMine >= 0)
            ShowDetail(war, war.Mines[_detailMine]);
    }

    static void ShowMine(Widget card, MineWar war, MineWar.Mine mine)
    {
        bool own = mine == war.Own;
        var holder = war._dicPlayers.GetValueOrDefault(mine.Owner);
        card.Skin = own ? "cardhot" : mine.Owner == 0 ? "green" : "card";
        card["face"].Icon = own ? Hero.GetFaceUrl() : holder is null ? "mine" : Data.GetHeaderBoard(holder._uFace, true)?._strICON;
        card["name"].Text = own ? Game.Texts["@ranksYou"] : holder?._name ?? Game.Texts["@mineFree"];
        card["name"].TextColour = IsStrong(holder) ? Colour.Of(Warning) : null;
        card["metal"].Icon = Data.GetItemData(Player.WarMetal(mine.Kind))?._icon;
        card["val"].Text = mine.Owner == 0 ? "" : GameApplication.GetKMBTxt(mine.Dug(Now));
    }

    static bool IsStrong(PlayerInfo? holder) => holder is not null && Hero.GetFightVaule() * Near < holder._combat;

    void ShowDetail(MineWar war, MineWar.Mine mine)
    {
        bool own = mine == war.Own;
        var holder = war._dicPlayers.GetValueOrDefault(mine.Owner);
        var monster = mine.Owner == 0 ? Data.GetMonsterData(war.Monster) : null;
        _title.Text = NameOf(mine.Size);
        _face.Icon = own ? Hero.GetFaceUrl() : holder is not null ? Data.GetHeaderBoard(holder._uFace, true)?._strICON : monster?._icon;
        _holder.Text = own ? Game.Texts["@ranksYou"] : holder?._name ?? monster?.getName() ?? "";
        _swords.Active = monster is null;
        _power.Text = own ? Hero.GetFightVaule().ToString() : holder?._combat.ToString() ?? Game.Texts["@mineSquatter"];
        _power.TextColour = IsStrong(holder) ? Colour.Of(Warning) : null;
        _facts[0].Active = _facts[2].Active = mine.Owner != 0;
        _facts[0]["val"].Text = Span(Now - Math.Min(Now, mine.Since));
        _facts[1]["name"].TextId = mine.Owner == 0 ? "@mineYields" : "@mineDug";
        _facts[1]["val"].Text = GameApplication.GetKMBTxt(mine.Owner == 0 ? mine.Output : mine.Dug(Now));
        _facts[2]["name"].TextId = own ? "@mineBrings" : "@minePrize";
        _facts[2]["val"].Text = GameApplication.GetKMBTxt(own ? mine.Dug(Now) : mine.Prize(Now));
        (_view.Active, _fight.Active, _retreat.Active) = (holder is not null, !own, own);
    }

    void ShowLog()
    {
        uint now = Now;
        _figures[0]["val"].Text = Span(_maxOccupyTime - (Data._mineWar?.GetTodayOccupyTime(now) ?? 0));
        _figures[1]["val"].Text = Span(Day - now % Day);
        _figures[2]["val"].Text = Hero.GetDefenceSuccessTimes(Data._mineWar?.Own?.Since ?? now).ToString();
        _figures[3]["val"].Text = Hero._mineChallenge.data.ToString();
        _quiet.Active = _entries.Count == 0;
    }

    void Note(string title, string text, List<CItemInfo> gains, bool good)
    {
        (_noteTitle.Text, _noteText.Text, _rays.Active, _note.Active) = (title, text, good, true);
        _take.TextId = gains.Count > 0 ? "920083" : "@fine";
        foreach (var (i, slot) in _gains.Index())
        {
            slot.Active = i < gains.Count;
            if (slot.Active)
                slot.Show(gains[i]._uItemID, gains[i]._nItemNum);
        }
    }

    void OnClickShowDetail(int place)
    {
        Game.Sound.Interface.Play("uiclick");
        _detailMine = place;
    }

    void OnClickUnshowDetail() => _detailMine = -1;

    void OnClickShowPlayer()
    {
        if (Data._mineWar is { } war && war._dicPlayers.TryGetValue(war.Mines[_detailMine].Owner, out var holder))
            uiPlayerView.Open(holder);
    }

    void OnClickRetreat()
    {
        _detailMine = -1;
        Game.LeaveMine();
    }

    /// <summary>Asks about all that he may not have thought of, one after the other, and sends him.</summary>
    void OnClickFight()
    {
        if (Data._mineWar is not { } war || _detailMine < 0)
            return;
        var mine = war.Mines[_detailMine];
        bool tired = war.GetTodayOccupyTime(Now) >= _maxOccupyTime;
        if (Hero._mineChallenge.data < 1)
            OfferChallenge(eCommonTipType.eCommonTipsBuyChallenge2, "1602");
        else if (tired && mine.Owner == 0)
            Windows.HintText("1590", bad: true);
        else if (war.Own is not null)
            Windows.Of<uiTip>().Ask("1570", "@mineLeaveOld", Go);
        else if (tired)
            Windows.Of<uiTip>().Ask("1570", "@mineOnlyRob", Go);
        else
            Go();

        void Go()
        {
            _detailMine = -1;
            Game.FightForMine(mine);
        }
    }

    void OnClickShowAddChallengeTimes() => OfferChallenge(eCommonTipType.eCommonTipsBuyChallenge1, "1614");

    static void OfferChallenge(eCommonTipType question, string soldOut)
    {
        var config = Data.GetGameConfig();
        if (Hero._mineChallengeBuyTimes.data >= config._mineWarChallengeBuyTimes.data)
        {
            Windows.HintText(soldOut, bad: true);
            return;
        }
        int price = Math.Abs(config._mineWarChallengePrice[Math.Min(Hero._mineChallengeBuyTimes.data, config._mineWarChallengePrice.Length - 1)]);
        Windows.Of<uiTip>().ShowCommonTips(question, Buy, price: price, words: price);

        static void Buy()
        {
            Hero._mineChallenge.data++;
            Hero._mineChallengeBuyTimes.data++;
            Data.SaveUserData();
        }
    }

    void OnClickCollectLog()
    {
        Game.Sound.Interface.Play("uiclick");
        if (_told is { } entry)
            Hero.Collect(entry);
        else if (_rays.Active && Data._mineWar?.Own is { } won)
            _mines[won.Place].ScaleTo(1.25f, .2f).PingPong(2).Real(); // there it is
        (_told, _note.Active) = (null, false);
        Game.Network?.RequestMineWar();
    }

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("1570", "1616");

    void Open(int place)
    {
        Example(0);
        _detailMine = place;
        Refresh();
    }

    void Example(int page)
    {
        string[] names = ["Tilda Teapot", "Bartholomew Marmalade", "Магнус Шнурок", "茶壶阿福", "Ada Overbrook"];
        var table = new JsonObject { ["monster"] = "8011" };
        foreach (var (size, kind, output) in new[] { ("huge", 1, 1200), ("large", 4, 4), ("medium", 2, 6), ("small", 1, 160) })
            (table[$"{size}type"], table[$"{size}output"]) = (kind, output);
        for (int place = 0; place < SmallMine; place++)
        {
            string size = SizeOf(place).ToString().ToLowerInvariant(), at = place == 0 ? "" : IndexOf(place).ToString();
            table[$"{size}owner{at}"] = place == FirstMedium + 2 ? Hero._idPlayer : place > 1 && place % 3 == 0 && place != 3 ? 0 : 1000 + place;
            table[$"{size}time{at}"] = Now - 2000 - place * 900;
        }
        var others = Enumerable.Range(0, SmallMine).Select(i => new JsonObject { ["playerid"] = 1000 + i, ["name"] = names[i % names.Length], ["face"] = 1 + i % 11, ["power"] = (uint)(Hero.GetFightVaule() * (i == 0 ? 1.3f : .9f)) });
        Data._mineWar = new(new() { ["curminewar"] = 4, ["table"] = new JsonArray([table, .. others]) }, Hero._idPlayer);
        Hero._minewarlog.Clear();
        Hero._minewarlog.AddRange(Enum.GetValues<MineWarLog._logEvent>().Skip(1).OrderByDescending(static what => what == defence_fail).Select(static (what, i) => new MineWarLog
        {
            _event = what,
            time = Now - 9000 + (uint)i * 1200,
            minetype = 2,
            attacker_name = "Bartholomew Marmalade",
            outputtype = 4,
            mineTake = 340,
            mineRemain = 1250,
            _read = true,
        }));
        (_note.Active, _told, _detailMine, _pages[page].On) = (false, null, -1, true);
        Windows.Show(this);
    }
}
