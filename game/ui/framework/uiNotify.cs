using System.Numerics;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>What is told over all windows and wants no answer: short hints, gains, a change of power, better gear, and what other heroes have done.</summary>
public sealed class uiNotify : uiGameWnd
{
    const uint FirstNews = 6; // the deepest layer from which on he hears of others
    const uint LastKnown = 10; // rewards up to here are known by their pictures
    const int NewsKept = 3; // for whoever looks elsewhere: older ones are old
    const uint NewsEvery = 60; // seconds
    const float RollSpeed = 80, HintIn = .25f, HintStays = 2, HintOut = 1, PowerStays = 1, PowerCounts = .5f, OfferStays = 10, OfferReads = .6f, GainLife = 1.4f, HintGap = 6;
    const float HintHeight = 282; // over the middle: between the mission and what a lesson says
    const float OfferAtEdge = -12, OfferBesidePad = -244; // from the right

    /// <summary>Where nothing else stands.</summary>
    static readonly (float X, float Y, float Width) _inTown = (0, -974, 690), _onLayer = (-48, -326, 590);

    readonly Widget _imgRoll = null!, _txtRoll = null!, _tip = null!, _txtTip = null!, _power = null!, _powerVal = null!, _way = null!, _gains = null!, _uiNewGetItem = null!;
    readonly Slot _newItem = null!;

    readonly Queue<JsonObject> _ownFeats = [], _news = []; // the player may read another language by the time they are told
    readonly OrderedDictionary<uint, long> _gained = []; // since the last frame
    readonly List<Item> _found = []; // what he is still to be offered
    FloatingTexts _texts = null!;
    JsonObject _told = []; // what the notice line tells
    bool _reads, _away;
    uint _heard; // when he last heard of others
    Item? _offered, _passed; // the last one gave its place to it
    float _stays; // seconds until the next is offered

    public override int Floor => 8;

    public override bool IsDialog => false;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () =>
        {
            Windows.Show(this);
            HintText("1419", bad: true);
            ShowFightValueChange(Hero.GetFightVaule() - 140);
            ShowGain(Resource.Gems, 50);
            AddNotifyTips(new JsonObject { ["action"] = "maplevel", ["who"] = "Marigold", ["level"] = "42" }, true);
            Hero.Undress(0);
            if (Hero.GetItemPackage().CreateNewItem(101001, 1, out _) is { } hat)
                AddNewItem(hat);
        }),
        ("page", () => ShowOver<uiBackPackage>()),
        ("note", () => ShowOver<uiEnergy>()),
    ];

    static bool IsFighting => Game.Mode is not (FightMode.None or FightMode.Dungeon) || Game.Fight is not null;

    void ShowOver<T>() where T : uiGameWnd
    {
        Windows.Show(this);
        Windows.Show<T>();
        HintText("1419", bad: true);
    }

    /// <summary>A short result or refusal: a text's id, or the text itself. Each line has its time to be read.</summary>
    public void HintText(string text, bool bad)
    {
        _txtTip.Say(text);
        _txtTip.TextColour = bad ? Ink.Bad : Colour.Of(0xFFF6E0);
        _tip.StopTweens(); // the last hint may be about to go
        (_tip.Active, _tip.Alpha) = (true, 0);
        PlaceHint();
        if (bad)
            Game.Sound.Interface.Play("uirefuse");
        _tip.FadeTo(1, HintIn).Real().Then(() => _tip.FadeTo(0, HintOut).Delay(HintStays * _txtTip.TextRun.Lines - HintIn).Real().Then(() => _tip.Active = false));
    }

    /// <summary>Something has come to him: it rises from the middle, one after the other. What comes at once is told as one.</summary>
    public void ShowGain(uint id, long count) => _gained[id] = _gained.GetValueOrDefault(id) + count;

    /// <summary>Counts from his power before a change to what it is now.</summary>
    public void ShowFightValueChange(long from)
    {
        long to = Hero.GetFightVaule();
        if (from == to)
            return;
        _power.Active = true;
        _way.ShowTrend(to - from);
        _power.Tween(0, 1, PowerCounts, part => _powerVal.Text = GameApplication.GetWholeTxt((long)(from + part * (to - from)))).Real();
        _power.Cancel();
        _power.Later("gone", PowerStays + PowerCounts, () => _power.Active = false, real: true);
    }

    /// <summary>Queues a feat for the notice line.</summary>
    /// <param name="bClient">It is his own: it is told first, and always. What the server says of him he knows already.</param>
    public void AddNotifyTips(JsonObject feat, bool bClient)
    {
        bool known = !bClient && Game.GetPlayer() is { } hero && (feat["playerid"].As(0u) is not 0 and var who && who == hero._idPlayer || !Feats.Concern(feat, hero));
        if (known || Feats.Tell(feat) is null)
            return;
        (bClient ? _ownFeats : _news).Enqueue(feat);
        if (_news.Count > NewsKept)
            _news.Dequeue();
        if (!_imgRoll.Active)
            ShowNextMessage();
    }

    /// <summary>Offers new gear, if it is better than what he wears.</summary>
    public void AddNewItem(Item it)
    {
        if (it._itemData is not { } data || data._uUseLimitLevel > Hero.GetLevel() || !ItemSlots.IsBetter(it))
            return;
        _found.Add(it.Clone(Hero)); // the thing itself may move on, as into his storage
        if (_offered is null)
            OfferNext();
    }

    public override void Refresh() => _txtRoll.Text = Feats.Tell(_told) ?? "";

    protected override void OnLaidOut() => _texts = _gains.Get<FloatingTexts>() ?? _gains.Add(new FloatingTexts { Real = true });

    protected override void OnFrame()
    {
        if (_tip.Active && !Windows.Rests)
            PlaceHint();
        if (!_imgRoll.Active && _ownFeats.Count + _news.Count > 0)
            ShowNextMessage(); // it had to wait for the end of a fight
        bool away = Game.Mode != FightMode.None;
        if (away && !_away)
            _texts.Clear(); // what came in the town he hasn't found here
        _away = away;
        TellGains();
        bool reads = Windows.HasDialog();
        if (reads && !_reads)
            _texts.Clear(); // what came before lies over nothing that he opens
        _uiNewGetItem.Active = _offered is not null && !IsFighting && !reads && !Windows.Of<uiHelp>().IsAboutOther(_uiNewGetItem);
        _uiNewGetItem.Position = _uiNewGetItem.Position with { X = Game.Run is not null && Hero.Control == HeroControl.FixedPad ? OfferBesidePad : OfferAtEdge };
        if (_uiNewGetItem.Active && ((_stays -= Scene.Clock.RealDelta) <= 0 || _reads && FindBetter(_offered) is null))
            PassOn();
        _reads = reads;
        bool hidden = reads || IsFighting || Game.IsAtTitle || Windows.Of<uiHelp>().IsTrigger() || Windows.IsOpen<uiGame>() && Windows.Of<uiGame>().TellsOfFoe // he looks at something else
            || Game.Run is { } run && (run.Map.Race is not null || _tip.Active); // there a hint has the same place
        _imgRoll.Alpha = hidden ? 0 : 1;
        if (!_imgRoll.Active || hidden)
            return;
        PlaceNews(); // he may go down while it runs
        _txtRoll.Position -= new Vector3(RollSpeed * Scene.Clock.RealDelta, 0, 0);
        if (_txtRoll.Position.X < -_txtRoll.Size.X)
            ShowNextMessage();
    }

    void TellGains()
    {
        foreach (var (id, count) in _gained)
            if (Data.GetItemData(id) is { } thing)
            {
                string text = id <= LastKnown ? $"+{GameApplication.GetKMBTxt(count)}" : $"{thing.getName()} ×{GameApplication.GetKMBTxt(count)}";
                var gain = _texts.Show($"<icon={thing._icon}> {text}", "h2", _gains, inTurn: true);
                (gain.Drift, gain.Life, gain.Skin, gain.Pad) = (new(0, 52), GainLife, "pill-dark", new(18, 1, 18, 1)); // it can lie over other words
            }
        _gained.Clear();
    }

    /// <summary>Over a dialog it stands above the title, or on it if there is no room, else beside what tells of a foe or explains something: so it hides nothing that one reads.</summary>
    void PlaceHint()
    {
        var plaque = Windows.Dialog is { } dialog ? PlaqueOf(dialog.Root) : null;
        float above = plaque is null ? 0 : plaque.Box.Top + HintGap + _tip.Size.Y;
        float middle = plaque is not null ? above <= Canvas.Whole.Top ? above - _tip.Size.Y / 2 : plaque.Box.Centre.Y
            : Windows.IsOpen<uiGame>() && Windows.Of<uiGame>().AboveHints is { } read ? Beside(read.Box)
            : Canvas.Whole.Centre.Y + HintHeight;
        _tip.Position = new(0, middle - Canvas.Whole.Centre.Y, 0);

        float Beside(Box read) => read.Centre.Y > Canvas.Whole.Centre.Y ? read.Y - HintGap - _tip.Size.Y / 2 : read.Top + HintGap + _tip.Size.Y / 2;
    }

    static Widget? PlaqueOf(Widget widget) => !widget.Active ? null : widget.Skin == "plaque" ? widget : widget.Children.OfType<Widget>().Select(PlaqueOf).FirstOrDefault(static found => found is not null);

    void ShowNextMessage()
    {
        uint now = Game.GetServerTime();
        _imgRoll.Active = (_ownFeats.Count > 0 || _news.Count > 0 && now - _heard >= NewsEvery) && !IsFighting && Game.Run?.Map.Race is null && Game.GetPlayer()?.GetMaxMapLev() >= FirstNews;
        if (!_imgRoll.Active)
            return;
        PlaceNews();
        _heard = _ownFeats.Count > 0 ? _heard : now;
        _told = (_ownFeats.Count > 0 ? _ownFeats : _news).Dequeue();
        Refresh();
        _txtRoll.Position = new(((Widget)_txtRoll.Parent!).Size.X, 0, 0);
    }

    void PlaceNews()
    {
        (float x, float y, _imgRoll.Width) = Game.Run is null ? _inTown : _onLayer;
        _imgRoll.Position = new(x, y, 0);
    }

    /// <summary>Finds a thing in his bag, if there is one and it is still worth it: he may have put on something better meanwhile.</summary>
    static Item? FindBetter(Item? found) => found is not null && ItemSlots.IsBetter(found) && Hero.GetItemPackage() is var bag && bag.FindSameItemSlot(found) is >= 0 and var place ? bag.GetItemByIdx(place) : null;

    /// <summary>What he hasn't answered waits behind all others.</summary>
    void PassOn()
    {
        _found.Add(_offered!);
        _passed = _offered;
        OfferNext();
        if (_offered is null || _offered == _passed)
            _passed = null;
    }

    /// <summary>What the player means who answers now: it may have changed under his finger.</summary>
    Item? Answered() => _passed is not null && _stays > OfferStays - OfferReads ? _passed : _offered;

    void OfferNext()
    {
        _offered = null;
        while (_offered is null && _found.Count > 0)
        {
            _offered = FindBetter(_found[0]) is null ? null : _found[0];
            _found.RemoveAt(0);
        }
        if (_offered is null)
            return;
        _newItem.Show(_offered);
        _newItem.Clicked = LookAt;
        _stays = OfferStays;
    }

    /// <summary>He may do with it whatever he can do with things in his bag.</summary>
    void LookAt()
    {
        if (FindBetter(Answered()) is { } gear)
            Windows.ShowItemDescInfo(gear);
    }

    void OnClickEquip()
    {
        var meant = Answered();
        if (FindBetter(meant) is { } gear)
            Hero.Wear(gear);
        Settle(meant);
    }

    void OnClickSkip() => Settle(Answered());

    /// <summary>He has answered. What he hadn't seen yet stays.</summary>
    void Settle(Item? answered)
    {
        if (answered == _offered || FindBetter(_offered) is null)
            OfferNext();
        else
            _found.Remove(answered!);
        _passed = null;
    }
}
