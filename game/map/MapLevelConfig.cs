using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>What a layer is made of: its region and floor plans, who lives there, and what lies about. All of it follows from the layer's number.</summary>
public sealed class MapLevelConfig(uint layer)
{
    public const int LayersARegion = 60, DrawnLayers = 10;

    const int LayersATier = 20, Tiers = 28, Creatures = 4;
    const uint Elite = 1, Gilded = 2, KeyBearer = 4, Gatekeeper = 5, Boss = 50, BossEvery = 10;
    const uint MoneyBag = 1000, Breakable = 1100, Chest = 1200, FriendsChest = 1600, NextChest = 100; // drop tables, each followed by one for every tier

    /// <summary>Clothes of the ten regions.</summary>
    static readonly string[] _biomes = ["crypt", "marsh", "belly", "kitchens", "tombs", "stacks", "tickworks", "baths", "ballroom", "sky"];

    static readonly string[] _music =
        ["explore", "explore-swamp", "explore-ice", "explore-lava", "explore-tomb", "explore", "explore", "explore-swamp", "explore-void", "explore-void"];

    /// <summary>On the first layers one meets the region's creatures one after the other.</summary>
    static readonly int[] _known = [1, 2, 3, 3, 3, 3, 3, 4, 4, 4];

    /// <summary>Of a hundred chests those with jewels, gold and silver; the others are plain.</summary>
    static readonly (int Share, eChestType Kind)[] _chests = [(3, eChestType.eChestRMB), (12, eChestType.eChestGold), (35, eChestType.eChestSilver), (100, eChestType.eChestNormal)];

    static readonly uint[] _runes = [20001, 20002, 20003, 20004, 20005];

    public uint Layer => layer;

    /// <summary>From 0 to 9.</summary>
    public int Region => (int)Math.Min(_biomes.Length - 1, (layer - 1) / LayersARegion);

    public string Biome => _biomes[Region];

    /// <summary>What is heard there.</summary>
    public string Music => _music[Region];

    /// <summary>The book in which the layer's floor plans stand.</summary>
    public int Book => layer <= DrawnLayers ? 0 : Region + 1;

    /// <summary>The grade of what is found here.</summary>
    public uint Tier => (uint)Math.Min(Tiers, layer / LayersATier + 1);

    /// <summary>Of a hundred places for a pool of mana those that have one.</summary>
    public int PoolShare => Region == 7 ? 90 : 45;

    /// <summary>How much of his health a trap takes.</summary>
    public double TrapDamage => .06;

    /// <summary>How much of his mana a pool gives back.</summary>
    public double PoolMana => .6;

    public uint MoneyBagDrop => MoneyBag + Tier;

    public uint BreakableDrop => Breakable + Tier;

    public uint ChestDrop(eChestType kind) => kind == eChestType.eChestSNS ? FriendsChest + Tier : Chest + ((uint)kind - 1) * NextChest + Tier;

    public uint DrawRune(Dice dice) => _runes[dice.Whole(0, _runes.Length)];

    public eChestType DrawChest(Dice dice) => dice.Whole(0, 100) is var luck ? _chests.First(chest => luck < chest.Share).Kind : default;

    /// <summary>The leader of those who stand on a block of this kind; 0 if nobody does.</summary>
    public uint DrawMonster(eBlockFuncType kind, Dice dice)
    {
        if (kind is eBlockFuncType.eBFTypeMonsterDoor or eBlockFuncType.eBFTypeMonsterBoss && layer % BossEvery == 0)
            return layer * 100 + Boss;
        if (kind == eBlockFuncType.eBFTypeMonsterElite && layer == 6)
            return 841; // he has come up from layer 8, and is too strong for those who run into him
        int creature = dice.Whole(1, 1 + (layer <= DrawnLayers ? _known[layer - 1] : Creatures));
        return layer * 100 + (uint)creature * 10 + kind switch
        {
            eBlockFuncType.eBFTypeMonsterElite or eBlockFuncType.eBFTypeMonsterBoss => Elite,
            eBlockFuncType.eBFTypeMonsterRare => Gilded,
            eBlockFuncType.eBFTypeMonsterKey => KeyBearer,
            eBlockFuncType.eBFTypeMonsterDoor => Gatekeeper,
            _ => 0,
        };
    }
}
