namespace Gloamhold;

/// <summary>The doorman at the way down. He has something to say, a hint, and what he wears belongs to one of the best in the arena.</summary>
public sealed class uiDoorman : uiGameWnd
{
    const uint Greeting = 3001000; // with a layer's number added, what he says only there
    const uint SmallTalk = 3002000, SmallTalks = 24; // what he says elsewhere, in turn

    const uint Lately = 2; // layers for which something in the town is new

    /// <summary>What opens in the town when he has come deep enough. He hears of it here, where he leaves nothing behind if he goes home.</summary>
    static readonly (Type Room, string Name)[] _rooms =
    [
        (typeof(uiBlacksmith), "@smithy"), (typeof(uiEquipmentEmbed), "1152"), (typeof(uiEquipmentRecast), "920058"), (typeof(uiExplore), "991025"), (typeof(uiPveCenter), "@trials"),
        (typeof(uiEquipmentDemon), "@enchant"), (typeof(uiTrainPve), "40090055"), (typeof(uiSlot), "1281000"), (typeof(uiTopBattle), "@summit"), (typeof(uiMineWar), "1570"),
        (typeof(uiArtifact), "40090108"), (typeof(uiEquipmentAlchemy), "@alchemyRoom"), (typeof(uiWorldMineWar), "1779"),
    ];

    readonly Widget _figure = null!, _wears = null!, _line = null!, _hint = null!, _price = null!, _film = null!, _bonus = null!;

    GameMap? _map; // for which he is dressed
    PlayerInfo _lender = null!;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () =>
        {
            Data._arrPvpRank.Clear();
            Data._arrPvpRank.AddRange([new() { _idPlayer = 1000, _keyvalue = 1, _name = "Ambrose Marmalade", _playerdata = Hero.PackToJsonData(true) }]);
            Game.EnterGame(2);
            Game._mulCoinAdCfg.Initialize("5;1;1000;0;1000;1");
            Hero.OnKillTarget(new Monster(Data.GetMonsterData(MonsterId.OfBoss(10))!));
            Windows.Of<uiDoorman>().Greet();
        }),
        ("alone", static () =>
        {
            Data._arrPvpRank.Clear();
            Game.EnterGame(1);
            Windows.Of<uiDoorman>().Greet();
        }),
        ("free", static () =>
        {
            Data.Hero = new(); // the other one has seen all of the town
            Hero.Create(null);
            Hero._uMaxMapLevel.data = 19;
            Game.EnterGame(19);
            Game.GetGameMap()!.OnBeaten(Hero, Game.GetGameMap()!.Gatekeeper!);
            Windows.Of<uiDoorman>().Greet();
        }),
    ];

    /// <summary>The hero stands before him.</summary>
    public void Greet()
    {
        if (_map != Game.GetGameMap() || RankLines.IsHero(_lender)) // the hero may have changed since
        {
            var lender = LenderOf(Game.GetGameMap()!);
            Wear(lender, RankLines.HeroOf(lender));
        }
        _hint.Text = $"{NewInTown() ?? Data.GetTipData()}\n{Warning(Game.GetGameMap()!.Layer + 1)}".Trim();
        Windows.Show(this);
    }

    /// <summary>He dresses while the hero is still on his way, and no frame waits for him.</summary>
    public void Dress()
    {
        if (Game.GetGameMap() is not { } map || LenderOf(map) is var lender && RankLines.IsHero(lender))
            return; // the hero has just gone home, or is the one whose clothes he will wear
        Game.Scene.Beside(new Lazy<IPlayer?>(() =>
        {
            var hero = RankLines.HeroOf(lender);
            if (hero is not null)
                _ = Game.Library.Models[hero.GetViewModel()];
            return hero;
        }), hero =>
        {
            if (map == Game.GetGameMap())
                Wear(lender, hero);
        });
    }

    /// <summary>He tries on what the hero wears.</summary>
    public void Rehearse()
    {
        Wear(RankLines.Own(Hero), PvpPlayer.Read(Hero.PackToJsonData(true)));
    }

    public override void Refresh()
    {
        if (Game.GetGameMap() is not { } map)
            return;
        _figure["name"].Say("@doorman");
        _figure["rank"].Active = Hero.IsArenaOpen && !RankLines.IsHero(_lender); // before that it looks like a layer's number
        _wears.Text = RankLines.IsHero(_lender) ? Game.Texts["@doormanLikeYou"] : Game.Texts.Format("@doormanWears", _lender._name);
        _line.Text = Data.GetGameText(Greeting + map.Layer, Data.GetGameText(SmallTalk + map.Layer % SmallTalks, Records.Text(Greeting)));
        _price["txt"].Text = map.IsNextFree ? "0" : "1";
        _bonus.Text = uiLevelComplete.TextOf(Hero.RunBonus);
        _film.Active = _bonus.Text.Length > 0 && !Hero.IsBuyADVIP();
    }

    /// <summary>What has opened there and he hasn't seen yet. Null if there is nothing, or he would have to get through this layer again.</summary>
    static string? NewInTown()
    {
        uint deepest = Hero.GetMaxMapLev();
        var rooms = deepest > Game.GetGameMap()!.Layer ? _rooms.Where(room => Door.LayerOf(room.Room) + Lately >= deepest && News.IsFresh(room.Room)) : [];
        string names = string.Join(" · ", rooms.Select(static room => Game.Texts[room.Name]));
        return names.Length > 0 ? Game.Texts.Format("@opensInTown", names) : null;
    }

    /// <summary>Who waits on the next layer, if he has a name or is no warm-up.</summary>
    static string? Warning(uint layer)
    {
        uint[] hosts = [.. new MapLevelConfig(layer).Hosts.Where(static id => Data.GetMonsterData(id) is not null)]; // below the last layer there is nobody
        if (hosts.Length == 0)
            return null;
        var (cost, verdict, _) = hosts.Select(static id => FoeCard.Judge(MonsterGroup.Around(id))).MaxBy(static judged => judged.Cost);
        if (cost >= 1 && hosts.All(static id => Odds.Cost(Hero, MonsterGroup.Around(id), rested: true) < 1))
            verdict = "@foeHard"; // he is only hurt or out of mana
        return hosts is [var one] ? Game.Texts.Format("@keepsNextDoor", Data.GetMonsterData(one)!.getName(), Game.Texts[verdict])
            : cost < FoeCard.WarmUp ? null : Game.Texts.Format("@strongNextDoor", Game.Texts[verdict]);
    }

    /// <summary>Who lends him something on a layer.</summary>
    static PlayerInfo LenderOf(GameMap map)
    {
        var lenders = Data.GetLenders();
        return lenders.Length > 0 ? lenders[map.Layer % lenders.Length] : RankLines.Own(Hero); // else he has borrowed from the hero himself
    }

    void Wear(PlayerInfo lender, IPlayer? hero)
    {
        (_map, _lender) = (Game.GetGameMap(), lender);
        RankLines.Stand(_figure, lender, hero, (int)lender._keyvalue, "");
    }

    void OnClickFilm() => Windows.Of<uiVideo>().Watch(Hero.TakeRunBonus);

    void OnClickEnter()
    {
        bool last = Game.GetGameMap()!.Layer == (uint)Data.GetGameConfig()._maxMapLevel;
        Close();
        Hero.LeaveWithBonus();
        if (last)
            Windows.Of<uiStory>().TellEnd(then: static () => Game.EnterNextLevel());
        else
            Game.EnterNextLevel();
    }
}
