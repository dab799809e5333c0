namespace Gloamhold;

/// <summary>The war for the mines of all towns.</summary>
public sealed class WorldMineWar(Player hero) : MineWar(hero)
{
    const int Many = 50; // entries
    const uint Recent = 3 * Calendar.Day;

    public override MineWarRules Rules => MineWarRules.World;

    /// <summary>Those of the day come first. What he has bought stays until he needs it.</summary>
    public override int Challenges => Free + Bought.data;

    protected override ref RandomData._INT SoldToday => ref Hero._worldMineChallengeBuyTimes;

    protected override ref RandomData._INT Bought => ref Hero._worldMineChallengeExCount;

    protected override (int ADay, ArrayTemplate_INT Prices) Sale => (Config._worldMineWarChallengeBuyTimes, Config._worldMineWarChallengePrice);

    public override List<MineWarLog> Log => Hero._worldMineWarLogs;

    protected override bool TellsDefence => true;

    protected override ref RandomData._UINT Known => ref Hero._worldMineWarLog;

    int Free => Math.Max(0, Hero.DailyMineChallenges - Hero._worldMineChallengeUsed.data);

    /// <summary>Only while he holds a place.</summary>
    /// <inheritdoc/>
    public override int GetDefenceSuccessTimes() => Own is null ? 0 : base.GetDefenceSuccessTimes();

    /// <summary>A free one comes back as a free one, as long as its day lasts.</summary>
    /// <inheritdoc/>
    public override Action UseChallenge()
    {
        bool free = Free > 0;
        if (free)
            Hero._worldMineChallengeUsed.data++;
        else
            Bought.data--;
        Hero.Did(Deed.FoughtWorldMineWar);
        return () =>
        {
            if (free)
                Hero._worldMineChallengeUsed.data = Math.Max(0, Hero._worldMineChallengeUsed.data - 1);
            else
                Bought.data++;
        };
    }

    /// <summary>What he has read in the last days stays, however much that is.</summary>
    protected override void ForgetOld()
    {
        uint now = GameApplication.Instance.GetServerTime();
        if (Log.Count > Many)
            Log.RemoveAll(entry => entry._read && entry.time + Recent < now);
    }
}
