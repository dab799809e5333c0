/*
 * Shows the hero's current state and lets the player try out attribute points before they are
 * spent. Placed points live in _placedPoints, with one count for each row of _primary. The row
 * buttons change them through PlacePoint, which redraws nothing itself, and ShowPoints previews
 * their effect. They reach the hero through ConfirmPoints, called either by OnClickKeep or by the
 * question that Hide asks. Refresh derives the display from Hero and these counts, so it can be
 * repeated without losing placed points that still fit.
 */
namespace Gloamhold;

/// <summary>The window of the hero: his gear, his attributes, and the points that a new level brings.</summary>
[Window(eUIGameWndType.eDialogPlayerInfoType)]
public sealed class uiPlayerInfo : HeroPage
{
    /// <summary>The attributes to which points can be assigned, with the text ids of their names.</summary>
    static readonly (eRoleAttr Attribute, uint Name)[] _primary =
        [(eRoleAttr.eRAStrAttrVal, 1033), (eRoleAttr.eRAVitAttrVal, 1036), (eRoleAttr.eRAAgiAttrVal, 1035), (eRoleAttr.eRAIntAttrVal, 1034)];

    /// <summary>
    /// This class never assigns these fields, so they must be filled from outside before OnLaidOut
    /// and Refresh use them.
    /// </summary>
    readonly Widget _builds = null!, _build = null!, _skins = null!, _skin = null!, _name = null!, _level = null!, _power = null!, _free = null!, _milestone = null!;
    /// <summary>
    /// Row i belongs to _primary[i] and _placedPoints[i], so there must not be more rows here than
    /// entries in _primary.
    /// </summary>
    readonly Widget[] _points = null!;
    readonly Button _reset = null!, _keep = null!;
    readonly ProgressBar _exp = null!;
    readonly CameraPicture _view = null!;
    readonly Slot[] _worn = null!;
    readonly ListView _attributes = null!;

    /// <summary>Points that the player has placed but not confirmed yet, by row.</summary>
    readonly int[] _placedPoints = new int[_primary.Length];

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("milestone", OnClickMilestone),
        ("points", () =>
        {
            (Hero._uLeaveAttrPoints.data, _placedPoints[0], _placedPoints[2]) = (120, 80, 30);
            // Two builds are kept because Refresh shows a build's name only if there is more than
            // one.
            Hero.KeepSnapshot(0);
            Hero.KeepSnapshot(1);
            Windows.Show(this);
        }),
    ];

    (eRoleAttr, uint)[] PlacedPoints => [.. _primary.Zip(_placedPoints, static (line, count) => (line.Attribute, (uint)count))];

    /// <summary>
    /// With 120 free points, and 80 and 30 placed, 10 are left. The result goes below zero if the
    /// hero's free points shrink after some were placed; ShowPoints handles that.
    /// </summary>
    long PointsLeft => Hero._uLeaveAttrPoints.data - _placedPoints.Sum();

    public override void Refresh()
    {
        Hero.Dress(_view.Stand(Hero.GetViewModel(), size: .7f));
        _builds.Active = Hero.CanHaveSnapshots;
        _build.Text = Hero._arrSnapshot is { Count: > 1 } builds ? Markup.Escape(builds.ElementAtOrDefault((int)Hero._curSnapshot.data)?._name ?? "") : ""; // a single build needs no name
        _skins.Active = Hero.CanChangeSkin;
        _skin.Icon = Data.GetSkinData(Math.Max(Hero._curSkin.data, IPlayer.PlainSkin))?._icon;
        _name.Text = Hero.GetName();
        _level.Text = Phrases.Level(Hero.GetLevel());
        _power.Text = GameApplication.GetWholeTxt(Hero.GetFightVaule());
        (_exp.Fill, _exp.Text) = (Hero.GetExpRate(), Hero.IsMaxLevel ? "" : $"{GameApplication.GetWholeTxt(Hero.GetExp())} / {GameApplication.GetWholeTxt(Hero.GetNeedExp())}");
        // The _subType of a piece is compared with the slot's position below, so _worn has to be
        // in the order of those numbers.
        int[] better = [.. Hero.BetterGear.Select(static gear => (int)gear._itemData!._subType)];
        foreach (var (place, slot) in _worn.Index())
        {
            slot.ShowWorn(Hero, place);
            slot.Mark("better", better.Contains(place)); // the bag holds better gear for this slot
            // Set only while the slot has no handler, so repeated refreshes don't replace it. Each
            // pass has its own place, so each slot opens the list for itself.
            slot.Clicked ??= () => Windows.Of<uiSlotSelectFilter>().ShowGearFor(place);
        }
        // One strengthened slot is enough to show the button, so it can be there before any step
        // is reached; its text is empty then.
        _milestone.Active = Enumerable.Range(0, IPlayer.GearSlots).Any(static place => Hero.GetEquipmentStrengthen((uint)place) > 0);
        _milestone["reached"].Text = Hero.GetCurStrengthenAddonData() is { } reached ? $"+{reached.lv}" : "";
        ShowPoints();
    }

    /// <summary>Asks whether to assign the placed points, but not if a fight has begun.</summary>
    public override void Hide()
    {
        base.Hide();
        // This is a new array, taken before the counts are cleared. The answer to the question
        // comes later and would otherwise find only zeros.
        var points = PlacedPoints;
        bool asks = _placedPoints.Sum() > 0 && Game.Fight is null;
        // Cleared whatever the answer will be, so the window opens without placed points next
        // time.
        Array.Clear(_placedPoints);
        if (asks)
            Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsLeaveWithoutAssignAttrPoint, () => ConfirmPoints(points));
    }

    protected override void OnLaidOut()
    {
        _view.Add(new Dancing(_view));
        foreach (var (index, line) in _points.Index())
        {
            line["add"].Clicked = () => PlacePoint(index, 1);
            line["dec"].Clicked = () => PlacePoint(index, -1);
        }
    }

    void ShowPoints()
    {
        // Drops all placed points instead of trimming them: with 110 placed and only 50 free now,
        // PointsLeft is -60 and every row returns to 0. This has to come before the sum below is
        // taken.
        if (PointsLeft < 0)
            Array.Clear(_placedPoints); // the hero has changed to another build meanwhile
        bool placed = _placedPoints.Sum() > 0;
        _attributes.ShowAbilities(Hero, placed ? Hero.PreviewAttributes(PlacedPoints) : null);
        _free.Text = Game.Texts.Format("@freePoints", PointsLeft);
        (_keep.Active, _reset.Active) = (placed, Hero.HasGivenPoints);
        foreach (var (index, line) in _points.Index())
        {
            var ((attribute, name), count) = (_primary[index], _placedPoints[index]);
            line["name"].Text = Records.Text(name).Trim();
            // A row without placed points shows what one point would bring; a row with 30 shows
            // the gain of all 30.
            line["gives"].Text = GainText(attribute, Math.Max(1, count));
            // Shows the value as it would be after confirming, because the hero himself doesn't
            // have the placed points yet.
            line["val"].Text = (Value(attribute) + count).ToString();
            line["val"].TextColour = line["gives"].TextColour = SignalColours.Of(count);
            (line["dec"].Active, line["add"].Active) = (count > 0, PointsLeft > 0);
        }
    }

    void PlacePoint(int line, int more)
    {
        // Keeps every count at 0 or more and the sum within the free points. Comparing with 0 is
        // enough because more is 1 or -1.
        if (more > 0 ? PointsLeft == 0 : _placedPoints[line] == 0)
            return;
        _placedPoints[line] += more;
        Game.Sound.Interface.Play("uiChangeResCount");
    }

    void OnClickKeep()
    {
        ConfirmPoints(PlacedPoints);
        Array.Clear(_placedPoints);
    }

    static void ConfirmPoints((eRoleAttr, uint)[] points)
    {
        // Read first, because assigning the points changes the power and the notice needs the old
        // value.
        long before = Hero.GetFightVaule();
        if (Hero.AssignPoints(points))
            Windows.Of<uiNotify>().ShowFightValueChange(before);
    }

    /// <summary>Shows the bonus for the strengthening step that all ten gear slots have reached, and the next one.</summary>
    void OnClickMilestone()
    {
        var held = Hero.GetCurStrengthenAddonData();
        // OfType drops a null. Without a held step, the search starts from 0 and one line remains;
        // without a next step, only the held one is shown.
        var steps = new[] { held, Data.GetNextStrengthenAddonData(held?.lv ?? 0) }.OfType<StrengthenAddonData>();
        var lines = steps.Select(static step => Game.Texts.Format("@labelled", Game.Texts.Format("@allTenAt", step.lv), step.BonusText));
        Windows.Of<uiExplanation>().ShowSystemExplain("@strengthen", string.Join('\n', lines));
    }

    void OnClickResetPoints()
    {
        var look = TipLook.All[eCommonTipType.eCommonTipsResetAttrPoint];
        long price = Hero.PointResetPrice;
        // The copy made by "with" changes the text for a free reset and leaves the shared entry in
        // TipLook.All as it is.
        Windows.Of<uiTip>().Ask(price == 0 ? look with { Text = "1416" } : look, Reset, price: price);
    }

    void Reset()
    {
        // If the purchase fails, the placed points stay.
        if (Hero.BuyPointsBack())
            Array.Clear(_placedPoints);
    }

    /// <summary>Returns what points in an attribute bring, as icons with numbers.</summary>
    static string GainText(eRoleAttr attribute, int points) => string.Join("  ", IPlayer.GainsOf(attribute)
        .Where(static gain => gain.Kind is not (eRoleAttr.eRAAttackMinVal or eRoleAttr.eRAHpRecovery or eRoleAttr.eRAMpRecovery))
        .Select(gain => $"<icon={AttributeLines.IconOf(gain.Kind)}>{RoleAttr.GetGain(gain.Kind, gain.Value * points)}"));

    /// <summary>
    /// The last arm takes everything else, so a further attribute in _primary needs its own arm
    /// here, or its row would show the intellect.
    /// </summary>
    static int Value(eRoleAttr attribute) => attribute switch
    {
        eRoleAttr.eRAStrAttrVal => Hero.GetStrengthVal(),
        eRoleAttr.eRAVitAttrVal => Hero.GetVitalityVal(),
        eRoleAttr.eRAAgiAttrVal => Hero.GetAgillityVal(),
        _ => Hero.GetIntellectVal(),
    };
}
