namespace Gloamhold;

/// <summary>What a layer is made of: its region and floor plans, who lives there, and what lies about. All of it follows from the layer's number.</summary>
public sealed class MapLevelConfig(uint layer)
{
    public const int LayersARegion = 60, DrawnLayers = 10;

    /// <summary>The blessings that lie on layers: the first one's status, and how many follow each other from there.</summary>
    public const uint FirstRune = 20001;
    public const int RuneKinds = 5;

    /// <summary>What lies now and then where a blessing would: below it nobody knows the hero.</summary>
    public const uint Bedsheet = 20021;

    const uint LastRich = 13; // after ten small layers he first has to grow
    const uint FirstLarge = 20; // layer
    const int BooksOfRegions = 10, LayersASize = 3;
    const int LayersATier = 20, Tiers = 28;
    const uint BossEvery = 10;
    const int RunesASheet = 12;
    const uint LayersAMine = 5, FirstMine = 4;
    const uint MoneyBag = 1000, Breakable = 1100, Chest = 1200, FriendsChest = 1600, NextChest = 100; // drop tables, each followed by one for every tier

    /// <summary>Clothes of the ten regions.</summary>
    static readonly string[] _biomes = ["crypt", "marsh", "belly", "kitchens", "tombs", "stacks", "tickworks", "baths", "ballroom", "sky"];

    static readonly uint[] _names = [1061002, 1061003, 1061005, 1061006, 1061007, 1061010, 1061011, 1061013, 1061014, 1061015]; // texts

    static readonly eChestType[] _chestKinds =
        [eChestType.eChestRMB, eChestType.eChestGold, eChestType.eChestSilver, eChestType.eChestNormal, eChestType.eChestStatus, eChestType.eChestMonster];

    static readonly eMineType[] _mines = [eMineType.eMineIron, eMineType.eMineGold, eMineType.eMineTong, eMineType.eMineSilver];

    static readonly int[] _chests = [3, 12, 35, 90, 95, 100], _richChests = [5, 35, 75, 100];

    readonly FirstLayer? _first = layer is > 0 and <= DrawnLayers ? FirstLayer.All[layer - 1] : null;

    static DataManager Data => DataManager.Instance();

    public uint Layer => layer;

    /// <summary>From 0 to 9.</summary>
    public int Region => (int)Math.Min(_biomes.Length - 1, (layer - 1) / LayersARegion);

    public string Biome => _biomes[Region];

    /// <summary>What people call it: on the layer where the region begins with its name.</summary>
    public string Name => (layer - 1) % LayersARegion == 0 ? FullName : Phrases.Layer(layer);

    /// <summary>Such as "Layer 121 · Frostbelly".</summary>
    public string FullName => $"{Phrases.Layer(layer)} · {Records.Text(_names[Region])}";

    /// <summary>The region's tune.</summary>
    public string Music => $"explore-{Biome}";

    /// <summary>What is heard there besides: fire, water, somebody who snores.</summary>
    public string Ambience => $"air-{Biome}";

    /// <summary>The book in which the layer's floor plans stand. The first ten layers have one, and then three books lead on, each with larger plans, until the hero is ready for those of the regions.</summary>
    public int Book => layer <= DrawnLayers ? 0 : layer < FirstLarge ? BooksOfRegions + 1 + (int)(layer - DrawnLayers - 1) / LayersASize : Region + 1;

    /// <summary>The grade of what is found here; 0 on the layers above the first pet.</summary>
    public uint Tier => layer < DrawnLayers ? 0 : (uint)Math.Min(Tiers, (layer - 1) / LayersATier + 1);

    /// <summary>Of a hundred places for a pool of mana those that have one.</summary>
    public int PoolShare => Region == 7 ? 90 : 45;

    /// <summary>Of a hundred places for a friends' chest those that have one.</summary>
    public int FriendsChestShare => 50;

    /// <summary>How much of his health a trap takes.</summary>
    public float TrapDamage => .06f;

    /// <summary>How much of his mana a pool gives back.</summary>
    public double PoolMana => .6;

    /// <summary>What a cursed chest leaves on him.</summary>
    public uint Curse => 20011;

    /// <summary>What the vein yields that somebody guards here. Every fifth layer has one, iron first: the smith wants it early. So each mine can have all its veins.</summary>
    public eMineType Mine => layer % LayersAMine == FirstMine ? _mines[layer / LayersAMine % _mines.Length] : eMineType.eMineTypeMax;

    public uint MoneyBagDrop => MoneyBag + Tier;

    public uint BreakableDrop => Breakable + Tier;

    public uint ChestDrop(eChestType kind) => kind == eChestType.eChestSNS ? FriendsChest + Tier : Chest + ((uint)kind - 1) * NextChest + Tier;

    public uint DrawRune(Dice dice) => layer > DrawnLayers && dice.Whole(0, RunesASheet) == 0 ? Bedsheet : FirstRune + (uint)dice.Whole(0, RuneKinds);

    /// <summary>Of a hundred chests so many hold jewels, so many jewels or gold, and so on: silver, little, a curse, somebody asleep.</summary>
    public eChestType DrawChest(Dice dice)
    {
        int luck = dice.Whole(0, 100);
        return _chestKinds[Array.FindIndex(_first?.Chests ?? (layer <= LastRich ? _richChests : _chests), share => luck < share)];
    }

    /// <summary>Who may keep the way down; nobody on the very first layers. Whoever has just moved in shows himself there.</summary>
    public uint[] Gatekeepers => _first?.Gatekeepers
        ?? (layer % BossEvery == 0 ? [MonsterId.OfBoss(layer)]
        : Data.GetNewTenant(layer) is { } tenant ? [MonsterId.InRank(tenant._id, MonsterId.Gatekeeper)]
        : [.. Data.GetMonsterSeats(layer).Select(seat => MonsterId.Of(layer, seat, MonsterId.Gatekeeper))]);

    /// <summary>Whom one should know of before one goes there: who keeps the way down, or else the gilded one.</summary>
    public uint[] Hosts => _first is { Gatekeepers: [] } ? _first.Gilded : Gatekeepers;

    /// <summary>What the next thing gives that makes him faster.</summary>
    public static uint DrawSpeed(Dice dice) => Data.GetGameConfig()._arrSpeedToolStatus is { Length: > 0 } some ? some[dice.Whole(0, some.Length)] : 0;

    /// <summary>The leader of those who stand on a block of this kind; 0 if nobody does. For whoever is away now another one stands in.</summary>
    public uint DrawMonster(eBlockFuncType kind, Dice dice)
    {
        uint[] some = [.. Those(kind).Where(static id => Data.GetMonsterData(id) is { } foe && GameApplication.Instance.GetPlayer()?.IsAway(foe) != true)];
        return some.Length > 0 ? some[dice.Whole(0, some.Length)] : 0;
    }

    uint[] Those(eBlockFuncType kind)
    {
        if ((kind == eBlockFuncType.eBFTypeMonsterDoor ? Gatekeepers : _first?.Those(kind)) is { } some)
            return some;
        if (kind == eBlockFuncType.eBFTypeMonsterBoss && layer % BossEvery == 0)
            return [MonsterId.OfBoss(layer)];
        uint rank = kind switch
        {
            eBlockFuncType.eBFTypeMonsterElite or eBlockFuncType.eBFTypeMonsterBoss or eBlockFuncType.eBFTypeMineMonster => MonsterId.Elite,
            eBlockFuncType.eBFTypeMonsterRare => MonsterId.Gilded,
            eBlockFuncType.eBFTypeMonsterKey => MonsterId.KeyBearer,
            _ => 0,
        };
        return [.. Data.GetMonsterSeats(layer).Select(seat => MonsterId.Of(layer, seat, rank))];
    }
}
