/*
 * Tells fights outside the dungeon apart: Challenge starts its duel as PVPRank, ChallengeForSummit
 * as PVPTopBattle, and Train its fight as PVEWooden.
 */
namespace Gloamhold;

public sealed partial class GamePvp
{
    /// <summary>The kinds of fights outside the dungeon.</summary>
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
