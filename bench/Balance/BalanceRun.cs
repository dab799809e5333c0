using Gloamhold.Engine;

namespace Gloamhold.Bench;

/// <summary>What a typical hero meets on some layers, as one table.</summary>
static class BalanceRun
{
    const int Fights = 200, Bosses = 100;

    static readonly int[] _layers = [1, 2, 4, 6, 8, 10, 12, 15, 18, 20, 30, 40, 60, 90, 120, 180, 240, 300, 360, 420, 480, 540, 600];

    public static void Print(IEnumerable<string> layers)
    {
        string root = Path.Combine(AppContext.BaseDirectory, "../../../..");
        var model = new BalanceModel(Path.Combine(root, "assets"));
        using var ground = new ProvingGround(Assets.Open(Path.Combine(root, "build/gloamhold.bundle")));
        Console.WriteLine("layer level  attack (model)  health (model)  armour | foe      hits  seconds   hurt  potions    die   coins     xp");
        foreach (int layer in layers.Select(int.Parse).DefaultIfEmpty() is var asked && asked.First() > 0 ? asked : _layers)
            Print(ground, model, layer);
    }

    static void Print(ProvingGround ground, BalanceModel model, int layer)
    {
        ground.Seed(layer);
        var hero = new TypicalHero(model).Make(layer);
        var attr = hero.GetAttr();
        float attack = (attr.GetVal(eRoleAttr.eRAAttackMinVal) + attr.GetVal(eRoleAttr.eRAAttackMaxVal)) / 2;
        string head = $"{layer,5} {hero.GetLevel(),5} {attack,7:0} {model["heroAttack", layer],7:0} {hero.GetMaxHp(),8} {model["heroHealth", layer],7:0} {attr.GetVal(eRoleAttr.eRADefenseVal),5:0} {model["heroDefence", layer],5:0} |";
        foreach (var (name, rank) in new[] { ("normal", 0u), ("elite", 1u), ("gilded", 2u), ("door", 5u), ("boss", 50u) })
        {
            if (rank == 50 && layer % 10 != 0)
                continue;
            var player = new TypicalPlayer(hero, (uint)(401001 + (model["tier", layer] > 3 ? 1 : 0) + (model["tier", layer] > 12 ? 1 : 0)));
            player.Rest();
            var fights = new List<Outcome>();
            for (int i = 0; i < (rank == 50 ? Bosses : Fights); i++)
            {
                uint id = (uint)layer * 100 + rank + (rank == 50 ? 0 : (uint)(i % 4 + 1) * 10);
                if (rank == 50)
                    player.Rest();
                fights.Add(ground.Meet(player, [id, .. DataManager.Instance().GetMonsterData(id)!._arrTeamMemberMonsterID.Where(static other => other != 0)], rank == 50 ? [100 + (uint)(layer + 59) / 60] : []));
            }
            Console.WriteLine($"{head} {name,-7} {fights.Average(f => f.Hits),5:0.0} {fights.Average(f => f.Seconds),8:0.0} {fights.Average(f => f.Hurt),6:0%} {fights.Average(f => f.Potions),8:0.00} {fights.Average(f => f.Won ? 0.0 : 1),6:0%} {fights.Average(f => f.Gold),7:0} {fights.Average(f => f.Xp),6:0}");
            head = new(' ', head.Length - 1);
            head += "|";
        }
    }
}
