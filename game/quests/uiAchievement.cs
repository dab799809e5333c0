namespace Gloamhold;

/// <summary>The hero's achievements, each with five steps.</summary>
[Window(eUIGameWndType.eDialogAchievementType, Layer = 1)]
public sealed class uiAchievement : uiGameWnd
{
    const float StarFrom = 4, StarTime = .35f;
    const float Wide = 170, Narrow = 98;

    readonly Widget _txtFinishTxt = null!, _gemTxt = null!;
    readonly ListView _lines = null!;
    readonly Button _all = null!;
    readonly Tab _missions = null!, _dailyTab = null!;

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

    static Archievement Ledger => Hero.GetArchievement();

    public override void Show()
    {
        _kinds = []; // sorted only on opening, so that a claimed achievement stays in its place
        Refresh();
        _lines.Refill();
        base.Show();
    }

    public override void Refresh()
    {
        if (_kinds.Length == 0)
            _kinds = [.. Archievement.Enabled.OrderBy(static kind => Ledger.isArchievementGone(kind) ? 2 : Ledger.CanFinishArchievement(kind) ? 0 : 1)];
        _lines.Count = _kinds.Length;
        _txtFinishTxt.Text = Game.Texts.Format("@stepsClaimed", Ledger.GetFinishStep(), Archievement.GetTotalStep());
        _gemTxt.Text = GameApplication.GetKMBTxt(Hero.GetGem());
        _all.Allow(Ledger.GetCanFinishArchievementAmount() > 0);
        uiMission.ShowTabs(_missions, _dailyTab);
    }

    protected override void OnLaidOut() => _lines.FillCell = (index, line) => Fill(line, _kinds[index]);

    void Fill(Widget line, eAchievementType kind)
    {
        var data = Data.GetAchievementDataByType(kind)!;
        bool done = Ledger.CanFinishArchievement(kind), gone = Ledger.isArchievementGone(kind);
        uint step = Ledger.GetArchievementStep(kind), target = Ledger.GetCurrentTargetValue(kind), gems = Ledger.GetCurrentReward(kind);
        line["plate"].Skin = "color" + step;
        line["plate/icon"].Icon = data._icon;
        (line["title"].Text, line["desc"].Text, line["glow"].Active) = (data.getName(), data.getDesc(target), done);
        for (int star = 0; star < CommonDefine._maxAchievementLevel; star++)
            line["stars/star" + star].Alpha = star < step ? 1 : .2f;
        var bar = line.Get<ProgressBar>("bar");
        uint value = Ledger.GetCurrentValue(kind);
        bar.Text = $"{(kind == eAchievementType.eATArenaRank && value == 0 ? "–" : GameApplication.GetWholeTxt(value))}/{GameApplication.GetWholeTxt(target)}";
        bar.Jump(Ledger.GetCurrentPercent(kind));
        (line["prize"].Active, line["done"].Active) = (!gone, gone);
        line["prize/txt"].Text = gems.ToString();
        var claim = line.Get<Button>("claim");
        claim.Active = !gone;
        claim.Allow(done);
        var film = line.Get<Button>("film");
        film.Active = done && GameSwitch._nAchiVideoMulti > 0 && Hero.VideosForPrizes > 0;
        film["txt"].Text = $"×{1 + GameSwitch._nAchiVideoMulti}";
        claim.Width = film.Active ? Narrow : Wide;
        claim.Clicked = () =>
        {
            if (Hero.Claim(kind))
                HandOver(line, gems, step);
        };
        film.Clicked = () => Windows.Of<uiVideo>().Watch(() =>
        {
            if (Hero.FinishForVideo(kind))
                HandOver(line, gems, step);
        });
    }

    void HandOver(Widget line, uint gems, uint step)
    {
        Prizes.Fly(line["prize/gem"], _gemTxt, "r1", gems / 5);
        var star = line["stars/star" + step];
        star.Scale = new(StarFrom);
        star.ScaleTo(1, StarTime).Real().JumpIfHidden();
    }

    void OnClickAll()
    {
        long had = Hero.GetGem();
        Hero.ClaimAchievements();
        Prizes.Fly(_all, _gemTxt, "r1", (Hero.GetGem() - had) / 5);
    }

    void OnClickMissions() => Windows.Of<uiMission>().ShowPage(daily: false);

    void OnClickDaily() => Windows.Of<uiMission>().ShowPage(daily: true);
}
