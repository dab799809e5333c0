using System.Numerics;

namespace Gloamhold;

/// <summary>Lets the player choose the layer on which to begin. Shows who lives there, and a chest for every ten layers.</summary>
[Window(eUIGameWndType.eDialogSelectLevelType)]
public sealed class uiSelectLevel : uiGameWnd
{
    const float HazeShare = .4f; // how much of the region's haze colours the page; more would make the road hard to read
    const int Stops = 5, StopDistance = 134, Stones = 4, Prizes = 4;
    const uint LastLayerOfFirstPages = 45, LayersPerPage = 50;

    /// <summary>The stops of the first pages. All others have five stops of ten layers.</summary>
    static readonly (uint From, uint To)[][] _firstPages = [[(1, 1), (2, 5), (6, 15)], [(16, 25), (26, 35), (36, 45)]];

    static readonly uint[] _titles = [1061001, 1061002, 1061003, 1061004, 1061005, 1061006, 1061007, 1061010, 1061011, 1061012, 1061013, 1061014, 1061015];

    readonly Widget _way = null!, _region = null!, _chest = null!, _gifts = null!, _receive = null!, _energy = null!, _previous = null!, _next = null!, _shut = null!, _air = null!, _depth = null!, _lord = null!;
    readonly Slot[] _prizes = null!;
    readonly Toggle _sweep = null!;

    int _page;
    uint? _pageChosenAt; // the deepest layer when the page was chosen
    (int Page, uint Deepest, Language Language) _shownWay; // what the stops on the screen were made for

    public override IEnumerable<(string Name, Action Show)> Samples => [.. base.Samples, ("first", () => ShowFor(1)), ("last", () => ShowFor(Last))];

    static uint Deepest => Hero.GetMaxMapLev();

    static uint Last => (uint)Data.GetGameConfig()._maxMapLevel;

    static int LastPage => (int)((Last - LastLayerOfFirstPages) / LayersPerPage) + _firstPages.Length - 1;

    /// <summary>True if choosing a layer starts an automatic sweep there, not a run.</summary>
    static bool Sweeps => Data._useRaidTicket && Hero.Sweep.IsOpen;

    /// <summary>Begins a run on a layer, unless the hero has no name yet, no energy, or no room for what he will find.</summary>
    public static void Descend(uint layer)
    {
        if (!Hero.HasName)
            Windows.Show<uiRename>();
        else if (Hero.Sweep.IsRunningOrOver)
            Windows.Show<uiSweep>(); // one sweep or run at a time
        else if (IsReady())
            Game.EnterGame(Math.Clamp(layer, 1, Math.Max(1, Deepest)));
    }

    /// <summary>Opens the window. A new hero has nothing to choose and goes down at once. During a sweep, its window opens above this one.</summary>
    public override void Show()
    {
        if (Deepest == 0)
        {
            Descend(1);
            return;
        }
        base.Show();
        if (Hero.Sweep.IsRunningOrOver)
            Windows.Show<uiSweep>();
    }

    /// <summary>Turns to the page from which the hero gets to the layer that the link names.</summary>
    public override void OnHrefAnalysis(string[] param)
    {
        if (param is not [_, "Layer", var number, ..] || !uint.TryParse(number, out uint layer))
            return;
        TurnToDeepest();
        while (_page > 0 && Math.Min(Ranges(_page)[0].To, Deepest) > layer) // each stop leads to its last layer
            _page--;
    }

    public override void Refresh()
    {
        if (_pageChosenAt != Deepest)
            TurnToDeepest();
        (_previous.Active, _next.Active) = (_page > 0, _page < LastPage);
        _region.TextId = _titles[Math.Min(_page, _titles.Length - 1)].ToString();
        _sweep.On = Sweeps;
        _shut.Active = _sweep["icon"].Grey = !Hero.Sweep.IsOpen;
        _shut["txt"].Text = GameSwitch._raidLayer.ToString();
        _energy.Text = $"{Hero.GetEnergy()}/{Hero.GetEnergyMax()}";
        var stops = Ranges(_page);
        if (!Node.Active || _way.Children.Count == 0 || _shownWay != (_page, Deepest, Game.Texts.Language)) // otherwise they stay: the player may have selected one, or be pressing it
        {
            _shownWay = (_page, Deepest, Game.Texts.Language);
            _way.Clear();
            for (int i = 0; i < stops.Length; i++)
                AddStop(i, stops[i], (Stops - 1) * StopDistance / 2f - (i + (Stops - stops.Length) / 2f) * StopDistance - 32);
        }
        ShowRegion(new((stops[0].From + stops[^1].To) / 2));
        ShowChest();
    }

    protected override void OnLaidOut() => _sweep.Clicked = static () =>
    {
        if (!Hero.Sweep.IsOpen)
        {
            Windows.HintText(Game.Texts.Format("1548", GameSwitch._raidLayer), bad: true);
            return;
        }
        Data._useRaidTicket = !Data._useRaidTicket;
        Data.SaveCacheData();
        if (Sweeps)
            Windows.HintText("@sweepWhere");
    };

    /// <summary>Returns whether the hero has energy and room in his bag. If not, leads him to more energy or to his storage.</summary>
    static bool IsReady()
    {
        if (Game.LacksEnergy())
            return false;
        Hero.CleanupToStorepackage();
        if (Hero.GetItemPackage().GetEmptySlotAmount() > 0)
            return true;
        Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsStorePackageFull, static () => Windows.Show<uiStorePackage>());
        return false;
    }

    static int PageOf(uint layer) => Math.Min(LastPage, (int)((layer - LastLayerOfFirstPages - 1) / LayersPerPage) + _firstPages.Length);

    static (uint From, uint To)[] Ranges(int page)
    {
        if (page < _firstPages.Length)
            return _firstPages[page];
        uint first = LastLayerOfFirstPages + 1 + (uint)(page - _firstPages.Length) * LayersPerPage;
        return [.. Enumerable.Range(1, Stops).Select(i => (first + (uint)(i - 1) * 10, page == LastPage && i == Stops ? Last : first + (uint)i * 10 - 1))]; // the last stop includes the layers that are left over
    }

    /// <summary>Colours the page like its region, with the region's boss behind the road.</summary>
    void ShowRegion(MapLevelConfig land)
    {
        var air = Game.Library.Biomes[land.Biome];
        (_air.Tint, _depth.Tint, _lord.Tint) = (Colour.Lerp(air.Fog, air.Haze, HazeShare), air.Fog, air.Fog);
        uint deepest = (uint)(land.Region + 1) * MapLevelConfig.LayersPerRegion;
        _lord.Icon = Data.GetMonsterData(MonsterId.OfBoss(deepest))?._prefab;
    }

    void AddStop(int number, (uint From, uint To) layers, float y)
    {
        uint startLayer = Math.Clamp(Math.Min(layers.To, Deepest), 1, Last);
        bool open = startLayer >= layers.From, passed = layers.To < Deepest, isCurrent = open && !passed;
        int side = number % 2 == 0 ? -1 : 1;
        for (int step = 0; number > 0 && step < Stones; step++)
        {
            var stone = _way.Add("stone", "s=" + (open ? "pill-gold" : "pill-dark"));
            stone.Position = new(side * (step - 1.5f) * 34, y + 92 - step * 15, 0);
            stone.Scale = new(.8f + step * .06f);
        }
        var stop = (Button)_way.Add("stop", "s=" + (isCurrent ? "green" : open ? "slate" : "carddim"));
        stop.Position = new(side * 134, y, 0);
        stop["where/txt"].Text = open || layers.From == layers.To ? Phrases.Layer(startLayer) : Game.Texts.Format("920116", $"{layers.From}–{layers.To}");
        (stop["pass"].Active, stop["lock"].Active, stop["price"].Active, stop["here"].Active) = (passed, !open, open, isCurrent);
        stop["price/txt"].Text = "1";
        stop.Enabled = open;
        ShowVeins(stop["where/veins"], from: Math.Max(startLayer, layers.From), to: layers.To == 1 ? 5 : layers.To + 10); // the next stop: layer 5 after the first, then every ten layers
        if (isCurrent)
            stop["where"].Position += new Vector3(48, 0, 0);
        stop.Clicked = () =>
        {
            if (!Sweeps)
                Descend(startLayer);
            else if (Hero.Sweep.IsRunningOrOver || IsReady())
                Windows.Of<uiSweep>().Ask(startLayer);
        };
        var face = _way.Add("tenant", "icon=" + TenantOf(layers, number));
        face.Position = new(-side * 196, y + 6, 0);
        face["gear"].Text = NewGearText(layers);
        if (!open)
            face["icon"].Tint = Colour.Of(0x1A2038); // a dark shape, until the hero has been there
    }

    /// <summary>Returns the icon of a monster beside a stop: one that is new on these layers, or else one that lives there.</summary>
    static string TenantOf((uint From, uint To) layers, int number)
    {
        for (uint layer = layers.From; layer <= layers.To; layer++)
            if (Data.GetNewMonster(layer) is { } tenant)
                return tenant._prefab;
        uint last = Math.Min(Last, layers.To);
        uint[] seats = Data.GetMonsterSeats(last);
        return Data.GetMonsterData(MonsterId.Of(last, seats[number % seats.Length]))!._prefab;
    }

    /// <summary>Shows what the known veins between this stop and the next one yield, and which of them the hero has won.</summary>
    static void ShowVeins(Widget row, uint from, uint to)
    {
        row.Active = false;
        for (uint layer = from; layer < to && layer <= Deepest; layer++)
            if (Hero.GetMine((uint)new MapLevelConfig(layer).Mine) is { } mine)
            {
                var vein = row.Add("vein", "icon=" + Data.GetItemData(mine.Metal)?._icon);
                (row.Active, vein["won"].Active) = (true, mine.HasLevelResources(layer));
            }
    }

    /// <summary>Returns a text if better gear can be found from one of these layers on. Shown where the hero has been, and for the next such layer while its stop is closed.</summary>
    static string NewGearText((uint From, uint To) layers)
    {
        var config = Data.GetGameConfig();
        int tier = Array.FindIndex(config._arrEquipLayer, layer => layer >= layers.From && layer <= layers.To), seen = Deepest < layers.From ? tier - 1 : tier;
        return tier < 0 || seen >= 0 && Deepest < config._arrEquipLayer[seen] ? "" : Records.Text(config._arrEquipLayerTxt[tier]);
    }

    void ShowFor(uint deepest)
    {
        Hero._uMaxMapLevel.data = deepest;
        Hero._uExploreLevelRewardStep.data = deepest / 10;
        Windows.Show(this);
    }

    void ShowChest()
    {
        bool open = Hero.IsLayerChestOpen;
        var table = Data.GetDropTableData(Hero.LayerChestDropTable);
        _chest.Text = open ? Game.Texts.Format("1061009", Hero.LayerChestAt) : table is null ? Game.Texts["@allLayerChests"] : Game.Texts.Format("1061008", Hero.LayerChestUnlocksAt);
        (_receive.Active, _gifts.Active) = (open, table is not null);
        for (int i = 0; i < Prizes; i++)
        {
            uint id = Data.FirstOfDrop(table?._arrDropMixID[i] ?? 0);
            _prizes[i].Active = id != 0;
            if (id != 0)
                _prizes[i].Show(id, table!._arrDropCnt[i]);
        }
    }

    void OnClickPrePage() => TurnPage(-1);

    void OnClickNextPage() => TurnPage(1);

    void TurnToDeepest() => (_pageChosenAt, _page) = (Deepest, Deepest <= 15 ? 0 : Deepest <= LastLayerOfFirstPages ? 1 : PageOf(Deepest)); // the first page ends at layer 15

    void TurnPage(int by)
    {
        _page += by;
        Game.Sound.Interface.Play("uiTab");
    }

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("1150", "80000");

    void OnClickGetGiftBox()
    {
        if (Hero.TakeLayerChest())
            Windows.Of<uiGetTips>().ShowItems(Hero._dropItems);
        else
            Windows.HintText("1064", bad: true);
    }
}
