using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

// His part in the wars for mines.
public sealed partial class Player
{
    /// <summary>Fights for mines that he has left today, how many he has bought, and what he has read of the great war.</summary>
    [Saved] public RandomData._INT _mineChallenge, _mineChallengeBuyTimes, _worldMineChallengeBuyTimes, _worldMineChallengeExCount;
    [Saved("worldMineWarLog")] public RandomData._UINT _worldMineWarLog;

    [Saved("minewarlog")] public readonly List<MineWarLog> _minewarlog = [];
    [Saved("minewarknown")] public RandomData._UINT _mineWarKnown;
    [Saved("worldminewarlogs")] public readonly List<MineWarLog> _worldMineWarLogs = [];
    [Saved] public RandomData._INT _worldMineChallengeUsed; // today

    public MineWar _mineWar => field ??= new(this);

    public WorldMineWar _worldMineWar => field ??= new(this);

    /// <summary>How often he may fight in each of them a day.</summary>
    public int DailyMineChallenges => (int)_roleRight.Effect((float)DataManager.Instance().GetGameConfig()._mineWarChallengeTimes.data, eAETAddMineWar);
}
