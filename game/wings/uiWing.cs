/*
 * Shows the wings on a dressed figure, the tiers to choose from, and the gains, price and odds of
 * the next point of growth. Refresh reads these from Hero, the wing table and a WingGrowth made
 * anew for each access, so no growth state is cached here. A click goes through OnClickGrow, which
 * has uiTip ask for payment, to Grow, which lets WingGrowth do the work and picks sound and
 * message by the outcome. The window itself remembers only the tier on view, until Hide, and
 * whether the current press may repeat.
 */
namespace Gloamhold;

/// <summary>The window of the wings: how they grow, what they give, and which tier the hero shows.</summary>
public sealed class uiWing : uiGameWnd
{
    const float UnreachedAlpha = .22f;
    const float HintWidthBesideButton = 360, HintWidthAlone = 616;

    readonly Widget _stones = null!, _eyes = null!, _gems = null!, _name = null!, _about = null!, _tier = null!, _power = null!, _hint = null!, _chance = null!, _price = null!, _growLabel = null!;
    readonly Widget[] _stars = null!, _corners = null!;
    readonly Button _grow = null!, _wear = null!, _packs = null!;
    readonly ProgressBar _fed = null!;
    readonly ListView _tiers = null!, _gives = null!;
    readonly CameraPicture _view = null!;

    bool _mayRepeat; // true if the button was pressed for something that may repeat
    uint _shownTier; // the tier on view; 0 for the one that the hero wears

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () => ShowSample(tier: 3, star: 2, corner: 2)),
        ("step", static () => ShowSample(5, 5, 5)),
        ("late", static () => ShowSample(14, 1, 2)),
        ("first", static () => ShowSample(0, 0, 0)),
        ("early", static () => ShowSample(0, 0, 0, layer: 1)),
    ];

    static WingGrowth Growth => new(Hero);

    /// <summary>
    /// Corner 0 means that the next point is a star or a tier, which always succeeds. At the end of
    /// growth Next is null, and the comparison gives false.
    /// </summary>
    static bool IsFeedingNext => Growth.Next?._uCornerLevel > 0;

    /// <summary>True if the button repeats while it is held: only for feeding, and only without gems.</summary>
    static bool CanRepeat => IsFeedingNext && Growth.GemsForMissing == 0;

    public override void Show()
    {
        base.Show();
        _tiers.ScrollTo((int)_shownTier - 1);
    }

    public override void Hide()
    {
        base.Hide();
        // Makes the next Refresh start again from the tier that the hero wears.
        _shownTier = 0;
    }

    public override void Refresh()
    {
        // The floor of 1 keeps an existing tier on view when the hero wears none.
        if (_shownTier == 0)
            _shownTier = Math.Max(1, Hero.GetWingView());
        var figure = _view.Stand(IPlayer.PlainModel, size: .78f); // no skin, because it would hide the wings
        Hero.Dress(figure);
        // A tier's name, look and icon are taken from its first point, star 1 with corner 0.
        var wings = Data.GetWingData(_shownTier, uStarLevel: 1, uCornLevel: 0);
        figure.Wear("WING", wings?._prefab ?? "");
        (_name.Text, _about.Text) = (wings?.getName() ?? "", wings?.getDesc() ?? "");
        _tier["txt"].Text = Game.Texts.Format("8028", _shownTier);
        _power.Text = GameApplication.GetWholeTxt(Hero.GetFightVaule());
        for (int star = 0; star < _stars.Length; star++)
            _stars[star].Alpha = star < Hero._uWingStars ? 1 : UnreachedAlpha;
        for (int corner = 0; corner < _corners.Length; corner++)
            _corners[corner].Alpha = corner < Hero._uCornerLevel ? 1 : UnreachedAlpha;
        // WingGrowth.Wear checks only that the tier is reached; that it isn't worn already is
        // checked just here.
        _wear.Active = _shownTier <= Hero._uWingLevel && _shownTier != Hero.GetWingView();
        // The list ends at the configured highest tier, the same limit at which WingGrowth.Next
        // stops.
        _tiers.Count = (int)Data.GetGameConfig()._uWingMaxLv.data;
        ShowGains();
        ShowGrowth();
    }

    protected override void OnLaidOut()
    {
        _view.Add(new Dancing(_view));
        _tiers.FillCell = FillTier;
        // Recorded at the press, so that OnClickGrow can tell when the conditions have changed
        // during the hold.
        _grow.Pressed = _ => _mayRepeat = CanRepeat;
    }

    static void ShowSample(uint tier, uint star, uint corner, uint layer = WingData._WING_OPEN_MAPLEVEL_)
    {
        (Hero._uWingLevel, Hero._uWingStars, Hero._uCornerLevel, Hero._idWingView) = (tier, star, corner, tier);
        // The default layer is just deep enough to unlock the wings; the "early" sample passes 1
        // to show them locked.
        Hero._uMaxMapLevel.data = layer;
        Hero.GetReward(DataManager.GoldEye, 40, "sample");
        Windows.Show<uiWing>();
    }

    void FillTier(int index, Widget cell)
    {
        // Tiers count from 1, rows from 0.
        uint tier = (uint)index + 1;
        cell["icon"].Icon = Data.GetWingData(tier, uStarLevel: 1, uCornLevel: 0)?._strIcon;
        cell["icon"].Alpha = tier <= Hero._uWingLevel ? 1 : .4f;
        cell["lock"].Active = tier > Hero._uWingLevel;
        cell["worn"].Active = tier == Hero.GetWingView();
        cell["select"].Active = tier == _shownTier;
        ((Button)cell).Clicked = () => _shownTier = tier;
    }

    /// <summary>Shows all that the wings give, and what the next point of growth adds.</summary>
    void ShowGains()
    {
        var now = Hero.GetWingAttr();
        // The sum goes into a new RoleAttr, so that the current values stay intact for the
        // comparison. The next point's attributes come on top of them, as an increase and not as a
        // total. With no next point, both sides are equal.
        var then = new RoleAttr();
        then.Equip(now);
        if (Growth.Next is { } next)
            then.Equip(next._attr);
        _gives.Show(then, now);
    }

    void ShowGrowth()
    {
        var next = Growth.Next;
        _stones.Text = GameApplication.GetKMBTxt(Hero.GetItemAmount(DataManager.ArtisanStone));
        _eyes.Text = GameApplication.GetKMBTxt(Hero.GetItemAmount(DataManager.GoldEye));
        _gems.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        // The first reason that applies wins, and null means that the wings can grow here and now.
        // Missing material isn't a reason: it only turns the price red, since gems can replace it.
        string? obstacle = next is null ? "@wingsDone"
            : !Growth.IsUnlocked ? Game.Texts.Format("1281", WingData._WING_OPEN_MAPLEVEL_)
            : Hero._uWingLevel > 0 && Game.IsInGame ? "@wingsAtHome" // the first wings can also be made on a layer, where the player hears of them
            : null;
        bool feeds = obstacle is null && IsFeedingNext;
        _fed.Active = _chance.Active = feeds;
        _grow.Active = obstacle is null;
        _hint.Active = !feeds;
        _hint.Width = obstacle is null ? HintWidthBesideButton : HintWidthAlone;
        _hint.Say(obstacle ?? (Hero._uWingLevel == 0 ? "941000" : Hero._uWingStars == WingData._WING_STAR_MAX_LEVEL_ ? "@nextTier" : "@nextStar"));
        // The lambda reads _grow.Active, which is therefore set above. With no next point, no item
        // matches.
        _packs.LeadToPack(thing => _grow.Active && thing == next?._idUpgradeStarItem);
        if (next is null)
            return;
        long held = Hero.GetItemAmount(next._idUpgradeStarItem);
        _growLabel.Say(feeds ? "@feed" : Hero._uWingLevel == 0 ? "@makeWings" : Hero._uWingStars == WingData._WING_STAR_MAX_LEVEL_ ? "1321014" : "1225");
        _grow.RepeatInterval = CanRepeat ? .05f : 0;
        // A feeding try shows its price alone, while a star or tier shows what is held against
        // what is needed, as in 12/40.
        _price["txt"].Text = feeds ? $"{Growth.Price}" : $"{GameApplication.GetKMBTxt(held)}/{Growth.Price}";
        _price["txt"].RedIf(held < Growth.Price);
        _price["icon"].Icon = Data.GetItemData(next._idUpgradeStarItem)?._icon;
        if (!feeds)
            return;
        // The need already includes the hero's advantages and is the amount at which
        // WingGrowth.Feed can't fail. With 30 fed of 120, the bar is a quarter full.
        var odds = next._ListUpdateStar[0];
        uint fed = Hero._uCurWingLevelCost.data;
        (_fed.Fill, _fed.Text) = (fed / (float)odds._uStarNeedCnt, $"{fed}/{odds._uStarNeedCnt}");
        // The hint follows the share spent so far: .25 falls into a range from 0 to .5, whose end
        // is excluded.
        _chance.Say(odds.GetCurTips(fed).ToString());
    }

    void OnClickGrow()
    {
        // A press that began as a star, a tier or a payment with gems has _mayRepeat false and
        // passes.
        if (_mayRepeat && !CanRepeat)
            return; // a held button stops before it takes gems or the material for a step
        // The first wings can be made even while the switch for wing growth is off.
        if (!Windows.CheckSwitchFunction(GameSwitch._bSwitchWingLevel || Hero._uWingLevel == 0))
            return;
        Windows.Of<uiTip>().AskToPay(
            Hero._uWingLevel == 0 ? eCommonTipType.eCommonTipsOnekeyWingCompose
            : IsFeedingNext ? eCommonTipType.eCommonTipsOnekeyWingUpgradeStar
            : eCommonTipType.eCommonTipsOnekeyWingUpgradeStep, Growth.GemsForMissing, Grow);
    }

    /// <summary>
    /// The gems agreed to are passed on as an upper limit; WingGrowth.Grow works out the price
    /// again and does nothing if the hero can't pay.
    /// </summary>
    void Grow(long gems)
    {
        // Taken before the growth, which recalculates the hero's attributes, so that the notice
        // has the old value to compare with.
        long before = Hero.GetFightVaule();
        var outcome = Growth.Grow(gems);
        // Neither outcome changes the attributes, so there is no new fight value to show.
        if (outcome is WingGrowth.Outcome.Nothing or WingGrowth.Outcome.Fed)
        {
            Game.Sound.Interface.Ring("uiRecast"); // no overlap while the button is held
            return;
        }
        Windows.Of<uiNotify>().ShowFightValueChange(before);
        // The first wings count as Tier too, because tier 1 is above the hero's 0.
        if (outcome != WingGrowth.Outcome.Tier)
        {
            Game.Sound.Interface.Ring("levelupgrade");
            Windows.HintText(outcome == WingGrowth.Outcome.Corner ? "941007" : "1726");
            return;
        }
        // The view moves to the new tier even if the hero keeps wearing an older one by choice.
        _shownTier = Hero._uWingLevel;
        _tiers.ScrollTo((int)_shownTier - 1);
        Windows.Of<uiOffsale>().ShowGetWing(Hero.GetWingData()!);
    }

    void OnClickWear() => Growth.Wear(_shownTier);

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("1332", "1333");
}
