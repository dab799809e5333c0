using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>What he has achieved in all his life, five steps of each.</summary>
[Window(eUIGameWndType.eDialogAchievementType, Layer = 1)]
public sealed class uiAchievement : uiGameWnd
{
    const float StarFrom = 4, StarTime = .35f;

    readonly Widget _txtFinishTxt = null!, _gemTxt = null!;
    readonly ListView _lines = null!;
    readonly Tab _missions = null!, _dailyTab = null!;

    eAchievementType[] _kinds = [];

    static Archievement Ledger => Hero.GetArchievement();

    public override void Show()
    {
        _kinds = []; // only now the order changes: what he claims stays where it was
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
        _dailyTab.Active = !Game.IsInGame && Hero.GetDialyTask().IsOpen;
        _dailyTab["new"].Active = _dailyTab.Active && Hero.GetDialyTask().HasTips;
        _missions["new"].Active = Hero.GetTask().GetCanFinishTaskAmount() > 0; // the days' tasks have a tab of their own
    }

    protected override void OnLaidOut() => _lines.FillCell = (index, line) => Fill(line, _kinds[index]);

    void Fill(Widget line, eAchievementType kind)
    {
        var data = Data.GetAchievementDataByType(kind)!;
        bool done = Ledger.CanFinishArchievement(kind), gone = Ledger.isArchievementGone(kind);
        uint step = Ledger.GetArchievementStep(kind), target = Ledger.GetCurrentTargetValue(kind);
        line["plate"].Skin = "color" + step;
        line["plate/icon"].Icon = data._icon;
        (line["title"].Text, line["desc"].Text, line["glow"].Active) = (data.getName(), data.getDesc(target), done);
        for (int star = 0; star < CommonDefine._maxAchievementLevel; star++)
            line["stars/star" + star].Alpha = star < step ? 1 : .2f;
        var bar = line.Get<ProgressBar>("bar");
        bar.Text = $"{GameApplication.GetKMBTxt(kind == eAchievementType.eATArenaRank ? Ledger.GetCurrentValue(kind) : Math.Min(target, Ledger.GetCurrentValue(kind)))}/{GameApplication.GetKMBTxt(target)}";
        bar.Jump(Ledger.GetCurrentPercent(kind));
        (line["prize"].Active, line["done"].Active) = (!gone, gone);
        line["prize/txt"].Text = Ledger.GetCurrentReward(kind).ToString();
        var claim = line.Get<Button>("claim");
        claim.Active = !gone;
        claim.Allow(done);
        claim.Clicked = () => Claim(line, kind, (int)step);
    }

    void Claim(Widget line, eAchievementType kind, int step)
    {
        uint gems = Ledger.GetCurrentReward(kind);
        if (!Ledger.OnFinishArchievement(kind))
            return;
        Game.Sound.Interface.Play("gem");
        Prizes.Fly(line["prize/gem"], _gemTxt, "r1", gems / 5);
        var star = line["stars/star" + step];
        star.Scale = new(StarFrom);
        star.ScaleTo(1, StarTime).Real().JumpIfHidden();
    }

    void OnClickDaily() => Windows.Of<uiMission>().ShowPage(daily: true);
}
