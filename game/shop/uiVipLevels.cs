namespace Gloamhold;

/// <summary>Shows the advantages and rewards of each VIP level, and how many points the next one needs.</summary>
public sealed class uiVipLevels : uiGameWnd
{
    const float ListHeight = 420, ListHeightWithCard = 330;

    readonly Widget _title = null!, _missing = null!, _gifts = null!, _marked = null!;
    readonly ProgressBar _points = null!;
    readonly ListView _rights = null!;
    readonly Button _last = null!, _next = null!, _claim = null!; // "last" is the previous level

    uint _shownLevel;
    (string Icon, string Text, bool IsNew)[] _perks = [];

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("top", () =>
        {
            Hero._uVipLevel.data = Hero._uVipRewardLv.data = HighestLevel;
            Hero._uVipPoint.data = Data.GetVipLevelData(HighestLevel)!._uNeedPoint;
            Windows.Show(this);
        }),
    ];

    static uint HighestLevel => (uint)Data._dicVipLevelData.Count;

    static uint NextLevel => Math.Min(Hero._uVipRewardLv.data + 1, HighestLevel);

    public static void ShowVipProgress(ProgressBar bar)
    {
        uint held = Hero._uVipPoint.data, needed = Data.GetVipLevelData(NextLevel)!._uNeedPoint.data;
        (bar.Fill, bar.Text) = (Math.Min(1, (float)held / needed), $"{held}/{needed}");
    }

    public override void Show()
    {
        _shownLevel = NextLevel;
        base.Show();
        Refresh();
        if (Hero._uPowerRank == 0)
            Game.Network?.RequestRankListInfo(eC2SRankType.eC2SRTPlayerPower); // for the hero's line as it would look in a ranking
    }

    public override void Refresh()
    {
        if (Data.GetVipLevelData(_shownLevel) is not { } level)
            return; // no level is chosen until the window opens
        _title.Text = Game.Texts.Format("80070", _shownLevel);
        ShowVipProgress(_points);
        uint held = Hero._uVipPoint.data, needed = level._uNeedPoint.data;
        _missing.Text = held < needed ? Game.Texts.Format("@pointsToLevel", needed - held, _shownLevel) : Hero._uVipRewardLv.data >= HighestLevel ? Game.Texts["81001"] : "";
        _perks = [.. SumAdvantages(_shownLevel)];
        _rights.Count = _perks.Length;
        _marked.Active = Data.HasRankingMark(_shownLevel);
        _rights.Height = _marked.Active ? ListHeightWithCard : ListHeight;
        if (_marked.Active)
            ShowRankingSample();
        PrizeLines.Show(_gifts, level._ListReward);
        _claim.Active = Hero.NextVipLevel?._idLevel == _shownLevel;
        _last.Active = _shownLevel > 1;
        _next.Active = Data.GetVipLevelData(_shownLevel + 1) is { } next && (!next._ShowCondition || next._idLevel <= Hero._uVipLevel.data + 1); // some levels are hidden until the hero has the one before
    }

    protected override void OnLaidOut() => _rights.FillCell = (index, line) =>
    {
        (line["icon"].Icon, line["txt"].Text) = (_perks[index].Icon, _perks[index].Text);
        line["new"].Active = _perks[index].IsNew;
    };

    /// <summary>Shows how the hero would look in the rankings with this VIP level.</summary>
    void ShowRankingSample()
    {
        var hero = RankLines.MakeHeroEntry(Hero);
        (hero._name, hero._viplev) = (Hero.GetName(), _shownLevel);
        RankLines.Show(_marked, hero, Hero._uPowerRank, GameApplication.GetWholeTxt(Hero.GetFightVaule()));
    }

    /// <summary>Returns the summed advantages of a VIP level and all before it. Those that the level adds or raises come first, in green.</summary>
    static IEnumerable<(string, string, bool IsNew)> SumAdvantages(uint level)
    {
        var held = new RoleRight(owner: null);
        foreach (uint right in Rights(data => data._idLevel <= level))
            held.AddRight(right, _eRightEvent.Ever);
        var (added, known) = (Kinds(data => data._idLevel == level), Kinds(data => data._idLevel < level));
        return held.Sums().OrderByDescending(sum => added.Contains(sum.Type))
            .Select(sum => added.Contains(sum.Type) ? (sum.Icon, $"<color=#7DF06A>{sum.Text}</color>", !known.Contains(sum.Type)) : (sum.Icon, sum.Text, false));

        static IEnumerable<uint> Rights(Func<CVipLevelData, bool> levels) => Data._dicVipLevelData.Values.Where(levels).SelectMany(static data => data._ListRight);
        static HashSet<eAddonEffectType?> Kinds(Func<CVipLevelData, bool> levels) => [.. Rights(levels).Select(static right => Data.GetRightData(right)?._type)];
    }

    void OnClickClaim()
    {
        if (!Hero.TakeVipLevel())
            return;
        Game.Sound.Interface.Play("uiareanwin");
        _shownLevel = NextLevel;
    }

    void OnClickNextVipLevel() => _shownLevel++;

    void OnClickLastVipLevel() => _shownLevel--;
}
