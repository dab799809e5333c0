/*
 * Starts a staged fight, runs it until the first monster has been hit in the wanted way, and lets
 * .05 seconds more pass so that the blow can be seen. The three methods differ in their foes and
 * in what they wait for. They watch Monsters[0], so the foe that matters must come first in the
 * list given to Begin.
 */
namespace Gloamhold.Desktop;

/// <summary>Draws fights: a critical blow, the first blow at a region's boss, and the first blow at the monsters that only live on its deep layers.</summary>
static class FightShot
{
    const int BossLayer = 20, DeepLayer = 55;

    public static void Play(StagedFight fight, Stage? stage)
    {
        fight.Begin(level: 80, tier: 15, foes: [17910, 18050, 17920]);
        var foe = fight.Fight.Monsters[0];
        // The foe must survive the critical blow, or the picture would show its death instead.
        fight.RunUntil(() => fight.HasText("crit", foe) && foe.GetHp() > 0);
        fight.Pass(.05f);
    }

    public static void PlayBoss(StagedFight fight, int region)
    {
        // Region 2 gives the layer 20 past the region's start, level 20 + 2 * 13 = 46 and tier 2 *
        // 3 + 1 = 7. The boss's two companions come from the layer before his.
        uint layer = (uint)(region * MapLevelConfig.LayersPerRegion + BossLayer);
        fight.Begin(level: (uint)(20 + region * 13), tier: (uint)region * 3 + 1, [MonsterId.OfBoss(layer), MonsterId.Of(layer - 1, 1), MonsterId.Of(layer - 1, 2)]);
        var foe = fight.Fight.Monsters[0];
        fight.RunUntil(() => foe.GetHp() < foe.GetMaxHp());
        fight.Pass(.05f);
    }

    public static void PlayDeepMonsters(StagedFight fight, int region)
    {
        uint layer = (uint)(region * MapLevelConfig.LayersPerRegion + DeepLayer);
        fight.Begin(level: (uint)(20 + region * 13), tier: (uint)region * 3 + 1, [MonsterId.Of(layer, 6, MonsterId.Elite), MonsterId.Of(layer, 7), MonsterId.Of(layer, 8)]);
        var foe = fight.Fight.Monsters[0];
        // Any loss of health ends the wait, whichever blow or effect caused it.
        fight.RunUntil(() => foe.GetHp() < foe.GetMaxHp());
        fight.Pass(.05f);
    }
}
