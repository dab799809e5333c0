namespace Gloamhold;

/// <summary>The war for the mines of all towns.</summary>
public sealed class WorldMineWar(Player hero) : MineWar(hero)
{
    const int MaxLogEntries = 50;
    const uint ReadEntryLifetime = 3 * Calendar.Day;

    public override MineWarRules Rules => MineWarRules.World;

    /// <summary>The number of fights that the hero can begin now. The free ones of the day are used first; bought ones never expire.</summary>
    public override int ChallengesLeft => FreeChallenges + BoughtChallenges.data;

    protected override ref RandomData._INT SoldToday => ref Hero._worldMineChallengeBuyTimes;

    protected override ref RandomData._INT BoughtChallenges => ref Hero._worldMineChallengeExCount;

    protected override (int ADay, ArrayTemplate_INT Prices) Sale => (Config._worldMineWarChallengeBuyTimes, Config._worldMineWarChallengePrice);

    public override List<MineWarLog> Log => Hero._worldMineWarLogs;

    protected override bool TellsRepelledAttacks => true;

    protected override ref RandomData._UINT LastKnownEntry => ref Hero._worldMineWarLog;

    int FreeChallenges => Math.Max(0, Hero.DailyMineChallenges - Hero._worldMineChallengeUsed.data);

    /// <summary>Returns how many attacks the hero has repelled in the mine that he holds; 0 if he has none.</summary>
    public override int GetDefenceSuccessTimes() => HeldMine is null ? 0 : base.GetDefenceSuccessTimes();

    /// <summary>Uses up one of the hero's fights, a free one first. A free one can only be given back on the same day.</summary>
    /// <inheritdoc/>
    public override Action UseChallenge()
    {
        bool free = FreeChallenges > 0;
        if (free)
            Hero._worldMineChallengeUsed.data++;
        else
            BoughtChallenges.data--;
        Hero.Did(Deed.FoughtWorldMineWar);
        return () =>
        {
            if (free)
                Hero._worldMineChallengeUsed.data = Math.Max(0, Hero._worldMineChallengeUsed.data - 1);
            else
                BoughtChallenges.data++;
        };
    }

    /// <summary>Removes read entries that are some days old, once the log is long.</summary>
    protected override void RemoveOldEntries()
    {
        uint now = GameApplication.Instance.GetServerTime();
        if (Log.Count > MaxLogEntries)
            Log.RemoveAll(entry => entry._read && entry.time + ReadEntryLifetime < now);
    }
}
