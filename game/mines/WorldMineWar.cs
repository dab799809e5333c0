namespace Gloamhold;

/// <summary>The war for the mines of all towns.</summary>
public sealed class WorldMineWar(Player hero) : MineWar(hero)
{
    const int Many = 50;
    const uint Recent = 3 * Calendar.Day;

    public override MineWarRules Rules => MineWarRules.World;

    /// <summary>The number of fights that the hero can begin now. The free ones of the day are used first; bought ones never expire.</summary>
    public override int Challenges => Free + Bought.data;

    protected override ref RandomData._INT SoldToday => ref Hero._worldMineChallengeBuyTimes;

    protected override ref RandomData._INT Bought => ref Hero._worldMineChallengeExCount;

    protected override (int ADay, ArrayTemplate_INT Prices) Sale => (Config._worldMineWarChallengeBuyTimes, Config._worldMineWarChallengePrice);

    public override List<MineWarLog> Log => Hero._worldMineWarLogs;

    protected override bool TellsDefence => true;

    protected override ref RandomData._UINT Known => ref Hero._worldMineWarLog;

    int Free => Math.Max(0, Hero.DailyMineChallenges - Hero._worldMineChallengeUsed.data);

    /// <summary>Returns how many attacks the hero has repelled in the mine that he holds; 0 if he has none.</summary>
    public override int GetDefenceSuccessTimes() => Own is null ? 0 : base.GetDefenceSuccessTimes();

    /// <summary>Uses up one of the hero's fights, a free one first. A free one can only be given back on the same day.</summary>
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

    /// <summary>Removes read entries that are some days old, once the log is long.</summary>
    protected override void ForgetOld()
    {
        uint now = GameApplication.Instance.GetServerTime();
        if (Log.Count > Many)
            Log.RemoveAll(entry => entry._read && entry.time + Recent < now);
    }
}
