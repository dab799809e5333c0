/*
 * Shows a card for each skill family with its level, description, cost and what still bars the
 * next level, and lets the hero learn from there. OnLaidOut ties each learn button to its family,
 * and Refresh redraws the cards from the hero's PlayerSkill, so the window keeps no skill state of
 * its own. A click goes through OnClickLearn to Learn, and only a success starts the jump and the
 * sparks.
 */
namespace Gloamhold;

/// <summary>The window in which the hero learns skills. They come in five pairs, and he can learn one of each pair.</summary>
[Window(eUIGameWndType.eDialogSkill)]
public sealed class uiSkill : HeroPage
{
    const float LeapFrom = 1.5f, LeapSeconds = .4f; // start size and duration of the jump of a new skill

    /// <summary>
    /// Families count from 1, so the card of a family is at index family - 1.
    /// </summary>
    readonly Widget[] _cards = null!;
    readonly Button _reset = null!;
    readonly Widget _price = null!;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("ready", static () =>
        {
            Hero._uLevel.data = 150;
            Hero.ResetSkillAttrPoint(bUnactiveSkill: false);
            foreach (uint family in (ReadOnlySpan<uint>)[1, 3, 5, 8])
                Hero.Learn(family);
            // Learns the first level of the talents that replace skills 3 and 8, so that the
            // sample also has cards with a talent in place of the skill.
            foreach (var talent in Data._arrSkillData.Where(static skill => skill._giftReplaceSkillID is 3 or 8 && skill.GetSkillLevel() == 1))
                Hero.GetPlayerSkill().LearnSkill(talent._id);
            Windows.Show<uiSkill>();
        }),
    ];

    public override void Refresh()
    {
        for (uint family = 1; family <= PlayerSkill.Families; family++)
            Show(_cards[family - 1], family, Hero.GetPlayerSkill());
        // Counts only learned skills of the families on the cards, to match the reset, which
        // passes talents: false.
        _reset.Enabled = Hero.GetPlayerSkill().Learned.Any(static skill => SkillData.GetGroundID(skill._id) <= PlayerSkill.Families);
    }

    protected override void OnLaidOut()
    {
        _price.Text = Player.SkillResetPrice.ToString();
        for (uint family = 1; family <= PlayerSkill.Families; family++)
        {
            // Each handler needs its own copy, because the lambdas would share the loop variable
            // and find it at Families + 1 when clicked.
            uint chosen = family;
            _cards[family - 1]["learn"].Clicked = () => OnClickLearn(chosen);
        }
    }

    static void Show(Widget card, uint family, PlayerSkill skills)
    {
        var (known, talent) = (skills.GetSkillByGroundID(family), skills.GetNewSkill(family));
        var next = Data.GetSkillData(skills.GetLearnSkillIDByGroundID(family));
        // Null until the skill is learned; after that, a talent that replaces the skill takes
        // precedence over it.
        var cast = known is null ? null : talent ?? known;
        // An unlearned skill is shown by its next level, which must exist then; at the top level
        // next is null, but cast is not.
        var shown = cast?._data ?? next!;
        bool closed = known is null && skills.GetLearnedAlternative(family) is not null, can = skills.IsWorthLearning(family, Hero.GetLevel());
        card["plate/icon"].Icon = shown._icon;
        (card["plate"].Skin, card["plate"].Grey, card["plate/icon"].Grey) = (shown.Plate, !can && known is null, !can && known is null);
        card.Skin = can ? "cardhot" : known is null ? "carddim" : "card";
        card["name"].Text = shown.getName();
        card["level"].Text = cast is null ? "" : Phrases.Level(SkillData.GetLevel(cast._id));
        card["desc"].Text = !can || known is null ? shown.getDesc()
            : Records.Text(1320) + (talent is null ? next!.getDesc() : Game.Texts.Format("@skillLevels", skills.CountLevelsInTree(next!.GetSkillTreeID()) + 1)); // another level doesn't improve the talent that replaces the skill, but counts for the tree
        ShowCost(card, shown, cast);
        card.Alpha = closed ? .45f : 1;
        card["learn"].Active = can;
        card["learn/label"].Text = Game.Texts[known is null ? "@learn" : "@improve"]; // no text id, because quick clicks may go on from one to the other
        // Stays empty if the hero can learn now, has the alternative, has no level left, or has a
        // talent in place of the skill. Otherwise a lack of tree levels reads like 3/5, and any
        // other lack falls back to the hero level that the next level requires.
        card["when"].Text = can || closed || next is null || known is not null && talent is not null ? ""
            : skills.FindLack(family, Hero.GetLevel()) == SkillLack.TreeLevels ? Game.Texts.Format("@skillLevels", $"{skills.CountLevelsInTree(next.GetSkillTreeID())}/{next._uLearnPrePoints}")
            : Game.Texts.Format(known is null ? "@fromLevel" : "@nextFromLevel", next._uLearnLimitLevel);
    }

    void OnClickLearn(uint family)
    {
        if (!Learn(family))
            return;
        var plate = _cards[family - 1]["plate"];
        plate.ScaleBackFrom(LeapFrom, LeapSeconds);
        Sparks.Fly(plate, 16, 0xFFE08A, 0xFFFFFF, 0x9CE0FF);
    }

    /// <summary>
    /// Only opens the tip; the skills are bought back in the callback that it receives.
    /// </summary>
    void OnClickReset() =>
        Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsResetSkillAttrPoint, static () => Hero.BuySkillsBack(talents: false), price: Player.SkillResetPrice);
}
