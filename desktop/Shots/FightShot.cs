using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>A critical blow, under the eyes of a boss.</summary>
static class FightShot
{
    public static void Play(StagedFight fight, Stage? stage)
    {
        fight.Begin("ice", level: 80, tier: 15, [17910, 18050, 17920]);
        var foe = fight.Fight.Monsters[0];
        fight.Until(() => fight.Tells("crit", foe) && foe.GetHp() > 0);
        fight.Pass(.05f);
    }
}
