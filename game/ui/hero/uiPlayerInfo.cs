/*
 * Refresh fills the window anew from Hero: the figure, the level and experience, the worn gear,
 * and a line for each attribute in _primary. OnLaidOut makes the figure dance and ties the add
 * button of each line to Hero.AssignPoint. Both pair _points with _primary by position, so the two
 * must keep the same order. The OnClick methods explain the strengthening milestone and ask before
 * the given points are reset.
 */
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The hero with all that he wears, what he is able to do, and the points that a new level gives him.</summary>
[Window(eUIGameWndType.eDialogPlayerInfoType)]
public sealed class uiPlayerInfo : HeroPage
{
    /// <summary>What points can be given to, and the text that names it.</summary>
    static readonly (eRoleAttr Attribute, uint Name)[] _primary =
        [(eRoleAttr.eRAStrAttrVal, 1033), (eRoleAttr.eRAVitAttrVal, 1036), (eRoleAttr.eRAAgiAttrVal, 1035), (eRoleAttr.eRAIntAttrVal, 1034)];

    readonly Widget _builds = null!, _wings = null!, _skins = null!, _skin = null!, _name = null!, _level = null!, _power = null!, _free = null!, _milestone = null!;
    readonly Widget[] _points = null!;
    readonly Button _reset = null!;
    readonly ProgressBar _exp = null!;
    readonly CameraPicture _view = null!;
    readonly Slot[] _worn = null!;
    readonly ListView _attributes = null!;

    public override IEnumerable<(string Name, Action Show)> Samples => [.. base.Samples, ("milestone", OnClickMilestone)];

    public override void Refresh()
    {
        Hero.Dress(_view.Stand(Hero.GetViewModel(), size: .7f));
        _builds.Active = Hero.CanHaveSnapshots;
        _wings.Active = Hero.GetMaxMapLev() >= WingData._WING_OPEN_MAPLEVEL_;
        _skins.Active = Hero.CanChangeSkin;
        // Math.Max makes PlainSkin the lowest id that is looked up, so a smaller _curSkin still
        // gets the plain skin's icon.
        _skin.Icon = Data.GetSkinData(Math.Max(Hero._curSkin.data, IPlayer.PlainSkin))?._icon;
        _name.Text = Hero.GetName();
        _level.Text = Phrases.Level(Hero.GetLevel());
        _power.Text = GameApplication.GetWholeTxt(Hero.GetFightVaule());
        (_exp.Fill, _exp.Text) = (Hero.GetExpRate(), Hero.IsOnTop ? "" : $"{GameApplication.GetWholeTxt(Hero.GetExp())} / {GameApplication.GetWholeTxt(Hero.GetNeedExp())}");
        // These subtypes are compared with slot indices below, so the order of _worn has to follow
        // the numbers of _subType.
        int[] better = [.. Hero.BetterGear.Select(static gear => (int)gear._itemData!._subType)];
        foreach (var (place, slot) in _worn.Index())
        {
            slot.ShowWorn(Hero, place);
            slot.Mark("better", better.Contains(place)); // it lies in his bag
            // Refresh can run many times; ??= keeps the first handler, which stays right because
            // the index of a slot fixes its place.
            slot.Clicked ??= () => Windows.Of<uiSlotSelectFilter>().PickGear(place);
        }
        (_milestone.Active, _milestone["reached"].Text) = (Enumerable.Range(0, IPlayer.Slots).Any(static place => Hero.GetEquipmentStrengthen((uint)place) > 0), $"+{Hero.GetCurStrengthenAddonData()?.lv ?? 0}");
        _attributes.ShowAbilities(Hero);
        uint free = Hero._uLeaveAttrPoints.data;
        _free.Text = Game.Texts.Format("@freePoints", free);
        _reset.Active = Hero.HasGivenPoints;
        foreach (var (line, (attribute, name)) in _points.Zip(_primary))
        {
            line["name"].Text = Records.Text(name).Trim();
            line["gives"].Text = Gives(attribute);
            line["val"].Text = Value(attribute).ToString();
            line["add"].Active = free > 0;
        }
    }

    protected override void OnLaidOut()
    {
        _view.Add(new Dancing(_view));
        foreach (var (line, (attribute, _)) in _points.Zip(_primary))
            line["add"].Clicked = () => Hero.AssignPoint(attribute);
    }

    /// <summary>What his ten places bring together since the smith was at all of them, and what comes next.</summary>
    void OnClickMilestone()
    {
        // Without a bonus yet, held is null and the next step is sought from level 0. OfType drops
        // whichever of the two is null, so the text has one line then, and two when both exist.
        var held = Hero.GetCurStrengthenAddonData();
        var steps = new[] { held, Data.GetNextStrengthenAddonData(held?.lv ?? 0) }.OfType<StrengthenAddonData>();
        Windows.Of<uiExplanation>().ShowSystemExplain("@strengthen", string.Join('\n', steps.Select(static step => Game.Texts.Format("@labelled", Game.Texts.Format("@allTenAt", step.lv), step.Gifts))));
    }

    /// <summary>The first time costs nothing.</summary>
    void OnClickResetPoints()
    {
        var look = TipLook.All[eCommonTipType.eCommonTipsResetAttrPoint];
        // While the flag is false, the question shows text 1416 and the price is 0; otherwise the
        // price comes from the game config. The with expression makes a copy, so the entry in
        // TipLook.All keeps its own text.
        bool first = !Hero._firstTimeResetAttrPoints;
        Windows.Of<uiTip>().Ask(first ? look with { Text = "1416" } : look, Hero.ResetAttrPoint, price: first ? 0 : Data.GetGameConfig()._uResetAttrOrSkillCostGem.data, source: nameof(OnClickResetPoints));
    }

    /// <summary>What the next point brings, in few signs.</summary>
    static string Gives(eRoleAttr attribute) => string.Join("  ", IPlayer.GainsOf(attribute).Where(static gain => gain.Kind is not (eRoleAttr.eRAAttackMinVal or eRoleAttr.eRAHpRecovery or eRoleAttr.eRAMpRecovery))
        .Select(static gain => $"<icon={AttributeLines.IconOf(gain.Kind)}>{RoleAttr.GetGain(gain.Kind, gain.Value)}"));

    /// <summary>
    /// Intellect is the default arm, so a further attribute in _primary needs an arm of its own
    /// here, or its line would show intellect.
    /// </summary>
    static int Value(eRoleAttr attribute) => attribute switch
    {
        eRoleAttr.eRAStrAttrVal => Hero.GetStrengthVal(),
        eRoleAttr.eRAVitAttrVal => Hero.GetVitalityVal(),
        eRoleAttr.eRAAgiAttrVal => Hero.GetAgillityVal(),
        _ => Hero.GetIntellectVal(),
    };
}
