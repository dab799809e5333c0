namespace Gloamhold;

/// <summary>The window of the town. It is open from the start of the game; the title covers the town until everything is loaded and the player starts.</summary>
[Window(eUIGameWndType.eUIHomeType)]
public sealed partial class uiHome : uiGameWnd
{
    const int MaxTodayButtons = 3;
    const uint ReadyText = 40090046;
    const uint FullTownLayer = 10; // the layer that opens the island of the games and the rest of the town
    const float DockButtonWidth = 108, DockWidth = 692;
    const float RefreshInterval = 2; // seconds

    /// <summary>The windows that get a button in the town while <see cref="News"/> finds something there, the most urgent first. <see cref="uiRoadOfHero"/> has one as long as it is open.</summary>
    static readonly (string Icon, string Name, Type Window)[] _urgent =
    [
        ("rollcall", "@rollCall", typeof(uiLoginReward)),
        ("road", "920014", typeof(uiRoadOfHero)),
        ("mounthiccup", "@boss", typeof(uiMonsterAttack)),
        ("grandmotherweather", "@sealedToday", typeof(uiSealedLand)),
        ("wheel", "1281000", typeof(uiSlot)),
        ("mail", "@mail", typeof(uiMail)),
        ("feasts", "@events", typeof(uiEvent)),
    ];

    readonly Widget _hud = null!, _language = null!;
    readonly Widget _town = null!, _square = null!, _shopSign = null!, _storageSign = null!, _denSign = null!, _mineSign = null!, _says = null!;
    readonly Widget _head = null!, _txtLevel = null!, _txtEnergy = null!, _txtMoney = null!, _txtGem = null!, _metals = null!, _dock = null!, _more = null!, _down = null!, _layer = null!;
    readonly ProgressBar _exp = null!, _nextBar = null!;
    readonly Widget[] _events = null!, _txtMetal = null!;
    readonly Button _next = null!, _box = null!;
    readonly Button[] _today = null!;
    readonly Countdown _sweepLeft = null!, _petComes = null!;

    float _untilRefresh;
    Player? _lastHero;
    int _lastWaitingItems;

    /// <summary>The button of today's free pet or offer.</summary>
    public Widget GiftBox => _box;

    /// <summary>The windows for which the town itself shows a dot or a button. <see cref="uiWhereTo"/> needs no dot for them.</summary>
    public static IEnumerable<Type> AnnouncedWindows => Urgent.Select(static thing => thing.Window).Append(typeof(uiVipStore));

    public override bool IsDialog => false;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("sweep", () =>
        {
            Hero.SetMaxMapLev(GameSwitch._raidLayer);
            Hero.AddEnergy(3);
            Hero.Sweep.Begin(Hero.GetMaxMapLev(), 3);
            Windows.Show(this);
        }),
        ("present", () =>
        {
            Hero._listPet.Clear();
            Hero._uMaxMapLevel.data = 1;
            Windows.Show(this);
        }),
        ("road", () =>
        {
            GameSwitch._bSwitchRoadOfHero = true;
            Hero._createTime.data = Game.GetServerTime() - 2 * Calendar.Day;
            Windows.Show(this);
        }),
        ("full", () =>
        {
            Hero.AddMoney(900_000_000);
            Hero.AddIron(900_000_000);
            Hero.AddDoubleExpTime(900);
            Windows.Show(this);
        }),
        ("gossip", () =>
        {
            Windows.Show(this);
            _town.Get<Gossip>()!.Say();
        }),
        ("offer", () =>
        {
            Hero._uMaxMapLevel.data = 30;
            Windows.Show(this);
        }),
    ];

    protected override void OnLaidOut()
    {
        _uiLoadingTips.TextId = DataManager.GetRandomTip(Game.Settings.IsFirstStart).ToString();
        _uiLoadingMaskWnd.Active = !_hasEntered;
        _sweepLeft.Ended = static () =>
        {
            Hero.Sweep.CollectDoneRounds();
            Windows.Changed();
        };
        _petComes.Ended = Windows.Changed;
        _town.Add(new Gossip(_says, // the houses, each with the id of the first text that its keeper says
            (_square["Storage"], 2001010), (_square["Shop"], 2001020), (_square["Smithy"], 2001030), (_square["Mine"], 2001040), (_square["Maybe"], 2001050), (_arena, 2001060)));
        ShowLoaded();
    }

    public override void Show()
    {
        base.Show();
        _town.Alpha = 1;
        Game.GetPlayer()?.Sweep.CollectDoneRounds();
        RequestGuests();
    }

    /// <summary>Leads from the games back to the town square. There it asks whether to quit.</summary>
    public override void GoBack()
    {
        if (_atGames)
            OnClickOnward();
        else
            Game.AskQuit();
    }

    public override void Refresh()
    {
        (_town.Active, _language.Active) = (_hasEntered, !_hasEntered); // the title has a button for the language; in the town it is in the settings
        if (!_hasEntered)
        {
            ShowHeroName();
            return;
        }
        _layer.Text = Phrases.Layer(DeepestLayer);
        Game.Title?.Town.Refresh();
        ShowHero();
        _events.Fill(_atGames || IsNew ? [] : RunBonuses.ToArray(), static (line, bonus) => // none at the games, where they would hide the mountain
        {
            line["txt"].Text = bonus.Text;
            line.Clicked = bonus.Event is { } dungeonEvent && Door.IsOpenTo(typeof(uiEvent)) ? () => Windows.Of<uiEvent>().ShowPage(dungeonEvent) : null;
        });
        ShowDock();
        ShowToday();
        ShowNext();
        (_square.Active, _games.Active) = (!_atGames, _atGames);
        _shopSign.Active = _storageSign.Active = !IsNew;
        (_denSign.Active, _mineSign.Active) = (Hero.GetMaxMapLev() >= FullTownLayer || Hero._listPet.Count > 0 || Hero.HasDenGift, Hero.GetMineFieldTotal() > 0); // a newcomer sees fewer signs
        _toGames.Active = Hero.GetMaxMapLev() >= FullTownLayer;
        TellOfWaitingItems();
        (_arena["new"].Active, _arena["shut"].Active) = (Hero.HasArenaReward, !Hero.IsArenaOpen);
        _arena["shut/txt"].Text = Phrases.Level((uint)Data.GetGameConfig()._uArenaOpenLevel);
        ShowGuests();
    }

    /// <summary>Refreshes the window now and then, because events begin and things become free while the player does nothing.</summary>
    protected override void OnFrame()
    {
        if (!_hasEntered || Windows.HasDialog() || (_untilRefresh -= Scene.Clock.RealDelta) > 0)
            return;
        _untilRefresh = RefreshInterval;
        Windows.Changed();
    }

    /// <summary>True if the hero has never been in the dungeon. The town then shows him only the way there.</summary>
    static bool IsNew => Hero.GetMaxMapLev() == 0;

    static IEnumerable<(string Icon, string Name, Type Window)> Urgent => IsNew ? []
        : _urgent.Where(static thing => News.HasReachableNews(thing.Window) || thing.Window == typeof(uiRoadOfHero) && Hero.RoadDay is not null)
            .OrderBy(static thing => !News.HasReachableNews(thing.Window)).Take(MaxTodayButtons);

    /// <summary>The bonuses for the next run: double experience, and the events in the dungeon.</summary>
    static IEnumerable<(string Text, CEventData? Event)> RunBonuses
    {
        get
        {
            if (Hero.IsDoubleExpTime())
                yield return (Game.Texts.Format("@learnsTwice", uiManager.GetFromTime((uint)Math.Ceiling(Hero._uDoubleEXPTime.data))), null);
            foreach (var dungeonEvent in Data.GetCurEvents().Where(static data => data._eEventType is eEventType.eEventAllDayMulti or eEventType.eEventDropItem)
                .OrderBy(static data => data._uEndTime))
                yield return (dungeonEvent.GetTitleStr(), dungeonEvent);
        }
    }

    static uint DeepestLayer => Math.Max(1, Hero.GetMaxMapLev());

    /// <summary>Shows the hero's portrait, level and resources. Metals are hidden while he has none.</summary>
    void ShowHero()
    {
        _head.ShowRoundFace(Hero);
        _txtLevel.Text = Hero.GetLevel().ToString();
        _exp.Fill = Hero.GetExpRate();
        _txtEnergy.Text = $"{Hero.GetEnergy()}/{Hero.GetEnergyMax()}";
        _txtGem.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        _metals.Active = Hero.Mines[1..].Any(static mine => mine.GetValue() > 0);
        foreach (var (line, mine) in _txtMetal.Prepend(_txtMoney).Zip(Hero.Mines))
        {
            line.Text = GameApplication.GetKMBTxt(mine.GetValue());
            line.RedIf(mine.StoreRoom == 0); // the store is full: whatever the hero finds now is lost
        }
    }

    /// <summary>Tells the player when something new waits for room in the storage, because such things can't be seen anywhere.</summary>
    void TellOfWaitingItems()
    {
        int waitingItems = Hero.SlotsMissing;
        if (Hero == _lastHero && waitingItems > _lastWaitingItems && !Game.IsAtTitle && Hero.GetItemPackage().GetEmptySlotIdx() < 0)
            Windows.HintText(Game.Texts.Format("@mustWait", waitingItems), bad: true);
        (_lastHero, _lastWaitingItems) = (Hero, waitingItems);
    }

    /// <summary>Makes the button to the dungeon as wide as the buttons beside it allow.</summary>
    void ShowDock()
    {
        _more.Active = Hero.GetMaxMapLev() >= FullTownLayer;
        _down.Width = DockWidth - DockButtonWidth * _dock.Children.Count(static place => place.Active);
    }

    void ShowToday()
    {
        var urgent = Urgent.ToArray();
        _today.Fill(urgent, static (place, thing) =>
        {
            (place["icon"].Icon, place.Clicked) = (thing.Icon, () => Windows.Show(thing.Window));
            var left = place.Get<Countdown>("left");
            left.Active = thing.Window == typeof(uiRoadOfHero);
            if (left.Active)
                left.Remaining = Hero.RoadEnd - Game.GetServerTime();
            place["txt"].Text = left.Active ? "" : Game.Texts[thing.Name];
            place.Skin = News.HasReachableNews(thing.Window) ? "sq-gold" : "sq-slate";
        });
        ShowGiftBox(urgent.Length < MaxTodayButtons && !IsNew);
    }

    /// <summary>Shows the button of today's free pet or offer. It is golden only if the hero can take the pet now.</summary>
    void ShowGiftBox(bool hasRoom)
    {
        var (pet, offer) = (Hero.TownPetGift, Hero.TownOffer);
        uint wait = Hero.PetRewardWait;
        bool ready = pet is not null && wait == 0;
        _box.Active = hasRoom && (pet is not null || offer is not null);
        (_box.Skin, _box["icon"].Icon) = (ready ? "sq-gold" : "sq-slate", pet?._strIcon ?? offer?._iconMain);
        _petComes.Active = pet is not null && !ready;
        if (_petComes.Active)
            _petComes.Remaining = wait;
        _box["txt"].Text = _petComes.Active ? "" : ready ? Records.Text(ReadyText) : Game.Texts["@giftBox"];
    }

    /// <summary>Shows the next mission. A sweep takes its place until the player has seen the result.</summary>
    void ShowNext()
    {
        bool sweeps = Hero.Sweep.IsRunningOrOver;
        var mission = sweeps || IsNew ? null : Hero.GetTask().Next; // a new hero first has to enter the dungeon
        bool canClaim = mission is null ? Hero.Sweep.IsOver : Hero.GetTask().CanFinishTask(mission.Data._id);
        _next.Active = sweeps || mission is not null;
        _next.Skin = canClaim ? "cardhot" : "tip";
        (_sweepLeft.Active, _nextBar.Active, _next["slot"].Active) = (Hero.Sweep.IsRunning, mission is not null, mission is not null);
        _next["icon"].Icon = mission is null ? "sweep" : mission.Data._icon;
        _next["what"].TextId = mission is null ? "@sweep" : "@next";
        if (mission is null)
        {
            _next["txt"].Text = Hero.Sweep.IsOver ? Game.Texts["1542"] : Game.Texts.Format("1209", Math.Min(Hero.Sweep.DoneRounds + 1, Hero.Sweep.Rounds), Hero.Sweep.Rounds);
            if (Hero.Sweep.IsRunning)
                _sweepLeft.Remaining = Hero.Sweep.SecondsToNextRound;
            return;
        }
        _next["txt"].Text = mission.Data.getShortDesc();
        _nextBar.Text = canClaim ? Game.Texts["@claimTask"] : $"{GameApplication.GetKMBTxt(mission.ShownProgress)}/{GameApplication.GetKMBTxt(mission.Target)}";
        _nextBar.Fill = canClaim ? 1 : (float)mission.ShownProgress / mission.Target;
        var (prize, count) = mission.Data.Items.Select(static item => (item.Id, (long)item.Count)).FirstOrDefault((Resource.Gold, mission.Data._uMoney.data));
        ((Slot)_next["slot"]).Show(prize, count);
    }

    void OnClickOpenGiftBox()
    {
        if (Hero.TownPetGift is not null)
            Windows.Of<uiOffsale>().ShowPetReward();
        else if (Hero.TownOffer is { } offer)
            Windows.Of<uiOffsale>().ShowGiftBox(offer._id);
    }

    void OnClickNext()
    {
        if (Hero.Sweep.IsRunningOrOver)
            Windows.Show<uiSweep>();
        else
            Windows.Of<uiMission>().ShowPage(daily: false);
    }

    void OnClickDescend() => uiSelectLevel.Descend(DeepestLayer);
}
