namespace Gloamhold;

/// <summary>The anvil, at which gear slots are strengthened. It also shows the bonus for strengthening all ten.</summary>
[Window(eUIGameWndType.eDialogEquipmentAddonType, Home = eUIGameWndType.eDialogBlacksmithType)]
public sealed class uiEquipmentAddon : SmithBench
{
    const float Raise = .18f, Echo = .27f, Rest = .2f; // seconds; the sound contains a second blow
    const float Pace = .3f;
    const uint Idle = 0xFFC04A;

    static readonly TipLook _ahead = new("@strengthen", "@strikeAhead", TipAnswer.YesOrNo, "@strengthenIt", "@no", Box: true);

    static readonly uint[] _metals = [Resource.Iron, Resource.Copper, Resource.Silver, Resource.Gold];

    readonly Widget _now = null!, _to = null!, _then = null!, _note = null!, _costRow = null!, _top = null!, _goal = null!, _prize = null!, _missing = null!, _flash = null!, _gems = null!;
    readonly Widget[] _stores = null!, _costs = null!;
    readonly ListView _gains = null!;
    readonly ProgressBar _reached = null!;
    readonly Button _btnStrengthen = null!, _packs = null!;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("short", () => ShowAt(60)),
        ("top", () => ShowAt(140)),
    ];

    /// <summary>True if the gear in the chosen slot can't use the next step, so that the hero would pay for better gear to come.</summary>
    bool IsAhead => Hero.GetEquipmentStrengthen(Chosen) >= Worn?._strengthenMax;

    void ShowAt(uint level)
    {
        foreach (uint place in Places)
            Hero.SetEquipmentStrengthen(place, level);
        Windows.Show(this);
    }

    protected override void OnLaidOut()
    {
        base.OnLaidOut();
        foreach (var (i, cost) in _costs.Index())
            cost.Clicked = () => AskFor(_metals[i]);
    }

    protected override (uint Level, bool Ready) StateOf(uint place) => (Hero.GetEquipmentStrengthen(place), Hero.CanStrengthen(place));

    protected override void ShowChosen()
    {
        uint level = Hero.GetEquipmentStrengthen(Chosen);
        var price = Hero.GetStrengthenPrice(Chosen);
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
        uint counts = IsAhead ? Worn!._strengthenMax : level;
        _gains.Show(Gains(counts + (price.Length > 0 && !IsAhead ? 1u : 0)), Gains(counts));
        foreach (var (cost, (metal, count)) in _costs.Zip(price))
        {
            cost.Active = count > 0;
            ShowCost(cost, metal, count);
        }
        (_note.Text, _note.TextColour) = (Note(price), IsAhead ? Colour.Of(Idle) : null);
        (_btnStrengthen.Enabled, _btnStrengthen.Skin) = (price.Length > 0, IsAhead ? "slate" : "gold");
        _btnStrengthen.Repeats = IsAhead || gems > 0 ? 0 : Pace; // no repeats if gems are needed: the player decides about each step
        _missing.Active = gems > 0;
        _missing.ShowPrice(Resource.Gems, gems);
        ShowGoal();
    }

    RoleAttr Gains(uint level)
    {
        var gains = new RoleAttr();
        Data.GetStrengthenData(Chosen, level)?.AddTo(gains);
        return gains;
    }

    /// <summary>Returns what prevents the next step, or what the smith says about the last one.</summary>
    string Note((uint Id, long Count)[] price)
    {
        foreach (var (metal, count) in price)
            if (Hero.GetItemAmount(metal) < count)
                return WhereFrom(metal);
        if (Worn is null)
            return Game.Texts["@noGearHere"];
        return IsAhead ? Game.Texts.Format("@gearHolds", Worn.getName(), Worn._strengthenMax) : Verdict ?? Game.Texts["@anyGearHere"];
    }

    static string WhereFrom(uint metal)
    {
        if (metal == Resource.Gold)
            return Game.Texts["@goldIsBelow"];
        var mine = Hero.Mines.First(mine => mine.Metal == metal);
        string name = Data.GetItemData(metal)!.getName();
        return mine._uMineFieldAmount > 0 ? Game.Texts.Format("@mineDigsMore", name) : Game.Texts.Format("@veinHasIt", name, Hero.GetNextVein(mine.Type));
    }

    /// <summary>Shows the next bonus for strengthening all ten slots, and the progress towards it.</summary>
    void ShowGoal()
    {
        var held = Hero.GetCurStrengthenAddonData();
        var goal = Data.GetNextStrengthenAddonData(held?.lv ?? 0) ?? held;
        if (goal is null)
            return;
        long there = Places.Sum(place => Math.Min(goal.lv, Hero.GetEquipmentStrengthen(place))), all = goal.lv * Places.Length;
        _goal.Text = Game.Texts.Format("@allTenAt", goal.lv);
        _prize.Text = held is null || held == goal ? goal.Gifts : string.Join("  ", AttributeLines.KindsOf(goal.attr, null)
            .Select(kind => $"{held.attr.GetDesc(kind, true)} → {goal.attr.GetDesc(kind, false)}").Concat(goal.Perks));
        (_reached.Fill, _reached.Text) = (there / (float)all, $"{there}/{all}");
    }

    /// <summary>Opens the mine, where metal comes from. Gold has no such window.</summary>
    static void AskFor(uint metal)
    {
        if (metal != Resource.Gold)
            Windows.Show<uiMine>();
    }

    void OnClickMake()
    {
        if (IsWorking || !Windows.CheckSwitchFunction(GameSwitch._bSwitchStrengThen))
            return;
        if (IsAhead)
            Windows.Of<uiTip>().Ask(_ahead, AskToPay, words: [Worn!.getName(), Worn._strengthenMax]);
        else
            AskToPay();
    }

    void AskToPay() => Windows.Of<uiTip>().AskToPay(eCommonTipType.eCommonTipsOnkeyStrengthen, Hero.GetMissingInGems(Hero.GetStrengthenPrice(Chosen)), Strike);

    void Strike(long gems)
    {
        long before = Hero.GetFightVaule();
        if (!Hero.Strengthen(Chosen, gems))
            return;
        Swing();
        Work(Raise, Records.Text(1104), () =>
        {
            Hit();
            ShowPower(before);
        });
    }

    void Swing()
    {
        (Tool.Active, Tool.Alpha, Tool.Position, Tool.Angles) = (true, 1, new(120, -10, 0), new(0, 0, -50));
        Tool.MoveTo(new(64, -84, 0), Raise).Ease(Ease.InQuad).Real();
        Tool.TurnTo(new(0, 0, 18), Raise).Ease(Ease.InQuad).Real();
    }

    /// <summary>Shows the first blow, and then the smaller second one.</summary>
    void Hit()
    {
        Game.Sound.Interface.Play("uiForging");
        Sparks.Fly(Thing, 22, 0xFFF3B0, 0xFFC04A, 0xFF7A1E);
        Light.Shake(new(7, 5, 0), .25f).Real();
        _flash.Flash(.3f);
        Thing.Scale = new(1.16f, .84f, 1);
        Thing.ScaleTo(1, .3f).Ease(Ease.OutBack).Real();
        _now.Leap(1.5f, .3f);
        _then.Leap(1.5f, .3f);
        Tool.TurnTo(new(0, 0, -18), Echo / 2).Ease(Ease.OutQuad).Real().JumpIfHidden()
            .Then(() => Tool.TurnTo(new(0, 0, 18), Echo / 2).Ease(Ease.InQuad).Real().JumpIfHidden().Then(HitAgain));
    }

    void HitAgain()
    {
        Sparks.Fly(Thing, 8, 0xFFF3B0, 0xFF7A1E);
        Tool.FadeTo(0, Rest).Real().JumpIfHidden();
    }

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("1150", "1151");
}
