/*
 * Lets the player choose a path for the chosen slot and pay for attempts to raise its level. An
 * attempt runs from OnClickMakeItem, which demands a path and the material, through a permission
 * at higher levels and the question about gems to Enchant. A change of path runs from
 * OnClickSelectPath, with a question if it costs something, to OnClickChangePath. Level and path
 * are held by the hero, and ShowChosen reads them anew. Both routes change the hero first and show
 * the effects afterwards.
 */
namespace Gloamhold;

/// <summary>The enchanting bench: the player chooses one of two attributes for a gear slot, and tries to raise its level.</summary>
[Window(eUIGameWndType.eDialogEquipmentDemonType, Home = eUIGameWndType.eDialogBlacksmithType)]
public sealed class uiEquipmentDemon : SmithBench
{
    const float SpellSeconds = .8f;
    const uint OneLevelText = 1649, TwoLevelsText = 1650;

    readonly Widget _moneyTxt = null!, _gemTxt = null!, _circle = null!, _flash = null!, _now = null!, _to = null!, _then = null!, _one = null!, _two = null!;
    readonly Widget _note = null!, _costRow = null!, _txtCount = null!, _cost = null!, _top = null!, _odds = null!, _missing = null!;
    readonly Slot _demonItemSlot = null!;
    readonly Button _demonBtn = null!, _packs = null!;
    readonly Button[] _paths = null!;

    /// <summary>
    /// While an answer is pending, the back button and further attempts are blocked.
    /// </summary>
    readonly Permission _permission = new();

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("path", () =>
        {
            Array.ForEach(AllSlots, static place => Hero.ChangeEquimentDemon(place, IPlayer.NoDemon));
            Hero.GetReward(201069, 30, nameof(Samples), shows: false); // the material of the lowest levels
            Windows.Show(this);
        }),
        ("top", () =>
        {
            // Adds just what is missing to level 60: a slot at 45 gets 15 levels.
            Array.ForEach(AllSlots, static place => Hero.AddEquimentDemonLv(place, 60 - Hero.GetEnchantment(place)!._uLev));
            Windows.Show(this);
        }),
    ];

    public override bool CanOnPressBack() => !_permission.IsPending;

    protected override void OnLaidOut()
    {
        base.OnLaidOut();
        // The index of a card is the number of its path, the same number that Gain and
        // ChooseEnchantPath take.
        foreach (var (path, card) in _paths.Index())
            card.Clicked = () => OnClickSelectPath((uint)path);
    }

    protected override (uint Level, bool Ready) GetSlotState(uint place)
    {
        Hero.GetEquimentDemon(place, out uint level, out _);
        return (level, Hero.CanEnchant(place));
    }

    protected override void ShowChosen()
    {
        Hero.GetEquimentDemon(ChosenSlot, out uint level, out uint path);
        // Without a record for the slot, the window keeps what it showed before.
        if (Hero.GetEnchantment(ChosenSlot) is not { } step)
            return;
        // A null for the next level marks the top: it hides the costs and disables the button.
        var (one, two) = (Hero.GetNextEnchantment(ChosenSlot), Hero.GetNextEnchantment(ChosenSlot, 2));
        (_moneyTxt.Text, _gemTxt.Text) = (GameApplication.GetKMBTxt(Hero.GetMoney()), GameApplication.GetKMBTxt(Hero.GetGem()));
        foreach (var (i, card) in _paths.Index())
        {
            var (kind, value) = (level == 0 && one is not null ? one : step).Gain((uint)i); // at level 0 the cards show what the first level will bring
            (card["icon"].Icon, card["name"].Text, card["val"].Text) = (AttributeLines.IconOf(kind), RoleAttr.GetAttrName(kind).Trim(), RoleAttr.GetGain(kind, value));
            (card["active"].Active, card.Skin) = (i == path, i == path ? "card" : "carddim");
            // The price stays empty for the current path and for a free change, which
            // OnClickSelectPath makes without a question.
            card["price"].Text = i == path || step._ChangeConsume == 0 ? "" : PriceOfPath(step);
        }
        bool hasNext = one is not null;
        (_to.Active, _then.Active, _costRow.Active, _top.Active, _demonBtn.Enabled) = (hasNext, hasNext, hasNext, !hasNext, hasNext);
        (_now.Text, _then.Text) = (level.ToString(), (level + 1).ToString());
        (_one.Text, _two.Text) = (DescribeGain(OneLevelText, one), DescribeGain(TwoLevelsText, two));
        // Without a path the button is gold even if material is missing, because a click then only
        // points to the paths and spends nothing.
        _demonBtn.Skin = Hero.HasEnchantMaterial(ChosenSlot) || !Hero.HasEnchantPath(ChosenSlot) ? "gold" : "slate";
        // Has to come after _demonBtn.Enabled is set, because ShowCost reads it to decide whether
        // the gem price appears.
        ShowCost(step);
        _note.Text = SmithsWords ?? (Hero.HasEnchantPath(ChosenSlot) ? Game.Texts[WornItem is null ? "@noGearHere" : "@anyGearHere"] : Records.Text(1656));
        _odds.Text = !hasNext ? Records.Text(1118)
            : Hero.HasEnchantMaterial(ChosenSlot) ? Game.Texts.Format("@charmOdds", step.Odds)
            : Game.Texts.Format("@charmCarriers", Data.GetItemData(step._ConsumeID)?.getName());

        string DescribeGain(uint text, DemonData? next)
        {
            // Only paths 0 and 1 have a gain; a higher number means that none is chosen yet.
            if (next is null || path > 1)
                return "";
            var ((kind, currentValue), (nextKind, value)) = (step.Gain(path), next.Gain(path));
            // If the next step raises another attribute, the two values can't be compared, and the
            // whole new value counts as the gain.
            if (kind != nextKind)
                currentValue = 0;
            float shownGain = MathF.Floor(value) - MathF.Floor(currentValue); // the cards show whole numbers, and the difference has to match them
            // From 10.6 to 12.2 the cards go from 10 to 12, so the gain is shown as 2 and not as
            // 1.6. From 10.2 to 10.8 both show 10, and the exact difference of .6 is used so that
            // the gain doesn't read as zero.
            return Records.Text(text) + RoleAttr.GetAttrName(nextKind) + RoleAttr.GetGain(nextKind, shownGain > 0 ? shownGain : value - currentValue);
        }
    }

    static string PriceOfPath(DemonData step) => $"<icon=r{step._ChangeConsumeID}> {step._ChangeConsume}";

    void ShowCost(DemonData step)
    {
        uint need = step.GetConsumeCount(), gold = step._ConsumeCoin;
        long owned = Hero.GetItemAmount(step._ConsumeID), gems = Hero.GetMissingInGems((Resource.Gold, gold));
        _demonItemSlot.Show(step._ConsumeID, 1);
        _txtCount.Text = $"{GameApplication.GetKMBTxt(owned)}/{need}";
        _txtCount.RedIf(owned < need);
        _packs.LeadToPack(thing => thing == step._ConsumeID && owned < need);
        ShowCost(_cost, Resource.Gold, gold);
        _missing.Active = _demonBtn.Enabled && gems > 0 && Hero.HasEnchantMaterial(ChosenSlot); // gems can replace gold, but not the material
        _missing.ShowPrice(Resource.Gems, gems);
    }

    void OnClickMakeItem()
    {
        if (IsWorking || _permission.IsPending || !Windows.CheckSwitchFunction(GameSwitch._bSwitchDemon) || Hero.GetEnchantment(ChosenSlot) is not { } step)
            return;
        if (!Hero.HasEnchantPath(ChosenSlot))
        {
            AskForPath();
            return;
        }
        // Gems can't replace the material, so a lack of it ends the attempt before any question is
        // asked.
        if (Hero.Lacks(step._ConsumeID, step.GetConsumeCount()))
            return;
        // Compares the current level, not the one to be reached: with a limit of 30, a slot at 29
        // goes on directly and one at 30 needs the permission first.
        if (step._uLev < GameSwitch._equipmentDemonCheckLv)
            OnMakesureDemon();
        else
            _permission.Ask(nameof(OnMakesureDemon), OnMakesureDemon);
    }

    /// <summary>Enchants the chosen slot. If gold is missing, asks the player first whether he pays in gems.</summary>
    void OnMakesureDemon() =>
        Windows.Of<uiTip>().AskToPay(eCommonTipType.eCommonTipsOnekeyDemon, Hero.GetMissingInGems((Resource.Gold, Hero.GetEnchantment(ChosenSlot)!._ConsumeCoin)), Enchant);

    void Enchant(long gems)
    {
        long before = Hero.GetFightVaule();
        // Null means that no attempt took place, and nothing is shown. 0 is an attempt that
        // failed, and a higher number is the count of levels gained.
        if (Hero.Enchant(ChosenSlot, gems) is not { } gained)
            return;
        PlaySpell();
        ShowWork(SpellSeconds, Records.Text(gained > 0 ? 1105u : 1653), () =>
        {
            // Comes before the check for failure, so that the tool disappears after either
            // outcome.
            ToolPicture.Active = false;
            if (gained == 0)
            {
                ItemPicture.Shake(new(5, 0, 0), .3f).Real();
                return;
            }
            Sparks.Fly(ItemPicture, 14 * (int)gained, 0xFFFFFF, 0xE0A8FF, 0xA050FF, 0x7AE0FF);
            _flash.Flash(.4f);
            ItemPicture.ScaleBackFrom(1.25f, .35f);
            ShowPower(before);
        });
    }

    void PlaySpell()
    {
        Game.Sound.Interface.Play("uiDemon");
        (ToolPicture.Active, ToolPicture.Position, ToolPicture.Angles) = (true, new(110, -20, 0), default);
        // Four passes of .2 seconds fill the .8 seconds of the spell.
        ToolPicture.TurnTo(new(0, 0, 30), SpellSeconds / 4).Ease(Ease.InOutSine).PingPong(4).Real();
        _circle.ScaleBackFrom(.5f, SpellSeconds, Ease.InQuad);
        ItemPicture.Shake(new(3, 3, 0), SpellSeconds).Real();
    }

    void AskForPath()
    {
        Windows.HintText("1656", bad: true);
        foreach (var card in _paths)
            card.ScaleTo(1.08f, .16f).Ease(Ease.InOutSine).PingPong(4).Real();
    }

    void OnClickSelectPath(uint path)
    {
        Hero.GetEquimentDemon(ChosenSlot, out _, out uint now);
        // A click on the path that is already chosen does nothing, so it can't cost anything.
        if (IsWorking || now == path || Hero.GetEnchantment(ChosenSlot) is not { } step)
            return;
        if (step._ChangeConsume == 0)
            OnClickChangePath(path);
        else
            Windows.Of<uiTip>().Ask(new("@otherPath", "@otherPathFor", TipAnswer.YesOrNo, "@yes", "@no"), () => OnClickChangePath(path),
                words: [SlotName(ChosenSlot), RoleAttr.GetAttrName(step.Gain(path).Kind).Trim(), PriceOfPath(step)]);
    }

    void OnClickChangePath(uint path)
    {
        long before = Hero.GetFightVaule();
        if (!Hero.ChooseEnchantPath(ChosenSlot, path))
            return;
        // Reads the record after the change, for the new path. A value of 0 is left out, and the
        // message then names only the attribute.
        var (kind, value) = Hero.GetEnchantment(ChosenSlot)!.Gain(path);
        Game.Sound.Interface.Play("uiDemon");
        Windows.HintText(Game.Texts.Format("1702", SlotName(ChosenSlot), (RoleAttr.GetAttrName(kind) + (value > 0 ? RoleAttr.GetGain(kind, value) : "")).Trim()));
        ShowPower(before);
    }

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("1148", "1149");
}
