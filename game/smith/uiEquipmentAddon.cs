/*
 * Shows the next strengthening step of the chosen slot with its price, and carries it out. A click
 * goes through OnClickMake, which asks first if the worn gear can't use the step, then AskToPay,
 * which works out the missing price in gems, and then Strike, which changes the hero. The hammer
 * blows only play out a result that is already fixed. ShowChosen derives the display from the
 * hero's state each time, and ShowGoal adds the progress over all slots.
 */
namespace Gloamhold;

/// <summary>The anvil, at which gear slots are strengthened. It also shows the bonus for strengthening all ten.</summary>
[Window(eUIGameWndType.eDialogEquipmentAddonType, Home = eUIGameWndType.eDialogBlacksmithType)]
public sealed class uiEquipmentAddon : SmithBench
{
    const float SwingSeconds = .18f, SecondHitDelay = .27f, ToolFadeSeconds = .2f; // the forging sound contains two blows
    const float RepeatSeconds = .3f;
    const uint WarningColour = 0xFFC04A;

    static readonly TipLook _aheadQuestion = new("@strengthen", "@strikeAhead", TipAnswer.YesOrNo, "@strengthenIt", "@no", HasCheckBox: true);

    /// <summary>
    /// The index ties these to the widgets: OnLaidOut gives cost i the metal i for clicks, while
    /// ShowChosen fills cost i from part i of the price. The price therefore has to list its parts
    /// in this order.
    /// </summary>
    static readonly uint[] _metals = [Resource.Iron, Resource.Copper, Resource.Silver, Resource.Gold];

    readonly Widget _now = null!, _to = null!, _then = null!, _note = null!, _costRow = null!, _top = null!, _goal = null!, _prize = null!, _missing = null!, _flash = null!, _gems = null!;
    readonly Widget[] _stores = null!, _costs = null!;
    readonly ListView _gains = null!;
    readonly ProgressBar _reached = null!;
    readonly Button _btnStrengthen = null!, _packs = null!;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("short", () => ShowSample(60)),
        ("top", () => ShowSample(140)),
    ];

    /// <summary>True if the gear in the chosen slot can't use the next step. It would only help once the hero wears better gear there.</summary>
    bool ExceedsGear => Hero.GetEquipmentStrengthen(ChosenSlot) >= WornItem?._strengthenMax;

    void ShowSample(uint level)
    {
        foreach (uint place in AllSlots)
            Hero.SetEquipmentStrengthen(place, level);
        Windows.Show(this);
    }

    protected override void OnLaidOut()
    {
        base.OnLaidOut();
        foreach (var (i, cost) in _costs.Index())
            cost.Clicked = () => ShowMetalSource(_metals[i]);
    }

    protected override (uint Level, bool Ready) GetSlotState(uint place) => (Hero.GetEquipmentStrengthen(place), Hero.CanStrengthen(place));

    protected override void ShowChosen()
    {
        uint level = Hero.GetEquipmentStrengthen(ChosenSlot);
        // An empty price means that there is no further step; the lines below then hide the next
        // level and the costs, and show the top notice instead.
        var price = Hero.GetStrengthenPrice(ChosenSlot);
        long gems = Hero.GetMissingInGems(price);
        foreach (var (store, metal) in _stores.Zip(_metals))
        {
            long held = Hero.GetItemAmount(metal);
            store.Text = GameApplication.GetKMBTxt(held);
            ((Widget)store.Parent!).Active = held > 0 || metal == Resource.Gold || price.Any(part => part.Id == metal && part.Count > 0); // a new hero sees no metal yet
        }
        _gems.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        (_to.Active, _then.Active, _costRow.Active, _top.Active) = (price.Length > 0, price.Length > 0, price.Length > 0, price.Length == 0);
        (_now.Text, _then.Text) = (level.ToString(), (level + 1).ToString());
        _packs.LeadToPack(thing => Array.Exists(price, part => part.Id == thing && Hero.GetItemAmount(thing) < part.Count));
        // Levels beyond the limit of the gear add nothing. With a limit of 40 and a slot at 45,
        // both columns show the gains of level 40, so no rise is promised. With no gear worn,
        // ExceedsGear is false, because a comparison with null is, and the level of the slot
        // counts.
        uint usableLevel = ExceedsGear ? WornItem!._strengthenMax : level;
        _gains.Show(GetGains(usableLevel + (price.Length > 0 && !ExceedsGear ? 1u : 0)), GetGains(usableLevel));
        // Zip ends with the shorter list, so an empty price leaves the cost widgets as they were;
        // they are out of sight then, because _costRow is off.
        foreach (var (cost, (metal, count)) in _costs.Zip(price))
        {
            cost.Active = count > 0;
            ShowCost(cost, metal, count);
        }
        (_note.Text, _note.TextColour) = (GetNote(price), ExceedsGear ? Colour.Of(WarningColour) : null);
        (_btnStrengthen.Enabled, _btnStrengthen.Skin) = (price.Length > 0, ExceedsGear ? "slate" : "gold");
        _btnStrengthen.RepeatInterval = ExceedsGear || gems > 0 ? 0 : RepeatSeconds; // no repeats if gems are needed: the player decides about each step
        _missing.Active = gems > 0;
        _missing.ShowPrice(Resource.Gems, gems);
        ShowGoal();
    }

    /// <summary>
    /// Adds the record of the level to fresh attributes; a level without a record leaves them
    /// untouched, so ShowChosen needs no null check.
    /// </summary>
    RoleAttr GetGains(uint level)
    {
        var gains = new RoleAttr();
        Data.GetStrengthenData(ChosenSlot, level)?.AddTo(gains);
        return gains;
    }

    /// <summary>Returns what prevents the next step, or what the smith says about the last one.</summary>
    string GetNote((uint Id, long Count)[] price)
    {
        // The order sets the priority: the first metal that runs short, then the empty slot, then
        // the limit of the gear. The smith's words appear only if none of these applies.
        foreach (var (metal, count) in price)
            if (Hero.GetItemAmount(metal) < count)
                return GetSourceText(metal);
        if (WornItem is null)
            return Game.Texts["@noGearHere"];
        return ExceedsGear ? Game.Texts.Format("@gearHolds", WornItem.getName(), WornItem._strengthenMax) : SmithsWords ?? Game.Texts["@anyGearHere"];
    }

    static string GetSourceText(uint metal)
    {
        if (metal == Resource.Gold)
            return Game.Texts["@goldIsBelow"];
        // First throws if no mine yields the metal, so each metal in a price, other than gold,
        // needs a mine.
        var mine = Hero.Mines.First(mine => mine.Metal == metal);
        string name = Data.GetItemData(metal)!.getName();
        return mine._uMineFieldAmount > 0 ? Game.Texts.Format("@mineDigsMore", name) : Game.Texts.Format("@veinHasIt", name, Hero.GetNextVein(mine.Type));
    }

    /// <summary>Shows the next bonus for strengthening all ten slots, and the progress towards it.</summary>
    void ShowGoal()
    {
        var held = Hero.GetCurStrengthenAddonData();
        // Without a bonus so far, the search starts from level 0. After the last goal the reached
        // one stands in for it, and the prize is then shown without a comparison.
        var goal = Data.GetNextStrengthenAddonData(held?.lv ?? 0) ?? held;
        if (goal is null)
            return;
        // A slot counts only up to the goal, so a surplus can't make up for a slot that lags
        // behind. For a goal of 20 with two slots at 25 and eight at 15, this gives 2 * 20 + 8 *
        // 15 = 160 of 200 steps.
        long reachedSteps = AllSlots.Sum(place => Math.Min(goal.lv, Hero.GetEquipmentStrengthen(place))), neededSteps = goal.lv * AllSlots.Length;
        _goal.Text = Game.Texts.Format("@allTenAt", goal.lv);
        _prize.Text = held is null || held == goal ? goal.BonusText : string.Join("  ", AttributeLines.KindsOf(goal.attr, other: null)
            .Select(kind => $"{held.attr.GetDesc(kind, bPre: true)} → {goal.attr.GetDesc(kind, bPre: false)}").Concat(goal.AdvantageTexts));
        (_reached.Fill, _reached.Text) = (reachedSteps / (float)neededSteps, $"{reachedSteps}/{neededSteps}");
    }

    /// <summary>Opens the mine, where metal comes from. Gold has no such window.</summary>
    static void ShowMetalSource(uint metal)
    {
        if (metal != Resource.Gold)
            Windows.Show<uiMine>();
    }

    void OnClickMake()
    {
        if (IsWorking || !Windows.CheckSwitchFunction(GameSwitch._bSwitchStrengThen))
            return;
        if (ExceedsGear)
            Windows.Of<uiTip>().Ask(_aheadQuestion, AskToPay, words: [WornItem!.getName(), WornItem._strengthenMax]);
        else
            AskToPay();
    }

    /// <summary>
    /// The gems are worked out here, after any question about the gear, so that they match the
    /// hero's stock at this moment.
    /// </summary>
    void AskToPay() => Windows.Of<uiTip>().AskToPay(eCommonTipType.eCommonTipsOnkeyStrengthen, Hero.GetMissingInGems(Hero.GetStrengthenPrice(ChosenSlot)), Strike);

    void Strike(long gems)
    {
        // Has to be read before Strengthen, because ShowPower compares with the value from before
        // the change.
        long before = Hero.GetFightVaule();
        if (!Hero.Strengthen(ChosenSlot, gems))
            return;
        SwingHammer();
        // The wait equals the time of the hammer's swing, so Hit comes as the hammer lands.
        ShowWork(SwingSeconds, Records.Text(1104), () =>
        {
            Hit();
            ShowPower(before);
        });
    }

    void SwingHammer()
    {
        (ToolPicture.Active, ToolPicture.Alpha, ToolPicture.Position, ToolPicture.Angles) = (true, 1, new(120, -10, 0), new(0, 0, -50));
        ToolPicture.MoveTo(new(64, -84, 0), SwingSeconds).Ease(Ease.InQuad).Real();
        ToolPicture.TurnTo(new(0, 0, 18), SwingSeconds).Ease(Ease.InQuad).Real();
    }

    void Hit()
    {
        Game.Sound.Interface.Play("uiForging");
        Sparks.Fly(ItemPicture, 22, 0xFFF3B0, 0xFFC04A, 0xFF7A1E);
        Light.Shake(new(7, 5, 0), .25f).Real();
        _flash.Flash(.3f);
        ItemPicture.Scale = new(1.16f, .84f, 1);
        ItemPicture.ScaleTo(1, .3f).Ease(Ease.OutBack).Real();
        _now.ScaleBackFrom(1.5f, .3f);
        _then.ScaleBackFrom(1.5f, .3f);
        // The tool rises for half of SecondHitDelay and falls for the other half, .135 seconds
        // each, so that HitAgain meets the second blow in the sound.
        ToolPicture.TurnTo(new(0, 0, -18), SecondHitDelay / 2).Ease(Ease.OutQuad).Real().JumpIfHidden()
            .Then(() => ToolPicture.TurnTo(new(0, 0, 18), SecondHitDelay / 2).Ease(Ease.InQuad).Real().JumpIfHidden().Then(HitAgain));
    }

    void HitAgain()
    {
        Sparks.Fly(ItemPicture, 8, 0xFFF3B0, 0xFF7A1E);
        // The tool is only made transparent here, which is why SwingHammer sets its alpha back to
        // 1.
        ToolPicture.FadeTo(0, ToolFadeSeconds).Real().JumpIfHidden();
    }

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("1150", "1151");
}
