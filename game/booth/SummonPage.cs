/*
 * Shows the hero's beads, chests and summon prices, and turns taps into summons and opened chests.
 * Refresh reads the state from the hero, while OnCreated wires the buttons. A tap goes through
 * Summon to the hero, who has the items before ShowSummoned starts the light show. A timer, a tap
 * on the circle or on a chest, or the skip setting ends that show through animation.Finish, which
 * brings up the items.
 */
namespace Gloamhold;

/// <summary>The page of the summons. Runes around a gate light up one after the other, faster and faster, until the gate opens.</summary>
sealed class SummonPage(Widget page, BoothAnimation animation) : BoothPage
{
    const float RuneRadius = 228, RuneGlowSeconds = .3f, FirstRuneDelay = .16f, RuneDelayFactor = .9f, OpenSeconds = .35f;
    const int Laps = 2;
    const float IdleRuneSeconds = .5f;

    /// <summary>
    /// Indexed by a button's place under "calls", so that the first button summons once and the
    /// second ten times; a third would be out of range.
    /// </summary>
    static readonly int[] _counts = [1, 10];

    readonly Button _packs = page.Get<Button>("packs");
    readonly Widget _beads = page["beads/txt"], _soulGems = page["soulgems/txt"], _gate = page["gate"], _flash = page["flash"];
    readonly ProgressBar _summoned = page.Get<ProgressBar>("summoned"), _drawsToSoulGem = page.Get<ProgressBar>("way");
    readonly Button[] _boxes = [.. page["boxes"].Children.OfType<Button>()], _calls = [.. page["calls"].Children.OfType<Button>()];
    readonly Widget[] _runes = [.. page["runes"].Children.OfType<Widget>()];

    float _idleSeconds;

    public override (string Rules, IEnumerable<PossiblePrize> Odds) RulesAndPrizes =>
        ("80189", Data._arrCallData.Select(static row => new PossiblePrize(row._itemID, row._count.data, row._showRate)));

    public override void Refresh()
    {
        _beads.Text = GameApplication.GetKMBTxt(Hero.GetSoulBead());
        _soulGems.Text = GameApplication.GetKMBTxt(Hero.GetSoulGem());
        _packs.LeadToPack(static thing => thing == Resource.SoulBeads);
        _drawsToSoulGem.ShowDrawsLeft("80195", Hero.SummonsToSoulGem, GameSwitch._nCallSlotMustGet);
        // The same film condition as in Summon; if the two differ, a button shows a price that its
        // tap doesn't charge.
        foreach (var (i, button) in _calls.Index())
            if (_counts[i] == 1 && Hero.VideosForSummons > 0)
                button.ShowFilmCost(Hero.VideosForSummons, GameSwitch._nCallSlotVideoTime);
            else
                button.ShowCost(Resource.SoulBeads, Player.GetSummonPrice(_counts[i]), share: DrawButton.GetEventPriceShare(eEventType.eEventCallSlot));
        // All chests share one count, which drops only when the last is opened, so the bar is
        // measured against the last id: 20 summons of 50 fill 0.4. The minimum of 1 avoids
        // dividing by zero.
        _summoned.Fill = Hero._callTimesLeft.data / (float)Math.Max(1, Data._arrCallBoxData.LastOrDefault()?.id ?? 1);
        _summoned.Text = Game.Texts.Format("90013", Hero._callTimesLeft.data);
        foreach (var (i, view) in _boxes.Index())
        {
            // NextCallBox wraps around: with three chests and four openings it is 1, so only the
            // first looks opened.
            bool ready = Hero.CanOpenCallBox(i), open = i < Hero.NextCallBox;
            view.Active = Data.GetCallBoxData(i) is not null;
            view["txt"].Text = Game.Texts.Format("90017", Data.GetCallBoxData(i)?.id ?? 0);
            (view["glow"].Active, view["new"].Active, view["done"].Active, view["icon"].Alpha) = (ready, ready, open, open ? .4f : 1);
        }
    }

    protected override void OnCreated()
    {
        foreach (var (i, rune) in _runes.Index())
            rune.Position = PointOnCircle(i, _runes.Length, RuneRadius);
        page["gatelight"].TurnBy(new(0, 0, 360), AuraTurnSeconds).Times(0).Real(); // for ever
        page["circle"].Clicked = animation.Finish;
        foreach (var (i, button) in _calls.Index())
            button.Clicked = () => Summon(_counts[i]);
        foreach (var (i, box) in _boxes.Index())
            box.Clicked = () => OpenBox(i);
    }

    protected override void OnFrame()
    {
        // The idle time stands still during a show, so no random rune lights up between those of
        // the show.
        if (animation.IsPlaying || (_idleSeconds += Scene.Clock.RealDelta) < IdleRuneSeconds)
            return;
        _idleSeconds = 0;
        _runes[Scene.Dice.Whole(0, _runes.Length)]["light"].FadeTo(.6f, RuneGlowSeconds).PingPong(2).Real().JumpIfHidden();
    }

    void Summon(int times)
    {
        // Films pay for single summons only and go before beads. For beads, the refusal is checked
        // again in the callback, since beads or bag space may have changed by then and Hero.Summon
        // would return null without a reason.
        if (times == 1 && Hero.VideosForSummons > 0)
            animation.BeginForFilm(static () => Hero.WhyNotSummonFree(1), () => ShowSummoned(Hero.SummonForVideo()));
        else
            animation.Begin("OnClickCall", () => BoothAnimation.ExplainRefusal(Hero.WhyNotSummon(times)), () => ShowSummoned(BoothAnimation.ExplainRefusal(Hero.WhyNotSummon(times)) ? Hero.Summon(times) : null));
    }

    public void ShowSummoned(List<Item>? summoned)
    {
        if (summoned is null)
            return;
        // Set before the skip check, because both ways end in Finish and need this callback to
        // show the items.
        animation.SetPlaying(() =>
        {
            // After an early tap the timer would otherwise still fire, and could cut short the
            // next show.
            Cancel("opens");
            foreach (var rune in _runes)
                rune["light"].Flash(.5f);
            _flash.Flash(.6f);
            Windows.Of<uiGetTips>().ShowItems(summoned);
        });
        if (animation.IsSkipped)
        {
            animation.Finish();
            return;
        }
        Game.Sound.Interface.Play("callsolt");
        float at = 0, step = FirstRuneDelay;
        // Delays run 0, 0.16, 0.304 and so on, each gap nine tenths of the last. With 8 runes the
        // 16 flashes leave at near 1.3; it stays below 1.6 seconds for any number of runes.
        for (int flash = 0; flash < Laps * _runes.Length; flash++, at += step, step *= RuneDelayFactor)
            _runes[flash % _runes.Length]["light"].FadeTo(1, RuneGlowSeconds).Delay(at).Ease(Ease.OutCubic).PingPong(2).Real().JumpIfHidden();
        _gate.ScaleTo(1.25f, at + OpenSeconds).Ease(Ease.InCubic).Real().JumpIfHidden().Then(() => _gate.ScaleTo(1, OpenSeconds).Ease(Ease.OutBack).Real().JumpIfHidden());
        // Fires as the gate reaches full size, so both must use the same delay and real time.
        Later("opens", at + OpenSeconds, animation.Finish, real: true);
    }

    /// <summary>Opens a chest, or shows its contents if it is still locked.</summary>
    public void OpenBox(int box)
    {
        // OpenCallBox returns null for a locked chest and for a full bag; the second check lets
        // only the locked one show its contents.
        if (animation.IsPlaying)
            animation.Finish();
        else if (Hero.OpenCallBox(box) is { } gifts)
            Windows.Of<uiGetTips>().ShowRewards(gifts);
        else if (!Hero.CanOpenCallBox(box) && Data.GetCallBoxData(box) is { } data)
            Windows.Of<uiOdds>().ShowOdds(Game.Texts.Format("@boxHoldsThis", data.id),
                data._items.Where(static gift => gift._uItemID != 0).Select(static gift => new PossiblePrize(gift._uItemID, gift._nItemNum, "")), "@boxHolds");
    }
}
