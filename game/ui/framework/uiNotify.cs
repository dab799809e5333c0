using System.Numerics;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Shows notices above all windows: short hints, gains, a change of power, better gear, and feats of heroes.</summary>
public sealed partial class uiNotify : uiGameWnd
{
    const uint FirstNewsLayer = 6; // the layer that the hero must have reached before the notice line runs
    const uint LastNamelessReward = 10; // rewards up to this id need no name: their icons are known
    const int MaxWaitingNews = 3; // older news are dropped
    const uint NewsInterval = 60; // seconds
    const float RollSpeed = 80, HintIn = .25f, HintSeconds = 2, HintReadSeconds = 1, HintOut = 1, PowerSeconds = 1, PowerCountSeconds = .5f, GainLife = 1.4f, HintGap = 6;
    const float HintHeight = 282; // above the middle, between the mission and a lesson

    /// <summary>The place and width of the notice line, where it covers nothing else.</summary>
    static readonly (float X, float Y, float Width) _linePlaceInTown = (0, -974, 690), _linePlaceOnLayer = (-48, -326, 590);

    readonly Widget _imgRoll = null!, _txtRoll = null!, _tip = null!, _txtTip = null!, _power = null!, _powerVal = null!, _way = null!, _gains = null!;

    readonly Queue<JsonObject> _ownFeats = [], _news = []; // not as texts: the player may have changed the language by then
    readonly OrderedDictionary<uint, long> _gained = []; // amounts by id, since the last frame
    readonly List<(string Text, bool Bad, bool WasShown)> _waitingHints = [];
    FloatingTexts _texts = null!;
    JsonObject _shownFeat = [];
    bool _wasAway;
    int _openDialogs; // one frame ago
    (string Text, bool Bad) _hint;
    bool _isHintReply; // the shown hint is the direct result of a click or a key
    float _hintReadSecondsLeft;
    uint _lastNewsTime;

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
            AddNotifyTips(new JsonObject { ["action"] = "maplevel", ["who"] = "Marigold", ["level"] = "42" }, isOwnFeat: true);
            Hero.TakeOffGear(slot: 0);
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

    /// <summary>
    /// Shows a short result or refusal, given as a text or its id. More lines stay longer.
    /// A direct result of what the player does is shown at once. Anything else, such as an answer of the server, waits until the last hint could be read.
    /// </summary>
    public void HintText(string text, bool bad)
    {
        bool isReply = Game.Input.IsInUse;
        if (_hintReadSecondsLeft > 0 && text != _hint.Text)
        {
            if (!isReply)
            {
                if (!_waitingHints.Exists(hint => (hint.Text, hint.Bad) == (text, bad)))
                    _waitingHints.Add((text, bad, WasShown: false));
                return;
            }
            if (!_isHintReply)
                _waitingHints.Insert(0, (_hint.Text, _hint.Bad, WasShown: true)); // the player had no time to read it, so it comes again
        }
        ShowHint(text, bad, isReply);
    }

    void ShowHint(string text, bool bad, bool isReply)
    {
        (_hint, _isHintReply) = ((text, bad), isReply);
        _txtTip.Say(text);
        _txtTip.TextColour = bad ? SignalColours.Bad : Colour.Of(0xFFF6E0);
        _tip.StopTweens(); // the last hint may be fading out
        (_tip.Active, _tip.Alpha) = (true, 0);
        PlaceHint();
        _hintReadSecondsLeft = HintReadSeconds * _txtTip.TextRun.Lines;
        if (bad)
            Game.Sound.Interface.Play("uirefuse");
        _tip.FadeTo(1, HintIn).Real().Then(() => _tip.FadeTo(0, HintOut).Delay(HintSeconds * _txtTip.TextRun.Lines - HintIn).Real().Then(() => _tip.Active = false));
    }

    /// <summary>Shows that the hero has got something. Gains of one frame are added up, and rise one after the other.</summary>
    public void ShowGain(uint id, long count) => _gained[id] = _gained.GetValueOrDefault(id) + count;

    /// <summary>Counts from the hero's power before a change to what it is now.</summary>
    public void ShowFightValueChange(long from)
    {
        long to = Hero.GetFightVaule();
        if (from == to)
            return;
        _power.Active = true;
        _way.ShowTrend(to - from);
        _power.Tween(0, 1, PowerCountSeconds, part => _powerVal.Text = GameApplication.GetWholeTxt((long)(from + part * (to - from)))).Real();
        _power.Cancel();
        _power.Later("gone", PowerSeconds + PowerCountSeconds, () => _power.Active = false, real: true);
    }

    /// <summary>Queues a feat for the notice line.</summary>
    /// <param name="isOwnFeat">True for a feat of the player's own hero: it is shown first, and always. What the server says about him is left out.</param>
    public void AddNotifyTips(JsonObject feat, bool isOwnFeat)
    {
        bool isSkipped = !isOwnFeat && Game.GetPlayer() is { } hero && (feat["playerid"].As(0u) is not 0 and var who && who == hero._idPlayer || !Feats.IsInteresting(feat, hero));
        if (isSkipped || Feats.TextOf(feat) is null)
            return;
        (isOwnFeat ? _ownFeats : _news).Enqueue(feat);
        if (_news.Count > MaxWaitingNews)
            _news.Dequeue();
        if (!_imgRoll.Active)
            ShowNextMessage();
    }

    public override void Refresh() => _txtRoll.Text = Feats.TextOf(_shownFeat) ?? "";

    protected override void OnLaidOut() => _texts = _gains.Get<FloatingTexts>() ?? _gains.Add(new FloatingTexts { Real = true });

    protected override void OnFrame()
    {
        bool away = Game.Mode != FightMode.None;
        if (away != _wasAway)
            _waitingHints.RemoveAll(static hint => hint.WasShown); // nobody would understand it elsewhere
        UpdateHint();
        if (away && !_wasAway)
            _texts.Clear(); // gains from the town don't belong on a layer
        _wasAway = away;
        FlushGains();
        int openDialogs = Windows.CountDialogs();
        bool hadDialog = _openDialogs > 0, hasDialog = openDialogs > 0;
        if (openDialogs > _openDialogs)
        {
            _texts.Clear(); // earlier gains must not cover the new dialog, and neither must the hero's power
            _power.Active = false;
        }
        _openDialogs = openDialogs;
        UpdateOffer(hadDialog, hasDialog);
        ScrollNews(hasDialog);
    }

    void UpdateHint()
    {
        if (_tip.Active && !Windows.SkipsRefresh)
            PlaceHint();
        _hintReadSecondsLeft -= Scene.Clock.RealDelta;
        if (_waitingHints.Count > 0 && (_isHintReply ? !_tip.Active : _hintReadSecondsLeft <= 0)) // a reply stays until it has faded
        {
            var next = _waitingHints[0];
            _waitingHints.RemoveAt(0);
            ShowHint(next.Text, next.Bad, isReply: false);
        }
    }

    void ScrollNews(bool hasDialog)
    {
        if (!_imgRoll.Active && _ownFeats.Count + _news.Count > 0)
            ShowNextMessage(); // a fight may have delayed it
        bool hidden = hasDialog || IsFighting || Game.IsAtTitle || Windows.Of<uiHelp>().IsTrigger() || Windows.IsOpen<uiGame>() && Windows.Of<uiGame>().ShowsFoeCard // the player looks at something else
            || Game.Run is { } run && (run.Map.Race is not null || _tip.Active); // on a layer a hint has the same place
        _imgRoll.Alpha = hidden ? 0 : 1;
        if (!_imgRoll.Active || hidden)
            return;
        PlaceNews(); // the hero may leave the town while the text scrolls
        _txtRoll.Position -= new Vector3(RollSpeed * Scene.Clock.RealDelta, 0, 0);
        if (_txtRoll.Position.X < -_txtRoll.Size.X)
            ShowNextMessage();
    }

    void FlushGains()
    {
        foreach (var (id, count) in _gained)
            if (Data.GetItemData(id) is { } thing)
            {
                string text = id <= LastNamelessReward ? $"+{GameApplication.GetKMBTxt(count)}" : $"{thing.getName()} ×{GameApplication.GetKMBTxt(count)}";
                var gain = _texts.Show($"<icon={thing._icon}> {text}", "h2", _gains, queued: true);
                (gain.Drift, gain.Life, gain.Skin, gain.Pad) = (new(0, 52), GainLife, "pill-dark", new(18, 1, 18, 1)); // a dark plate: the gain can lie over other texts
            }
        _gained.Clear();
    }

    /// <summary>Places the hint where it hides no text: above the title of a dialog, or on it if there is no room, else beside the card of a foe or an explanation.</summary>
    void PlaceHint() => _tip.Position = new(0, GetHintCentre() - Canvas.Bounds.Centre.Y, 0);

    float GetHintCentre()
    {
        if (Windows.Dialog is { } dialog && PlaqueOf(dialog.Root) is { } plaque)
        {
            float top = plaque.Box.Top + HintGap + _tip.Size.Y;
            return top <= Canvas.Bounds.Top ? top - _tip.Size.Y / 2 : plaque.Box.Centre.Y;
        }
        if (Windows.IsOpen<uiGame>() && Windows.Of<uiGame>().HintObstacle is { Box: var obstacle })
            return obstacle.Centre.Y > Canvas.Bounds.Centre.Y ? obstacle.Y - HintGap - _tip.Size.Y / 2 : obstacle.Top + HintGap + _tip.Size.Y / 2;
        return Canvas.Bounds.Centre.Y + HintHeight;
    }

    static Widget? PlaqueOf(Widget widget) => !widget.Active ? null : widget.Skin == "plaque" ? widget : widget.Children.OfType<Widget>().Select(PlaqueOf).FirstOrDefault(static found => found is not null);

    void ShowNextMessage()
    {
        uint now = Game.GetServerTime();
        _imgRoll.Active = (_ownFeats.Count > 0 || _news.Count > 0 && now - _lastNewsTime >= NewsInterval) && !IsFighting && Game.Run?.Map.Race is null && Game.GetPlayer()?.GetMaxMapLev() >= FirstNewsLayer;
        if (!_imgRoll.Active)
            return;
        PlaceNews();
        _lastNewsTime = _ownFeats.Count > 0 ? _lastNewsTime : now;
        _shownFeat = (_ownFeats.Count > 0 ? _ownFeats : _news).Dequeue();
        Refresh();
        _txtRoll.Position = new(((Widget)_txtRoll.Parent!).Size.X, 0, 0);
    }

    void PlaceNews()
    {
        (float x, float y, _imgRoll.Width) = Game.Run is null ? _linePlaceInTown : _linePlaceOnLayer;
        _imgRoll.Position = new(x, y, 0);
    }
}
