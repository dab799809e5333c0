/*
 * Shows the funds, prices and results of the artifact draw and plays its animation. A button goes
 * through BoothAnimation.Begin, which asks for permission and then calls Draw. There the hero pays
 * and gets everything at once; only then do the cards turn up, one per timer step. A click on the
 * niche finishes early through the same action that ends a full run.
 */
namespace Gloamhold;

/// <summary>The page of the artifact draw. The drawn artifacts appear card by card.</summary>
sealed class ArtifactPage(Widget page, BoothAnimation animation) : BoothPage
{
    const float CardSeconds = .2f, RareCardSeconds = .5f, ExampleAlpha = .3f;

    /// <summary>
    /// Parallel to _draws: button i draws _counts[i] times.
    /// </summary>
    static readonly int[] _counts = [1, 10];
    /// <summary>
    /// Parallel to _breakDownBoxes: index i stands for colour i + 1.
    /// </summary>
    static readonly string[] _breakDownKeys = ["AutoSellArtifactGreen", "AutoSellArtifactBlue", "AutoSellArtifactPurple"];

    readonly Widget _gems = page["artifactgems/txt"], _polish = page["polish/txt"];
    /// <summary>
    /// There must be at least as many cards as results, since each result is shown on the card with
    /// its index.
    /// </summary>
    readonly Widget[] _cards = [.. page["cards"].Children.OfType<Widget>()];
    readonly CheckBox[] _breakDownBoxes = [.. page["breaks"].Children.Select(static colour => (CheckBox)colour["check"])];
    readonly ProgressBar _drawsToSure = page.Get<ProgressBar>("way");
    readonly Button[] _draws = [.. page["draws"].Children.OfType<Button>()];

    /// <summary>
    /// While this is empty, the cards show faint examples.
    /// </summary>
    List<ArtifactDraw> _results = [];

    /// <summary>
    /// A row with item id 0 stands for an artifact, whose colour is passed along; other rows are
    /// plain items with a count.
    /// </summary>
    public override (string Rules, IEnumerable<PossiblePrize> Odds) RulesAndPrizes => ("@artifactHelp", Data._arrArtifactSlotData.OrderBy(static row => row._artifactOrder)
        .Select(static row => row._itemID != 0 ? new PossiblePrize(row._itemID, row._count, row._showRate) : new PossiblePrize(row._artifactID, 1, row._showRate, row._artifactOrder)));

    public override void Refresh()
    {
        _gems.Text = GameApplication.GetKMBTxt(Hero.GetItemAmount(Resource.ArtifactGems));
        _polish.Text = GameApplication.GetKMBTxt(Hero.GetItemAmount(Resource.ArtifactLvGems));
        _drawsToSure.ShowDrawsLeft("40090131", Hero.DrawsToSureArtifact, GameSwitch._nArtifactSlotMustGet);
        foreach (var (i, check) in _breakDownBoxes.Index())
            check.On = Game.Preferences.Get(_breakDownKeys[i], 0) == 1;
        foreach (var (i, button) in _draws.Index())
        {
            int price = Hero.GetArtifactPrice(_counts[i]);
            // The price already includes the discount when the .5 is passed; a price of 0 is
            // replaced by a text.
            button.ShowCost(Resource.ArtifactGems, price, price > 0 ? null : Game.Texts["80160"], _counts[i] == 1 && Hero.IsArtifactDrawHalf ? .5f : 1);
        }
        for (int card = 0; card < _cards.Length; card++)
            ShowCard(card);
    }

    public void Clear() => _results = [];

    /// <summary>Ticks the box for breaking down all drawn artifacts of a colour.</summary>
    public void TickBreakDown(uint colour) => _breakDownBoxes[colour - 1].On = true;

    protected override void OnCreated()
    {
        page["niche"].Clicked = animation.Finish;
        // The refusal is checked before the server is asked, and again in Draw, as the hero's
        // state may change in between.
        foreach (var (i, button) in _draws.Index())
            button.Clicked = () => animation.Begin("OnClickArtifact", () => BoothAnimation.ExplainRefusal(Hero.WhyNotDrawArtifacts(_counts[i])), () => Draw(_counts[i]));
        foreach (var (i, check) in _breakDownBoxes.Index())
            check.Changed = on => BoothAnimation.SaveChoice(_breakDownKeys[i], on);
    }

    /// <summary>Shows a result of the last draw on a card; before the first draw, an example.</summary>
    void ShowCard(int card)
    {
        // After a single draw the later cards have no result and are emptied. Examples use every
        // second kind: card 3 shows the kind at index 6.
        var (view, draw) = (_cards[card], _results.ElementAtOrDefault(card));
        var slot = view.Get<Slot>("slot");
        slot.Alpha = _results.Count == 0 ? ExampleAlpha : 1;
        view["broken"].Active = draw?.Pieces.Count > 0;
        if (draw?.Thing is { } thing)
            slot.Show(thing);
        else if (draw?.Artifact is { } artifact)
            slot.Show(artifact._data!, artifact._order, artifact);
        else if (_results.Count == 0 && Data._dicArtifactData.Values.ElementAtOrDefault(card * 2) is { } kind)
            slot.Show(kind, colour: 0);
        else
            slot.Empty();
        view["broken/txt"].Text = string.Join(' ', (draw?.Pieces ?? []).Select(static piece => $"<icon={Data.GetItemData(piece._uItemID)?._icon}>{piece._nItemNum}"));
    }

    public void Draw(int times)
    {
        // Colours count from 1, so with three boxes colour 3 reads box 2 and colour 4 is never
        // broken down. Colour 0 wraps to the largest uint and fails the range check.
        if (!BoothAnimation.ExplainRefusal(Hero.WhyNotDrawArtifacts(times)) || Hero.DrawArtifacts(times, colour => colour - 1 < _breakDownBoxes.Length && _breakDownBoxes[colour - 1].On) is not { } results)
            return;
        // ShowCard reads this field, so it must be set before the first card turns up.
        _results = results;
        foreach (var view in _cards)
            view.Active = false;
        // The index of the next card, shared by the timer steps and the finishing action, so that
        // a skip continues where the animation stopped.
        int shown = 0;
        animation.SetPlaying(() =>
        {
            // Without this, a pending step would still call Next after the skip.
            Cancel("card");
            while (shown < results.Count)
                TurnUpCard();
            foreach (var view in _cards)
                view.Active = true;
            Game.Sound.Interface.Play("uigetreward");
        });
        Next();

        void Next()
        {
            // Counts results instead of times, because a draw that brings nothing is left out of
            // the list.
            if (shown == results.Count)
            {
                animation.Finish();
                return;
            }
            // Read before TurnUpCard, which moves shown on to the next card.
            bool rare = IsRare(results[shown]);
            TurnUpCard();
            Game.Sound.Interface.Play(rare ? "slotget" : "wheeltick");
            Later("card", rare ? RareCardSeconds : CardSeconds, Next, real: true);
        }

        void TurnUpCard()
        {
            var view = _cards[shown];
            view.Active = true;
            ShowCard(shown);
            view.ScaleBackFrom(.1f, CardSeconds);
            // The index moves on only here, after the card and its result have been used.
            if (IsRare(results[shown++]))
            {
                view["light"].Flash(1);
                Sparks.Fly(view, 24, 0xFFFFFF, 0xFFE27A, 0xFFB040);
            }
        }
    }

    /// <summary>
    /// An item prize has no artifact, and null == true is false, so it is never rare.
    /// </summary>
    static bool IsRare(ArtifactDraw draw) => draw.Artifact?.IsRare == true;
}
