/*
 * Prints a hero's attributes, skills and statuses, then lets him meet foes of one rank on one
 * layer and prints each outcome with the damage lists. One hero and one player serve all the
 * meetings, so what a meeting changes in them can carry over to the next.
 */
using Gloamhold.Engine;

namespace Gloamhold.Bench;

static class DebugRun
{
    public static void Print(int layer, uint rank, int count)
    {
        string root = Path.Combine(AppContext.BaseDirectory, "../../../..");
        var model = new BalanceModel(Path.Combine(root, "assets"));
        using var ground = new ProvingGround(Assets.Open(Path.Combine(root, "build/gloamhold.bundle")));
        ground.Seed(layer);
        var hero = new TypicalHero(model).Make(layer);
        var player = new TypicalPlayer(hero, 401001);
        player.Rest();
        Console.WriteLine($"mp {hero.GetMaxMp()} interval {hero.GetAttackSpeedMS()} crit {hero.GetAttr().GetVal(eRoleAttr.eRADuntRate)} critdamage {hero.GetHuntAddonPercent()} piercing {hero.GetAttr().GetVal(eRoleAttr.eRAPiercingForce)} hit {hero.GetAttr().GetVal(eRoleAttr.eRAHitRatePercent)} dodge {hero.GetAttr().GetVal(eRoleAttr.eRADodgeRating)} regen {hero.GetAttr().GetVal(eRoleAttr.eRAHpRecovery)} manaregen {hero.GetAttr().GetVal(eRoleAttr.eRAMpRecovery)} fire {hero.GetAttr().GetVal(eRoleAttr.eRAFireDamage)}");
        Console.WriteLine(string.Join(' ', hero._playerSkill.Learned.Select(s => s._id)));
        Console.WriteLine(string.Join(' ', hero.GetRoleStatus().GetStatusAmount()));
        for (int i = 0; i < count; i++)
        {
            // Layer 20 with rank 1 gives 2011, 2021, 2031, 2041 and then 2011 again; rank 50 gives
            // 2050 every time.
            uint id = (uint)layer * 100 + rank + (rank == 50 ? 0 : (uint)(i % 4 + 1) * 10);
            // The foe comes first, then its team without the zero entries. For rank 50 the
            // division rounds up: layer 60 adds 101, layer 61 adds 102.
            var o = ground.Meet(player, [id, .. DataManager.Instance().GetMonsterData(id)!._arrTeamMemberMonsterID.Where(static other => other != 0)], rank == 50 ? [100 + (uint)(layer + 59) / 60] : []);
            Console.WriteLine($"{o} foe hp {DataManager.Instance().GetMonsterData(id)!._attr.GetVal(eRoleAttr.eRAHpVal)} mp left {hero.GetMp()} losses {string.Join(' ', DataManager.Instance()._myDamageList)} / his {string.Join(' ', DataManager.Instance()._tarDamageList)}");
        }
    }
}
