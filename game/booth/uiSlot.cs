using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>
/// Madam Maybe's booth: her wheel, the summon, and the king's household. What a go brings is the hero's before anything moves,
/// so that a tap can end every show, and nothing is lost with it.
/// </summary>
[Window(eUIGameWndType.eDialogSlotType, Layer = 50)]
public sealed partial class uiSlot : uiGameWnd
{
    const string SkipKey = "SkipSlotAnim";

    /// <summary>What the store may have, and how he is asked whether he wants to go there.</summary>
    static readonly Dictionary<string, (eCommonTipType Question, uint Thing)> _sold = new()
    {
        ["90019"] = (eCommonTipType.eCommonTipsSoulBead, Resource.SoulBeads),
        ["40090114"] = (eCommonTipType.eCommonTipsArtifactGem, Resource.ArtifactGems),
    };

    readonly Widget[] _pages = null!;
    readonly Tab[] _tabs = null!;
    readonly Widget _skipLine = null!, _turnsLeft = null!;
    readonly CheckBox _skip = null!;
    readonly Button _soulShop = null!;

    /// <summary>Ends the show that goes on; null if none does.</summary>
    Action? _finish;

    readonly Permission _permission = new();

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => Try(0)),
        ("turning", () => Try(0, () => Roll(Hero.Spin(3)))),
        ("tickets", () => Try(0, OnClickShowExchange)),
        ("film", () =>
        {
            Hero._adSlotTimes.data = 1;
            Try(0);
        }),
        ("wheelodds", () => Try(0, OnClickShowOdds)),
        ("artifactodds", () => Try(2, OnClickShowOdds)),
        ("summon", () => Try(1)),
        ("summoning", () => Try(1, () => Call(Hero.Summon(10)))),
        ("artifacts", () => Try(2)),
        ("drawn", () => Try(2, () =>
        {
            _breaks[0].On = true;
            Draw(10);
            Finish();
        })),
    ];

    /// <summary>Something waits here that costs nothing.</summary>
    public static bool HasGift(Player hero) => hero.GetTotalFreeSlotTime() > 0 || hero.CanOpenCallBox(hero.NextCallBox) || HasArtifacts(hero) && hero.IsArtifactDrawFree;

    static bool HasArtifacts(Player hero) => GameSwitch._bSwitchArtifactSlot && hero.GetMaxMapLev() >= Data.GetGameConfig()._UnLockArtifact.data;

    public void OnClickShowSlotUI() => ShowPage(0);

    public void OnClickShowCallUI() => ShowPage(1);

    public void OnClickShowArtifactUI() => ShowPage(2);

    public override void OnHrefAnalysis(string[] param)
    {
        if (param is [_, "SubWnd", "0", ..])
            OnClickShowSlotUI();
        else if (param is [_, "SubWnd", "1", ..])
            OnClickShowCallUI();
    }

    public override void Refresh()
    {
        if (_finish is not null)
            return; // first he sees what he has won
        _tabs[1].Active = GameSwitch._bSwitchCallSlot && Hero.GetMaxMapLev() >= Data.GetGameConfig()._UnLockCall.data;
        _tabs[2].Active = HasArtifacts(Hero);
        _tabs[0]["new"].Active = Hero.GetTotalFreeSlotTime() > 0;
        _tabs[1]["new"].Active = Hero.CanOpenCallBox(Hero.NextCallBox);
        _tabs[2]["new"].Active = Hero.IsArtifactDrawFree;
        int page = Page;
        foreach (var (i, view) in _pages.Index())
            view.Active = i == page;
        (_soulShop.Active, _turnsLeft.Active, _skipLine.Active, _skip.On) = (page == 1, page == 0, page < 2, Game.Preferences.Get(SkipKey, 0) == 1);
        if (page == 0)
            ShowWheel();
        else if (page == 1)
            ShowSummons();
        else
            ShowArtifacts();
    }

    /// <summary>The first press ends a show, or closes what lies over the page.</summary>
    public override bool CanOnPressBack()
    {
        bool free = _finish is null && !_dlgExchange.Active;
        Finish();
        OnClickHideExchange();
        return free;
    }

    public override void Hide()
    {
        Finish();
        OnClickHideExchange();
        _results = [];
        base.Hide();
    }

    protected override void OnLaidOut()
    {
        foreach (var tab in _tabs)
            tab.Changed = _ => Finish();
        _skip.Changed = on =>
        {
            Remember(SkipKey, on);
            if (on)
                Finish();
        };
        LayWheel();
        LayCircle();
        LayHousehold();
    }

    int Page => Math.Max(0, Array.FindIndex(_tabs, static tab => tab is { On: true, Active: true }));

    void ShowPage(int page)
    {
        _tabs[page].On = true;
        Windows.Show(this);
    }

    void Try(int page, Action? then = null)
    {
        if (Game.GetServerTime() == 0)
            Game.SetServerTime(1_782_900_000);
        foreach (uint currency in (ReadOnlySpan<uint>)[Resource.SlotTickets, Resource.SoulBeads, Resource.SoulGems, Resource.ArtifactGems])
            Hero.GetReward(currency, 240, "sample", shows: false);
        (Hero._nCallSlotTime.data, Hero._callTimesLeft.data, Hero._callBoxTimes.data) = (100, 43, 1);
        Hero._uMaxMapLevel.data = Math.Max(120, Hero._uMaxMapLevel.data);
        ShowPage(page);
        then?.Invoke();
        Refresh();
    }

    static void Remember(string key, bool on)
    {
        if (on)
            Game.Preferences.Set(key, 1);
        else
            Game.Preferences.Delete(key);
        Game.Preferences.Save();
    }

    /// <summary>Tells him why he can't have something, if there is a reason.</summary>
    static bool Can(string? why)
    {
        if (why is not null && _sold.TryGetValue(why, out var sold) && Hero.GetPackWith(thing => thing == sold.Thing) is { } pack)
            Windows.Of<uiTip>().ShowCommonTips(sold.Question, () => Windows.Of<uiVipStore>().ShowBox(pack));
        else if (why is not null)
            Windows.HintText(why, bad: true);
        return why is null;
    }

    /// <summary>Begins a go, if the world says that it may count. There is only one at a time.</summary>
    /// <param name="can">Whether the hero can have it; if not, it tells him why.</param>
    void Begin(string type, Func<bool> can, Action go)
    {
        if (!_permission.IsAsked && _finish is null && can())
            _permission.Ask(type, go);
    }

    /// <summary>Begins a go for which he watches a film.</summary>
    /// <param name="why">Why he can't have it, as a text's id.</param>
    void BeginForFilm(string? why, Action go)
    {
        if (!_permission.IsAsked && _finish is null && Can(why))
            Windows.Of<uiVideo>().Watch(go);
    }

    /// <summary>A show goes on until it is over or somebody has seen enough.</summary>
    void Play(Action finish) => _finish = finish;

    void Finish()
    {
        var finish = _finish;
        _finish = null;
        finish?.Invoke();
        Windows.Changed();
    }

    /// <summary>Says on a button what a go costs.</summary>
    /// <param name="free">What it says instead if it costs nothing.</param>
    /// <param name="share">Of the usual price.</param>
    static void ShowPrice(Button button, uint currency, int price, string? free = null, float share = 1)
    {
        button["price"].ShowPrice(currency, price);
        button["less"].Active = free is null && share < 1;
        button["less/txt"].Text = uiShop.Cheaper((int)MathF.Round(share * 100));
        button["price/icon"].Active = free is null;
        if (free is not null)
            button["price/txt"].Text = free;
        button["new"].Active = free is not null;
    }

    /// <summary>Says on a button that a film pays, and how many there are today.</summary>
    static void ShowFilm(Button button, int left, int most)
    {
        ShowPrice(button, 0, 0);
        button["price/icon"].Icon = "film";
        button["price/txt"].Text = $"{left}/{most}";
    }

    static float ShareNow(eEventType kind) => Data.GetCurEvent(kind)?._activeRecharge.data ?? 1;

    /// <summary>How far it is to what comes for sure.</summary>
    static void ShowWay(ProgressBar way, string text, long left, long whole)
    {
        way.Active = whole > 0;
        if (whole > 0)
            (way.Fill, way.Text) = ((whole - left) / (float)whole, Game.Texts.Format(text, left));
    }

    void OnClickShowOdds()
    {
        var odds = Windows.Of<uiOdds>();
        if (Page == 0)
            odds.Tell("1522", WheelOdds());
        else if (Page == 1)
            odds.Tell("80189", Data._arrCallData.Select(static row => new Prospect(row._itemID, row._count.data, row._showRate)));
        else
            odds.Tell("@artifactHelp", Data._arrArtifactSlotData.OrderBy(static row => row._artifactOrder)
                .Select(static row => row._itemID != 0 ? new Prospect(row._itemID, row._count, row._showRate) : new Prospect(row._artifactID, 1, row._showRate, row._artifactOrder)));
    }
}
