/*
 * Shows the talents of the tree whose tab is on, and a card with details of the chosen one. The
 * tabs hold the chosen tree and _chosenFamily the chosen talent; all else is read from the hero's
 * PlayerSkill on each Refresh. Refresh must call ShowTalents before ShowChosen, because the former
 * moves the choice into the visible tree. GetRequirement supplies the numbers on the locks, and
 * GetMissingText the reason on the card, which also decides whether the learn button appears.
 */
namespace Gloamhold;

/// <summary>The window for talents: one of four trees, and the effect and conditions of the chosen talent.</summary>
public sealed class uiTalent : HeroPage
{
    const uint FirstTree = PlayerSkill.FirstGiftTree, LastTree = PlayerSkill.LastGiftTree;
    const int Columns = 3;

    readonly Toggle[] _trees = null!, _talents = null!;
    readonly Widget _free = null!, _more = null!, _card = null!, _steps = null!, _reset = null!, _price = null!;

    /// <summary>
    /// The family of the talent on the card. It can belong to another tree after a change of tab,
    /// until ShowTalents corrects it.
    /// </summary>
    uint _chosenFamily;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => Show(PlayerSkill.TalentsOf(FirstTree).First())),
        ("body", () => Show(PlayerSkill.TalentsOf(FirstTree + 1).Last())),
        ("mind", () =>
        {
            var wordy = PlayerSkill.TalentsOf(FirstTree + 2).MaxBy(static talent => talent.getDesc().Length)!;
            Skills.LearnSkill(wordy._id); // so that the window describes both the current and the next level
            Show(wordy);
        }),
        ("luck", () => Show(PlayerSkill.TalentsOf(LastTree).Last())),
    ];

    static PlayerSkill Skills => Hero.GetPlayerSkill();

    static bool IsOpen => Data.GetGiftPointData().IsGiftOpen(Hero.GetLevel());

    public override void Refresh()
    {
        uint level = Hero.GetLevel();
        _free.Text = IsOpen ? Records.Text(1011041) + Skills.GetLeaveGiftPoint(level) : Records.Text(1011043); // "Free points: 3", or that talents open later
        _more.Text = Data.GetGiftPointData().GetNextPoint(level, out uint next, out uint points) ? Game.Texts.Format("1011042", next, points) : Records.Text(1625); // "Next at level 40: +2", or that there are no more
        foreach (var (index, tab) in _trees.Index())
            tab["new"].Active = Skills.HasTalentToLearn(level, FirstTree + (uint)index);
        // The index of the tab is the offset from FirstTree, so one tab must be on; without one,
        // FindIndex would return -1 and lead to a tree before the first.
        ShowTalents([.. PlayerSkill.TalentsOf(FirstTree + (uint)Array.FindIndex(_trees, static tab => tab.On))]);
        ShowChosen();
        _reset.Active = Skills.Learned.Any(static skill => PlayerSkill.IsGift(skill._id));
        _price.Text = GameApplication.GetKMBTxt(Player.SkillResetPrice);
    }

    /// <summary>
    /// Makes sure that Refresh finds a tab that is on.
    /// </summary>
    protected override void OnLaidOut() => _trees[0].On = true;

    void Show(SkillData talent)
    {
        // The tab and the family must be set together: a family outside the visible tree would be
        // replaced by the first talent of that tree.
        _trees[talent.GetSkillTreeID() - FirstTree].On = true;
        _chosenFamily = talent.GetSkillGroundID();
        Windows.Show(this);
    }

    void ShowTalents(SkillData[] talents)
    {
        // Keeps the choice as long as it is in this tree, and otherwise takes the first talent, so
        // the tree must not be empty.
        if (!talents.Any(talent => talent.GetSkillGroundID() == _chosenFamily))
            _chosenFamily = talents[0].GetSkillGroundID();
        // A tree need not fill the grid, so all places are hidden first and the loop below shows
        // only those in use.
        foreach (var place in _talents)
            place.Active = false;
        foreach (var talent in talents)
        {
            uint family = talent.GetSkillGroundID();
            var known = Skills.GetSkillByGroundID(family);
            // giftPos counts from 1, with the row in X and the column in Y: row 2, column 3 gives
            // 1 * 3 + 3 - 1 = 5, the sixth place.
            var place = _talents[(talent.giftPos.X - 1) * Columns + talent.giftPos.Y - 1];
            (place.Active, place.On, place.Skin) = (true, family == _chosenFamily, known is null ? "carddim" : "card");
            place.Clicked = () => _chosenFamily = family;
            place["icon"].Icon = talent._icon;
            // Only an unlearned talent with a condition of its own can be grey; one without a
            // condition keeps its colours even while talents are not open yet.
            place["icon"].Grey = known is null && talent._giftLearn.Kind != 0 && GetMissingText(talent).Length > 0;
            place["name"].Text = talent.getName();
            place["level"].Text = GetLevelText(family, known);
            place["can"].Active = Skills.CanLearnSkillByGroundID(family, Hero.GetLevel());
            // A talent without a condition yields 0 and 0, so it gets no lock.
            var (has, needs) = GetRequirement(talent);
            (place["lock"].Active, place["lock/txt"].Text) = (known is null && has < needs, $"{has}/{needs}");
        }
    }

    void ShowChosen()
    {
        var known = Skills.GetSkillByGroundID(_chosenFamily);
        var next = Data.GetSkillData(Skills.GetLearnSkillIDByGroundID(_chosenFamily));
        // The card describes the next level, and the known one only at the top, where next is null
        // and known must exist.
        var shown = next ?? known!._data;
        _card["icon"].Icon = shown._icon;
        _card["name"].Text = shown.getName();
        _card["level"].Text = GetLevelText(_chosenFamily, known);
        _steps.Text = (known is null ? "" : $"<color=#B9C1EC>{Records.Text(1319)}{known._data.getDesc()}</color>\n") + (next is null ? "" : Records.Text(1320) + next.getDesc()); // "Now: …" and "Next: …"
        // The replaced skill is given as a family, so its first level stands for it; the row with
        // the old and new icons is hidden if there is none.
        var old = Data.GetSkillData(SkillData.GetFirstSkillIDByGroundID(shown._giftReplaceSkillID));
        _card["old"].Active = old is not null;
        (_card["old/icon"].Icon, _card["old/becomes"].Icon) = (old?._icon, shown._icon);
        ShowCost(_card, shown, known);
        // At the top level nothing is lacking, so the text is empty and the button stays visible.
        string lacks = next is null ? "" : GetMissingText(next);
        _card["lacks"].Text = lacks;
        // A condition that isn't met hides the button in favour of the text. A lack of points
        // gives no text, so the button stays, and CanLearnSkillByGroundID decides whether it is
        // enabled.
        var learn = _card.Get<Button>("learn");
        (learn.Active, learn.Enabled) = (lacks.Length == 0, Skills.CanLearnSkillByGroundID(_chosenFamily, Hero.GetLevel()));
        learn["label"].Text = Game.Texts[known is null ? "@learn" : "@improve"]; // no text id, as in uiSkill
    }

    /// <summary>Returns how many levels the hero has and needs to learn a talent: levels in its tree, or of another talent.</summary>
    static (uint Has, uint Needs) GetRequirement(SkillData talent) => talent._giftLearn switch
    {
        (1, var levels) => (Skills.CountLevelsInTree(talent.GetSkillTreeID()), levels),
        (2, var other) => (SkillData.GetLevel(Skills.GetSkillByGroundID(SkillData.GetGroundID(other))?._id ?? 0), SkillData.GetLevel(other)),
        _ => default,
    };

    /// <summary>
    /// For example 0/5 for an unlearned talent with five levels, and 2/5 after two of them.
    /// </summary>
    static string GetLevelText(uint family, Skill? known) => $"{(known is null ? 0 : SkillData.GetLevel(known._id))}/{SkillData.GetLastSkillLvByGroundID(family)}";

    /// <summary>Returns the text for what the hero lacks to learn a level, apart from points; empty if he lacks nothing else.</summary>
    static string GetMissingText(SkillData talent)
    {
        // Comes before the talent's own conditions, so that every talent gives the same reason
        // until the hero's level opens them.
        if (!IsOpen)
            return Records.Text(1011043);
        // The value depends on the kind of condition: a number of levels in the tree for kind 1,
        // but for kind 2 the id of a skill, which includes its level.
        var (_, value) = talent._giftLearn;
        // FindLack gets only the family, while the numbers in the text come from the given row, so
        // callers that show the text must pass the next level to learn.
        return Skills.FindLack(talent.GetSkillGroundID(), Hero.GetLevel()) switch
        {
            SkillLack.Alternative => Game.Texts.Format("@insteadOfIt", Skills.GetLearnedAlternative(talent._giftReplaceSkillID)!._data.getName()),
            SkillLack.TreeLevels => $"{Records.Text(1321)}{value}{Game.Texts.Format("1341", Skills.CountLevelsInTree(talent.GetSkillTreeID()))}",
            SkillLack.OtherTalent => Game.Texts.Format("1322", Data.GetSkillData(value)?.getName(), SkillData.GetLevel(value)),
            _ => "",
        };
    }

    void OnClickLearn() => Learn(_chosenFamily);

    void OnClickReset() =>
        Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsResetUnactiveSkillAttrPoint, static () => Hero.BuySkillsBack(talents: true), price: Player.SkillResetPrice);
}
