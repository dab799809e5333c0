namespace Gloamhold;

/// <summary>A question or a notice above everything else. The caller says what yes and no do.</summary>
[Window(eUIGameWndType.eDialogTipsType)]
public sealed class uiTip : uiGameWnd
{
    const float IgnoreInputSeconds = .4f;
    const float HeightWithoutText = 204, CheckBoxHeight = 54; // units: the card without its text, and the line of the check box
    const long GemsBeforeAsking = 100; // gems that the hero can spend on goods before he is asked each time

    static readonly TipLook _buying = new("1406", "@buyForGems", TipAnswer.YesOrNo, "@yes", "@no", HasCheckBox: true);

    readonly Widget _calm = null!, _card = null!, _title = null!, _text = null!, _price = null!, _boxLine = null!, _close = null!, _film = null!, _filmsLeft = null!;
    readonly Button _yes = null!, _no = null!, _watch = null!, _pack = null!;
    readonly CheckBox _box = null!;

    readonly HashSet<TipLook> _skippedQuestions = [];

    TipLook _look = new("", "");
    object[] _textValues = [];
    long _cost, _gemsSpent;
    Action? _onYes, _onNo, _onWatched;
    (string Text, int Left, string LeftText) _filmOffer;
    GiftBoxData? _offeredPack;
    float _speedBeforePause = 1;

    public override int Floor => 6;

    public override bool Pops => !_look.Pauses && Game.GetPlayer()?.GetHp() != 0; // nothing lively while the hero lies on the ground

    public override bool Overshoots => true;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("quit", static () => Game.AskQuit()),
        ("film", static () =>
        {
            Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsRelive, price: 50);
            Windows.Of<uiTip>().OfferFilm("80026", left: 1, static () => { });
            Windows.Of<uiTip>().OfferPack(Data.GetGiftBox(44)!);
        }),
        .. TipLook.All.Keys.Select(kind => (kind.ToString(), new Action(() => ShowCommonTips(kind, static () => { }, price: 1200, words: ["1200", "43"])))),
    ];

    /// <summary>Asks for a yes to an action, whose name is the title and the text of the yes button.</summary>
    public void Ask(string deed, string question, Action yes) => Ask(new(deed, question, TipAnswer.YesOrNo, deed, "@no"), yes);

    /// <summary>Asks one of the questions that several windows use.</summary>
    /// <inheritdoc cref="Ask(TipLook, Action?, Action?, long, object[])"/>
    public void ShowCommonTips(eCommonTipType kind, Action? yes = null, Action? no = null, long price = 0, params object[] words) =>
        Ask(TipLook.All[kind], yes, no, price, words);

    /// <summary>Asks whether the hero pays gems for what he lacks, if he lacks anything. <paramref name="pay"/> then takes them, with the rest of the price.</summary>
    /// <param name="pay">Called with the number of gems that the player has agreed to.</param>
    public void AskToPay(eCommonTipType kind, long gems, Action<long> pay)
    {
        if (gems == 0)
            pay(0);
        else
            Ask(TipLook.All[kind], () => pay(gems), price: gems);
    }

    /// <param name="yes">Called if the player agrees. It has to take the price itself.</param>
    /// <param name="price">In gems. A hero who lacks them is led to the store, and nothing else happens.</param>
    /// <param name="words">The values for the placeholders in the text.</param>
    public void Ask(TipLook look, Action? yes = null, Action? no = null, long price = 0, params object[] words)
    {
        (_onWatched, _offeredPack) = (null, null); // film and pack belonged to the last question
        Resume();
        (_look, _onYes, _onNo, _cost, _textValues) = (look, yes, no, price, words);
        _box.On = false;
        if (_skippedQuestions.Contains(look))
        {
            Agree();
            return;
        }
        if (look.Pauses)
            (_speedBeforePause, Scene.Clock.Scale) = (Scene.Clock.Scale, 0);
        Windows.Show(this);
        IgnoreInput();
    }

    /// <summary>Buys goods for the hero. Asks first once more than <see cref="GemsBeforeAsking"/> gems would go this way.</summary>
    /// <param name="buy">Pays and hands over the goods; returns false if that is impossible.</param>
    public void AskToBuy(CItemInfo ware, uint currency, long price, Func<bool> buy)
    {
        long gems = currency == Resource.Gems ? price : 0;
        if (gems > 0 && gems <= Hero.GetGem() && gems + _gemsSpent > GemsBeforeAsking)
            Ask(_buying, Complete, words: [$"{Data.GetItemData(ware._uItemID)?.getName()} ×{ware._nItemNum}", gems]);
        else
            Complete();

        void Complete()
        {
            if (buy())
                _gemsSpent += gems;
        }
    }

    /// <summary>Closes a question that has settled itself.</summary>
    public void Withdraw(TipLook look)
    {
        if (!Root.Active || _look != look)
            return;
        _onNo = null;
        Close();
    }

    /// <summary>Adds a button to the open question: watching a film settles it too, if one is left.</summary>
    /// <param name="leftText">Says how many films are left; by default, how many of today's.</param>
    public void OfferFilm(string text, int left, Action watched, string leftText = "1692")
    {
        if (left <= 0 || !Root.Active)
            return;
        (_filmOffer, _onWatched) = ((text, left, leftText), watched);
        Refresh();
    }

    /// <summary>Adds a store pack that would help now to the open question. Looking at it closes the question, so the caller has to ask again.</summary>
    public void OfferPack(GiftBoxData pack)
    {
        if (!Root.Active)
            return;
        _offeredPack = pack;
        Refresh();
    }

    public override void Refresh()
    {
        _title.Say(_look.Title);
        _text.Text = Game.Texts.Format(_look.Text, _textValues);
        bool costs = _look.Answer is TipAnswer.Price or TipAnswer.PriceOrNo, refusable = _look.Answer is TipAnswer.YesOrNo or TipAnswer.PriceOrNo;
        (_no.Active, _boxLine.Active, _close.Active) = (refusable, _look.HasCheckBox, _look.IsOptional || !_look.NeedsAnswer && !refusable);
        _yes.Skin = _look.IsLoss ? "red" : "green";
        _yes["label"].Say(_look.Yes);
        _no["label"].Say(_look.No);
        (_price.Active, _yes["label"].Active) = (costs && _cost > 0, !costs || _cost == 0);
        if (_price.Active)
            _price.ShowPrice(Resource.Gems, _cost);
        _watch.Active = _onWatched is not null;
        if (_watch.Active)
            (_film.Text, _filmsLeft.Text) = (Game.Texts[_filmOffer.Text], Game.Texts.Format(_filmOffer.LeftText, _filmOffer.Left));
        _pack.Active = _offeredPack is not null;
        if (_offeredPack is not null)
            (_pack["icon"].Icon, _pack["name"].Text, _pack["about"].Text) = (_offeredPack._iconMain, _offeredPack.GetName(), _offeredPack.GetDesc(index: 0));
    }

    public override bool CanOnPressBack() => !_look.NeedsAnswer && !_calm.Active;

    public override void Hide()
    {
        Resume();
        base.Hide();
        var refused = _look.IsOptional ? null : _onNo;
        (_onYes, _onNo, _onWatched, _offeredPack) = (null, null, null, null);
        refused?.Invoke();
    }

    protected override void OnFrame()
    {
        _card.Height = HeightWithoutText + _text.Size.Y + (_boxLine.Active ? CheckBoxHeight : 0);
        if (_calm.Active && Game.Input.Pressed(Key.Enter))
            IgnoreInput();
    }

    /// <summary>Ignores input for a moment, so that a press meant for something else doesn't answer the question.</summary>
    void IgnoreInput()
    {
        _calm.Active = true;
        _calm.Cancel();
        _calm.Later("listens", IgnoreInputSeconds, () => _calm.Active = false, real: true);
    }

    void Resume()
    {
        if (_look.Pauses && Root.Active)
            Scene.Clock.Scale = _speedBeforePause;
    }

    /// <summary>Shows the film. The question stays open until it has ended: a player who leaves early still has to answer.</summary>
    void OnClickWatch()
    {
        var watched = _onWatched!;
        Windows.Of<uiVideo>().Watch(() =>
        {
            _onNo = null;
            Close();
            watched();
        });
    }

    void OnClickPack()
    {
        var pack = _offeredPack!;
        _onNo = null;
        Close();
        Windows.Of<uiOffsale>().ShowGiftBox(pack._id);
    }

    void OnClickNo()
    {
        var refused = _onNo;
        _onNo = null;
        Close();
        refused?.Invoke();
    }

    void OnClickYes()
    {
        _onNo = null;
        Agree();
    }

    /// <summary>Closes the question and then does what was asked. That may open the next question, which must stay.</summary>
    void Agree()
    {
        var (agreed, lacks) = (_onYes, _cost > 0 && Hero.Lacks(Resource.Gems, _cost));
        (_onYes, _onNo) = (null, null);
        Close();
        if (lacks)
            return;
        if (_box.On)
            _skippedQuestions.Add(_look);
        agreed?.Invoke();
    }
}
