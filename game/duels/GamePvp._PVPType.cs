namespace Gloamhold;

public sealed partial class GamePvp
{
    /// <summary>Who sends the hero into a fight outside the dungeon.</summary>
    public enum _PVPType
    {
        NON,
        PVETower,
        PVEBook,
        PVEMineWar,
        PVEWorldMineWar,
        PVEMonsterAttackBoss,
        PVEMonsterAttackNormal,
        PVETrain,
        PVESealedLand,
        PVEWooden,
        PVPRank,
        PVPWorld,
        PVPMineWar,
        PVPWorldMineWar,
        PVPTopBattle,
    }
}
