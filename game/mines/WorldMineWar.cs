namespace Gloamhold;

/// <summary>The war for the mines of all towns.</summary>
public sealed class WorldMineWar(Player hero) : MineWar(hero)
{
    public override MineWarRules Rules => MineWarRules.World;

    /// <summary>Those of the day come first. What he has bought stays until he needs it.</summary>
    public override int Challenges => Free + Hero._worldMineChallengeExCount.data;

    protected override ref RandomData._INT SoldToday => ref Hero._worldMineChallengeBuyTimes;

    protected override (int ADay, ArrayTemplate_INT Prices) Sale => (Config._worldMineWarChallengeBuyTimes, Config._worldMineWarChallengePrice);

    public override List<MineWarLog> Log => Hero._worldMineWarLogs;

    protected override ref RandomData._UINT Known => ref Hero._worldMineWarLog;

    int Free => Math.Max(0, Hero.DailyMineChallenges - Hero._worldMineChallengeUsed.data);

    public override void AddChallenge(int by)
    {
        if (by < 0 && Free > 0)
            Hero._worldMineChallengeUsed.data -= by;
        else
            Hero._worldMineChallengeExCount.data += by;
        if (by < 0)
            Hero.Did(Deed.FoughtWorldMineWar);
    }
}
