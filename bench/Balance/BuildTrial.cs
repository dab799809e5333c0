using Gloamhold.Server;
using static Gloamhold.eRoleAttr;

namespace Gloamhold.Bench;

/// <summary>Lets typical heroes with different builds, or with jewels of one kind only, fight the boss and the plain monsters of their depth.</summary>
static class BuildTrial
{
    const int BossFights = 24, PlainFights = 120, PlainMonsterKinds = 4, PlainMonstersPerLayer = 30;
    const int JewelLevels = 15, RoyalJewelLevels = 3;
    const uint BroomSkill = 3, ColdSkill = 4; // ids of two skill families, of which a hero can learn only one
    const uint FirstJewel = 301001, FirstRoyalJewel = 301061;

    static readonly int[] _layers = [20, 40, 60, 120, 180, 300, 420, 590];

    /// <summary>The attributes that get the points of a build, and its skills in the order in which they are learned.</summary>
    static readonly (string Name, eRoleAttr[] Points, uint[] Skills)[] _builds =
    [
        ("half", [eRAStrAttrVal, eRAVitAttrVal], RivalBuild.SkillOrder),
        ("strength", [eRAStrAttrVal], RivalBuild.SkillOrder),
        ("vitality", [eRAVitAttrVal], [1, 3, 5, 7, 9, 23, 21, 22, 25, 55, 11, 12, 14, 13, 15, 16, 51, 53, 59, 26, 41, 42, 44, 43, 45, 46]),
        ("agility", [eRAAgiAttrVal], [1, 3, 5, 7, 9, 11, 12, 14, 21, 24, 16, 15, 51, 53, 59, 22]),
        ("intellect", [eRAIntAttrVal], [2, 4, 5, 8, 10, 31, 32, 33, 52, 34, 54, 35, 36, 58, 21, 22, 25, 26, 56]),
    ];

    static readonly string[] _jewels = ["ruby", "sapphire", "emerald", "topaz"];

    public static void Print(int[] layers)
    {
        using var ground = new ProvingGround();
        Console.WriteLine("A boss: seconds, health lost, potions, and how often he falls. A plain monster: seconds, and the potions that thirty of them cost.");
        Console.WriteLine($"layer │ {string.Join(" │ ", _builds.Select(static build => build.Name).Append("half, ignores the trick").Concat(_jewels).Select(static name => $"{name,-27}"))}");
        foreach (int layer in layers.Length > 0 ? layers : _layers)
            Console.WriteLine($"{layer,5} │ {string.Join(" │ ", _builds.Select(build => TestBuild(ground, layer, hero => ApplyBuild(hero, layer, build.Points, build.Skills))).Append(TestBuild(ground, layer, static _ => { }, knowsTricks: false)).Concat(_jewels.Select((_, kind) => TestBuild(ground, layer, hero => SetJewelKind(hero, kind)))))}");
    }

    static string TestBuild(ProvingGround ground, int layer, Action<Player> changeHero, bool knowsTricks = true)
    {
        var player = ground.CreatePlayer(layer);
        player.KnowsTricks = knowsTricks;
        changeHero(player.Hero);
        player.Hero.CalaculatePlayerAttr();
        var boss = new FoeResults("boss", Count: 1, [.. Enumerable.Range(0, BossFights).Select(_ => Meet(MonsterId.OfBoss((uint)layer / 10 * 10), rested: true))]);
        var plain = new FoeResults("normal", PlainMonstersPerLayer, [.. Enumerable.Range(0, PlainFights).Select(fight => Meet(MonsterId.Of((uint)layer, (uint)(fight % PlainMonsterKinds) + 1, rank: 0), rested: fight == 0))]);
        return FormattableString.Invariant($"{boss.Seconds,3:0}s {boss.HealthLoss,4:0%} {boss.Potions,3:0.0}p {(boss.DefeatRate > 0 ? $"†{boss.DefeatRate:0%}" : ""),4} {plain.Seconds,4:0.0}s {plain.Potions * plain.Count,2:0}p");

        Outcome Meet(uint foe, bool rested)
        {
            if (rested)
                player.Restore();
            return ground.RunFight(player, MonsterGroup.FromRow(foe));
        }
    }

    /// <summary>Gives a hero a build. If none of its skills helps against the trick of the boss, he learns the cold skill instead of the broom.</summary>
    static void ApplyBuild(Player hero, int layer, eRoleAttr[] points, uint[] skills)
    {
        ApplyBuild(hero, points, skills);
        if (SkillTactics.LacksAnswerToTrick(hero, MonsterGroup.FromRow(MonsterId.OfBoss((uint)layer / 10 * 10)).Monsters[0]))
            ApplyBuild(hero, points, [.. skills.Select(static family => family == BroomSkill ? ColdSkill : family)]);
    }

    static void ApplyBuild(Player hero, eRoleAttr[] points, uint[] skills)
    {
        hero.ResetAttrPoint();
        uint each = hero._uLeaveAttrPoints.data / (uint)points.Length;
        hero.AssignPoints([.. points.Select(point => (point, each))]);
        foreach (bool talents in new[] { true, false })
            hero.ResetSkillAttrPoint(talents);
        foreach (uint family in skills)
            while (hero.Learn(family))
            {
            }
    }

    /// <summary>Replaces all jewels in the hero's gear with jewels of one kind at the same level.</summary>
    static void SetJewelKind(Player hero, int kind)
    {
        foreach (var gear in hero._equipPackage.Items.Where(static gear => !gear.IsEmpty))
        {
            for (int socket = 0; socket < Item.MaxSockets; socket++)
                if (gear._arrGem[socket] is not 0 and var jewel)
                    gear._arrGem[socket] = jewel < FirstRoyalJewel ? Same(jewel, FirstJewel, JewelLevels) : Same(jewel, FirstRoyalJewel, RoyalJewelLevels);
            gear.ReCalaculateAttr(hero);
        }

        uint Same(uint jewel, uint first, int steps) => first + (uint)(kind * steps) + (jewel - first) % (uint)steps;
    }
}
