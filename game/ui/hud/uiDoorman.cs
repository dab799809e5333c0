namespace Gloamhold;

/// <summary>The doorman at the way down. He gives a hint, and wears the gear of one of the best heroes in the arena.</summary>
public sealed class uiDoorman : uiGameWnd
{
    const uint FirstLayerText = 3001000; // the id of a text; with a layer's number added, the text for that layer
    const uint FirstSmallTalkText = 3002000, SmallTalkCount = 24; // the texts for all other layers, in turn

    const uint NewForLayers = 2;

    /// <summary>The windows that open in the town at some depth. The doorman tells of them, because the hero leaves nothing behind if he goes home from here.</summary>
    static readonly (Type Room, string Name)[] _townWindows =
    [
        (typeof(uiBlacksmith), "@smithy"), (typeof(uiEquipmentEmbed), "1152"), (typeof(uiEquipmentRecast), "920058"), (typeof(uiExplore), "991025"), (typeof(uiPveCenter), "@trials"),
        (typeof(uiEquipmentDemon), "@enchant"), (typeof(uiTrainPve), "40090055"), (typeof(uiSlot), "1281000"), (typeof(uiTopBattle), "@summit"), (typeof(uiMineWar), "1570"),
        (typeof(uiArtifact), "40090108"), (typeof(uiEquipmentAlchemy), "@alchemyRoom"), (typeof(uiWorldMineWar), "1779"),
    ];

    readonly Widget _figure = null!, _wears = null!, _line = null!, _hint = null!, _price = null!, _film = null!, _bonus = null!;

    GameMap? _dressedFor;
    PlayerInfo _lender = null!;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () =>
        {
            Data._arrPvpRank.Clear();
            Data._arrPvpRank.AddRange([new() { _idPlayer = 1000, _keyvalue = 1, _name = "Ambrose Marmalade", _playerdata = Hero.PackToJsonData(bSynch: true) }]);
            Game.EnterGame(2);
            Game._mulCoinAdCfg.Initialize("5;1;1000;0;1000;1"); // a film doubles the gold, for a hero of any level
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
            Data.Hero = new(); // the sample hero has already seen all windows of the town
            Hero.Create(null);
            Hero._uMaxMapLevel.data = 19;
            Game.EnterGame(19);
            Game.GetGameMap()!.OnBeaten(Hero, Game.GetGameMap()!.Gatekeeper!);
            Windows.Of<uiDoorman>().Greet();
        }),
    ];

    /// <summary>Opens the window when the hero has reached the way down.</summary>
    public void Greet()
    {
        if (_dressedFor != Game.GetGameMap() || RankLines.IsHero(_lender)) // the hero's own gear may have changed since
        {
            var lender = LenderOf(Game.GetGameMap()!);
            DressLike(lender, RankLines.HeroOf(lender));
        }
        _hint.Text = $"{NewInTown() ?? Data.GetTipData()}\n{Warning(Game.GetGameMap()!.Layer + 1)}".Trim();
        Windows.Show(this);
    }

    /// <summary>Dresses the doorman while the hero is still on his way, in another thread, so that no frame has to wait.</summary>
    public void Dress()
    {
        if (Game.GetGameMap() is not { } map || LenderOf(map) is var lender && RankLines.IsHero(lender))
            return; // the hero has just gone home, or lends his own gear, which may still change
        Game.Scene.RunInBackground(new Lazy<IPlayer?>(() =>
        {
            var hero = RankLines.HeroOf(lender);
            if (hero is not null)
                _ = Game.Library.Models[hero.GetViewModel()];
            return hero;
        }), hero =>
        {
            if (map == Game.GetGameMap())
                DressLike(lender, hero);
        });
    }

    /// <summary>Dresses the doorman like the hero. Called behind the title, because the first time takes longest.</summary>
    public void Rehearse()
    {
        DressLike(RankLines.MakeHeroEntry(Hero), PvpPlayer.Read(Hero.PackToJsonData(bSynch: true)));
    }

    public override void Refresh()
    {
        if (Game.GetGameMap() is not { } map)
            return;
        _figure["name"].Say("@doorman");
        _figure["rank"].Active = Hero.IsArenaOpen && !RankLines.IsHero(_lender); // before the arena opens, the rank would look like a layer's number
        _wears.Text = RankLines.IsHero(_lender) ? Game.Texts["@doormanLikeYou"] : Game.Texts.Format("@doormanWears", _lender._name);
        _line.Text = Data.GetGameText(FirstLayerText + map.Layer, Data.GetGameText(FirstSmallTalkText + map.Layer % SmallTalkCount, Records.Text(FirstLayerText)));
        _price["txt"].Text = map.IsWayDownFree ? "0" : "1";
        _bonus.Text = uiLevelComplete.BonusText(Hero.RunBonus);
        _film.Active = _bonus.Text.Length > 0 && !Hero.IsBuyADVIP();
    }

    /// <summary>Returns a text about new windows in the town; null if there are none, or if the hero would have to get through this layer again.</summary>
    static string? NewInTown()
    {
        uint deepest = Hero.GetMaxMapLev();
        var rooms = deepest > Game.GetGameMap()!.Layer ? _townWindows.Where(room => Door.LayerOf(room.Room) + NewForLayers >= deepest && News.IsNewlyOpened(room.Room)) : [];
        string names = string.Join(" · ", rooms.Select(static room => Game.Texts[room.Name]));
        return names.Length > 0 ? Game.Texts.Format("@opensInTown", names) : null;
    }

    /// <summary>Returns a text about the strongest foe on the next layer; null if there is none, or if several are all easy.</summary>
    static string? Warning(uint layer)
    {
        uint[] monsterIds = [.. new MapLevelConfig(layer).MonstersToShow.Where(static id => Data.GetMonsterData(id) is not null)]; // below the last layer there is nobody
        if (monsterIds.Length == 0)
            return null;
        var (cost, verdict, _) = monsterIds.Select(static id => FoeCard.Judge(MonsterGroup.FromRow(id))).MaxBy(static judged => judged.Cost);
        if (cost >= 1 && monsterIds.All(static id => Odds.EstimateCost(Hero, MonsterGroup.FromRow(id), rested: true) < 1))
            verdict = "@foeHard"; // the hero could win if he were rested
        return monsterIds is [var one] ? Game.Texts.Format("@keepsNextDoor", Data.GetMonsterData(one)!.getName(), Game.Texts[verdict])
            : cost < FoeCard.EasyFightCost ? null : Game.Texts.Format("@strongNextDoor", Game.Texts[verdict]);
    }

    /// <summary>Returns the hero whose gear the doorman wears on a layer.</summary>
    static PlayerInfo LenderOf(GameMap map)
    {
        var lenders = Data.GetArenaLeaders();
        return lenders.Length > 0 ? lenders[map.Layer % lenders.Length] : RankLines.MakeHeroEntry(Hero); // without rivals it is the player's own hero
    }

    void DressLike(PlayerInfo lender, IPlayer? hero)
    {
        (_dressedFor, _lender) = (Game.GetGameMap(), lender);
        RankLines.ShowOnStand(_figure, lender, hero, place: (int)lender._keyvalue, value: "");
        Windows.Changed(); // the window may be open already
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
