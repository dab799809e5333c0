using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The way down: from which layer to begin, who lives there, and a chest for every ten layers.</summary>
[Window(eUIGameWndType.eDialogSelectLevelType)]
public sealed class uiSelectLevel : uiGameWnd
{
    const int Stops = 5, Apart = 134, Stones = 4, Prizes = 4;
    const uint LastShortPage = 45, LongPage = 50;

    /// <summary>The first pages; all others have five stops of ten layers.</summary>
    static readonly (uint From, uint To)[][] _short = [[(1, 1), (2, 5), (6, 15)], [(16, 25), (26, 35), (36, 45)]];

    static readonly uint[] _titles = [1061001, 1061002, 1061003, 1061004, 1061005, 1061006, 1061007, 1061010, 1061011, 1061012, 1061013, 1061014, 1061015];

    readonly Widget _way = null!, _region = null!, _chest = null!, _receive = null!, _energy = null!, _previous = null!, _next = null!;
    readonly Slot[] _prizes = null!;
    readonly Toggle _sweep = null!;

    int _page = -1;

    static uint Deepest => Hero.GetMaxMapLev();

    static uint Last => (uint)Data.GetGameConfig()._maxMapLevel;

    static int LastPage => (int)((Last - LastShortPage - 1) / LongPage) + _short.Length;

    /// <summary>Leads him down, unless he has no name yet, or no room for what he will find.</summary>
    public static void Descend(uint layer)
    {
        if (!Hero.HasName)
        {
            Windows.Show<uiRename>();
            return;
        }
        if (Hero.Sweep.IsOut)
        {
            Windows.Show<uiSweep>(); // one thing after the other
            return;
        }
        Hero.CleanupToStorepackage();
        if (Hero.GetItemPackage().GetEmptySlotAmount() == 0)
            Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsStorePackageFull, static () => Windows.Show<uiStorePackage>());
        else
            Game.EnterGame(Math.Clamp(layer, 1, Math.Max(1, Deepest)));
    }

    public override void Refresh()
    {
        if (_page < 0)
            _page = Math.Min(LastPage, Deepest <= 15 ? 0 : Deepest <= LastShortPage ? 1 : (int)((Deepest - LastShortPage - 1) / LongPage) + _short.Length);
        (_previous.Active, _next.Active) = (_page > 0, _page < LastPage);
        _region.TextId = _titles[Math.Min(_page, _titles.Length - 1)].ToString();
        _sweep.Active = Hero.Sweep.IsOpen;
        _sweep.On = Data._useRaidTicket;
        _energy.Text = $"{Hero.GetEnergy()}/{Hero.GetEnergyMax()}";
        _way.Clear();
        var stops = Ranges(_page);
        for (int i = 0; i < stops.Length; i++)
            AddStop(i, stops[i], (Stops - 1) * Apart / 2f - (i + (Stops - stops.Length) / 2f) * Apart - 32);
        ShowChest();
    }

    public override void Show()
    {
        base.Show();
        if (!Game.FrameRate.IsLow || Game.Settings.Quality == Quality.Fastest)
            return;
        Game.FrameRate.Forget();
        Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsChangeLowGraphic, static () => Game.Settings.Quality = Quality.Fastest);
    }

    public override void Hide()
    {
        base.Hide();
        _page = -1; // next time he may have come deeper
    }

    protected override void OnLaidOut() => _sweep.Changed = static on => Data._useRaidTicket = on;

    static (uint From, uint To)[] Ranges(int page)
    {
        if (page < _short.Length)
            return _short[page];
        uint first = LastShortPage + 1 + (uint)(page - _short.Length) * LongPage;
        return [.. Enumerable.Range(0, Stops).Select(i => (first + (uint)i * 10, first + (uint)i * 10 + 9))];
    }

    void AddStop(int number, (uint From, uint To) layers, float y)
    {
        uint real = Math.Clamp(Math.Min(layers.To, Deepest), 1, Last);
        bool open = real >= layers.From, passed = layers.To < Deepest, here = open && !passed;
        int side = number % 2 == 0 ? -1 : 1;
        for (int step = 0; number > 0 && step < Stones; step++)
        {
            var stone = _way.Add("stone", "s=" + (open ? "pill-gold" : "pill-dark"));
            stone.Position = new(side * (step - 1.5f) * 34, y + 92 - step * 15, 0);
            stone.Scale = new(.8f + step * .06f);
        }
        var stop = (Button)_way.Add("stop", "s=" + (here ? "green" : open ? "slate" : "carddim"));
        stop.Position = new(side * 134, y, 0);
        stop["where/txt"].Text = here || layers.From == layers.To ? Game.Texts.Format("1110", real) : Game.Texts.Format("920116", $"{layers.From}–{layers.To}");
        (stop["pass"].Active, stop["lock"].Active, stop["price"].Active, stop["here"].Active) = (passed, !open, open, here);
        stop["price/txt"].Text = "1";
        stop.Enabled = open;
        ShowVeins(stop["where/veins"], layers);
        if (here)
            stop["where"].Position += new Vector3(48, 0, 0);
        stop.Clicked = () =>
        {
            if (_sweep is { Active: true, On: true })
            {
                Windows.Of<uiSweep>().Ask(real);
                return;
            }
            Close();
            Descend(real);
        };
        uint tenant = Math.Min(Last, layers.To) * 100 + 10 + (uint)number % 4 * 10;
        var face = _way.Add("tenant", "icon=" + (Data.GetMonsterData(tenant)?._prefab ?? "skull"));
        face.Position = new(-side * 196, y + 6, 0);
        face["gear"].Text = NewGear(layers);
        if (!open)
            face["icon"].Tint = Colour.Of(0x0A1420); // he will see
    }

    /// <summary>What the veins yield that lie on layers which he has passed, and which of them he has won.</summary>
    static void ShowVeins(Widget row, (uint From, uint To) layers)
    {
        row.Active = false;
        for (uint layer = layers.From; layer <= layers.To && layer <= Deepest; layer++)
            if (Hero.GetMine((uint)new MapLevelConfig(layer).Mine) is { } mine)
            {
                var vein = row.Add("vein", "icon=" + Data.GetItemData(mine.Metal)?._icon);
                (row.Active, vein["won"].Active) = (true, mine.HasLevelResources(layer));
            }
    }

    /// <summary>Better gear lies from some layers on. He is told of those that he has reached, and of the next one.</summary>
    static string NewGear((uint From, uint To) layers)
    {
        var config = Data.GetGameConfig();
        int tier = Array.FindIndex(config._arrEquipLayer, layer => layer >= layers.From && layer <= layers.To);
        return tier < 0 || tier > 0 && Deepest < config._arrEquipLayer[tier - 1] ? "" : Records.Text(config._arrEquipLayerTxt[tier]);
    }

    void ShowChest()
    {
        bool open = Hero.IsLayerChestOpen;
        _chest.Text = open ? Game.Texts.Format("1061009", Hero.LayerChestAt) : Game.Texts.Format("1061008", Hero.LayerChestAt + 1);
        _receive.Active = open;
        var table = Data.GetDropTableData(Hero.LayerChest);
        for (int i = 0; i < Prizes; i++)
        {
            uint id = Data.FirstOfDrop(table?._arrDropMixID[i] ?? 0);
            _prizes[i].Active = id != 0;
            if (id != 0)
                _prizes[i].Show(id, table!._arrDropCnt[i]);
        }
    }

    void OnClickPrePage() => _page--;

    void OnClickNextPage() => _page++;

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("1150", "80000");

    void OnClickGetGiftBox()
    {
        if (Hero.TakeLayerChest())
            Windows.Of<uiGetTips>().ShowItems(Hero._dropItems);
        else
            Windows.HintText("1064", bad: true);
    }
}
