using static Gloamhold.eAddonEffectType;

namespace Gloamhold;

public sealed partial class Player
{
    /// <summary>The fights for mines that are left today, those bought today in each of the two wars, and the unused bought ones of the war of all towns.</summary>
    [Saved] public RandomData._INT _mineChallenge, _mineChallengeBuyTimes, _worldMineChallengeBuyTimes, _worldMineChallengeExCount;
    [Saved("worldMineWarLog")] public RandomData._UINT _worldMineWarLog;

    [Saved("minewarlog")] public readonly List<MineWarLog> _minewarlog = [];
    [Saved("minewarknown")] public RandomData._UINT _mineWarKnown;
    [Saved("worldminewarlogs")] public readonly List<MineWarLog> _worldMineWarLogs = [];
    [Saved] public RandomData._INT _worldMineChallengeUsed; // free ones, today

    public MineWar _mineWar => field ??= new(this);

    public WorldMineWar _worldMineWar => field ??= new(this);

    /// <summary>The number of free fights per day, in each of the two wars.</summary>
    public int DailyMineChallenges => (int)_roleRight.Effect((float)DataManager.Instance().GetGameConfig()._mineWarChallengeTimes.data, eAETAddMineWar);
}
