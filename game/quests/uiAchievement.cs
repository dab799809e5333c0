/*
 * Lists the enabled achievements with their progress, stars and gem prize, and lets the player
 * claim them one by one, together or with a film for a multiplied prize. Show empties the stored
 * order and calls Refresh, which sorts the kinds and sets the number of lines. The list then draws
 * a line through Fill, which looks up its kind by index. A later Refresh keeps the order and
 * updates the totals. The claim handlers ask the Hero to pay and start the animations once that
 * succeeds.
 */
namespace Gloamhold;

/// <summary>The hero's achievements, each with five steps.</summary>
[Window(eUIGameWndType.eDialogAchievementType, Layer = 1)]
public sealed class uiAchievement : uiGameWnd
{
    /// <summary>
    /// A newly earned star shrinks from four times its size to its normal size in this time.
    /// </summary>
    const float StarStartScale = 4, StarSeconds = .35f;
    const float ClaimWidth = 170, ClaimWidthBesideFilm = 98;

    readonly Widget _txtFinishTxt = null!, _gemTxt = null!;
    readonly ListView _lines = null!;
    readonly Button _all = null!;
    readonly Tab _missions = null!, _dailyTab = null!;

    /// <summary>
    /// The kind shown on each line. An empty array tells Refresh to sort again.
    /// </summary>
    eAchievementType[] _kinds = [];

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("film", () =>
        {
            Hero._nPrizeVideoNum.data = 1;
            Windows.Show(this);
        }),
    ];

    static Archievement Achievements => Hero.GetArchievement();

    public override void Show()
    {
        _kinds = []; // sorted only on opening, so that a claimed achievement stays in its place
        Refresh();
        _lines.RefillFromTop();
        base.Show();
    }

    public override void Refresh()
    {
        // Claimable kinds (0) come first, then those in progress (1), then the finished ones (2).
        // OrderBy is stable, so kinds of equal rank keep their order from Archievement.Enabled.
        if (_kinds.Length == 0)
            _kinds = [.. Archievement.Enabled.OrderBy(static kind => Achievements.isArchievementGone(kind) ? 2 : Achievements.CanFinishArchievement(kind) ? 0 : 1)];
        _lines.Count = _kinds.Length;
        _txtFinishTxt.Text = Game.Texts.Format("@stepsClaimed", Achievements.GetFinishStep(), Archievement.GetTotalStep());
        _gemTxt.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        _all.EnableIf(Achievements.GetCanFinishArchievementAmount() > 0);
        uiMission.ShowTabs(_missions, _dailyTab);
    }

    protected override void OnLaidOut() => _lines.FillCell = (index, line) => Fill(line, _kinds[index]);

    void Fill(Widget line, eAchievementType kind)
    {
        var data = Data.GetAchievementDataByType(kind)!;
        bool done = Achievements.CanFinishArchievement(kind), gone = Achievements.isArchievementGone(kind);
        // Read before a claim and captured by the handlers below, so the animation still uses the
        // prize and step that were claimed, even if the hero has moved on to the next step.
        uint step = Achievements.GetArchievementStep(kind), target = Achievements.GetCurrentTargetValue(kind), gems = Achievements.GetCurrentReward(kind);
        line["plate"].Skin = "color" + step;
        line["plate/icon"].Icon = data._icon;
        (line["title"].Text, line["desc"].Text, line["glow"].Active) = (data.getName(), data.getDesc(target), done);
        // Stars count from 0: at step 2, star0 and star1 are bright and the others are dim.
        for (int star = 0; star < CommonDefine._maxAchievementLevel; star++)
            line["stars/star" + star].Alpha = star < step ? 1 : .2f;
        var bar = line.Get<ProgressBar>("bar");
        uint value = Achievements.GetCurrentValue(kind);
        bar.Text = $"{(kind == eAchievementType.eATArenaRank && value == 0 ? "–" : GameApplication.GetWholeTxt(value))}/{GameApplication.GetWholeTxt(target)}";
        bar.Jump(Achievements.GetCurrentPercent(kind));
        (line["prize"].Active, line["done"].Active) = (!gone, gone);
        line["prize/txt"].Text = gems.ToString();
        var claim = line.Get<Button>("claim");
        claim.Active = !gone;
        claim.EnableIf(done);
        var film = line.Get<Button>("film");
        film.Active = done && GameSwitch._nAchiVideoMulti > 0 && Hero.VideosForPrizes > 0;
        // The setting counts the extra prizes, so a value of 1 is shown as ×2.
        film["txt"].Text = $"×{1 + GameSwitch._nAchiVideoMulti}";
        claim.Width = film.Active ? ClaimWidthBesideFilm : ClaimWidth;
        claim.Clicked = () =>
        {
            if (Hero.Claim(kind))
                AnimateClaim(line, gems, step);
        };
        film.Clicked = () => Windows.Of<uiVideo>().Watch(() =>
        {
            if (Hero.FinishForVideo(kind))
                AnimateClaim(line, gems, step);
        });
    }

    void AnimateClaim(Widget line, uint gems, uint step)
    {
        FlyingPrizes.Fly(line["prize/gem"], _gemTxt, "r1", count: gems / 5);
        // The step from before the claim is also the index of the first dim star, which is the one
        // just earned.
        var star = line["stars/star" + step];
        star.Scale = new(StarStartScale);
        star.ScaleTo(1, StarSeconds).Real().JumpIfHidden();
    }

    void OnClickAll()
    {
        long had = Hero.GetGem();
        Hero.ClaimAchievements();
        // Several prizes may be paid at once, so their sum is taken from the change in gems. One
        // gem flies for every five gained: 23 gems give 4.
        FlyingPrizes.Fly(_all, _gemTxt, "r1", count: (Hero.GetGem() - had) / 5);
    }

    void OnClickMissions() => Windows.Of<uiMission>().ShowPage(daily: false);

    void OnClickDaily() => Windows.Of<uiMission>().ShowPage(daily: true);
}
