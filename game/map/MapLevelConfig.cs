namespace Gloamhold;

/// <summary>The settings of a layer: its region, floor plans, monsters and treasures. All of them follow from the layer's number.</summary>
public sealed class MapLevelConfig(uint layer)
{
    public const int LayersPerRegion = 60, DrawnLayers = 10;

    /// <summary>The status id of the first rune. The other runes follow it.</summary>
    public const uint FirstRune = 20001;
    public const int RuneKinds = 5;

    /// <summary>The status id of the bedsheet, which sometimes lies in place of a rune and makes the hero invisible.</summary>
    public const uint Bedsheet = 20021;

    const uint LastRichLayer = 13; // after ten small layers, richer chests help the hero to get stronger
    const uint FirstLargeLayer = 20;
    const int RegionBooks = 10, LayersPerSmallBook = 3;
    const int LayersPerTier = 20, Tiers = 28;
    const uint BossEvery = 10;
    const int RunesPerBedsheet = 12;
    const uint LayersPerVein = 5, FirstVeinLayer = 4;
    const uint MoneyBagTable = 1000, BreakableTable = 1100, ChestTable = 1200, FriendsChestTable = 1600, TablesPerChestKind = 100; // the first drop table of each, followed by one for each tier

    static readonly string[] _biomes = ["crypt", "marsh", "belly", "kitchens", "tombs", "stacks", "tickworks", "baths", "ballroom", "sky"];

    static readonly uint[] _regionNameIds = [1061002, 1061003, 1061005, 1061006, 1061007, 1061010, 1061011, 1061013, 1061014, 1061015];

    static readonly eChestType[] _chestKinds =
        [eChestType.eChestRMB, eChestType.eChestGold, eChestType.eChestSilver, eChestType.eChestNormal, eChestType.eChestStatus, eChestType.eChestMonster];

    static readonly eMineType[] _mines = [eMineType.eMineIron, eMineType.eMineGold, eMineType.eMineTong, eMineType.eMineSilver];

    static readonly int[] _chestShares = [3, 12, 35, 90, 95, 100], _richChestShares = [5, 35, 75, 100];

    readonly FirstLayer? _first = layer is > 0 and <= DrawnLayers ? FirstLayer.All[layer - 1] : null;

    static DataManager Data => DataManager.Instance();

    public uint Layer => layer;

    /// <summary>The index of the region, 0 to 9.</summary>
    public int Region => (int)Math.Min(_biomes.Length - 1, (layer - 1) / LayersPerRegion);

    public string Biome => _biomes[Region];

    /// <summary>The name of the layer. Where a region begins, it includes the region's name.</summary>
    public string Name => (layer - 1) % LayersPerRegion == 0 ? FullName : Phrases.Layer(layer);

    /// <summary>The name with the region, such as "Layer 121 · Frostbelly".</summary>
    public string FullName => $"{Phrases.Layer(layer)} · {Records.Text(_regionNameIds[Region])}";

    public string Music => $"explore-{Biome}";

    public string Ambience => $"air-{Biome}";

    /// <summary>The book with the layer's floor plans: one for the first ten layers, then three with larger and larger plans, then one for each region.</summary>
    public int Book => layer <= DrawnLayers ? 0 : layer < FirstLargeLayer ? RegionBooks + 1 + (int)(layer - DrawnLayers - 1) / LayersPerSmallBook : Region + 1;

    /// <summary>The tier of the layer's drop tables, 1 to 28; 0 on the first nine layers.</summary>
    public uint Tier => layer < DrawnLayers ? 0 : (uint)Math.Min(Tiers, (layer - 1) / LayersPerTier + 1);

    /// <summary>The percentage of places for a mana pool that have one. Region 7, the baths, has the most.</summary>
    public int PoolShare => Region == 7 ? 90 : 45;

    /// <summary>The percentage of places for a friends' chest that have one.</summary>
    public int FriendsChestShare => 50;

    /// <summary>The share of the hero's full health that a trap takes.</summary>
    public float TrapDamage => .06f;

    /// <summary>The share of the hero's full mana that a pool gives.</summary>
    public double PoolMana => .6;

    /// <summary>The status that a cursed chest gives.</summary>
    public uint Curse => 20011;

    /// <summary>The ore of the layer's guarded vein. Every fifth layer has one, and the four ores take turns: iron first, because the smith needs it early. Other layers have <see cref="eMineType.eMineTypeMax"/>.</summary>
    public eMineType Mine => layer % LayersPerVein == FirstVeinLayer ? _mines[layer / LayersPerVein % _mines.Length] : eMineType.eMineTypeMax;

    public uint MoneyBagDrop => MoneyBagTable + Tier;

    public uint BreakableDrop => BreakableTable + Tier;

    public uint ChestDrop(eChestType kind) => kind == eChestType.eChestSNS ? FriendsChestTable + Tier : ChestTable + ((uint)kind - 1) * TablesPerChestKind + Tier;

    public uint DrawRune(Dice dice) => layer > DrawnLayers && dice.Whole(0, RunesPerBedsheet) == 0 ? Bedsheet : FirstRune + (uint)dice.Whole(0, RuneKinds);

    /// <summary>Draws the kind of a chest by cumulative percentages: jewels, gold, silver, common, a curse, a monster.</summary>
    public eChestType DrawChest(Dice dice)
    {
        int luck = dice.Whole(0, 100);
        return _chestKinds[Array.FindIndex(_first?.Chests ?? (layer <= LastRichLayer ? _richChestShares : _chestShares), share => luck < share)];
    }

    /// <summary>The ids of the monsters that can guard the way down: the boss, else a creature that is new here, else any. Empty on the very first layers.</summary>
    public uint[] Gatekeepers => _first?.Gatekeepers
        ?? (layer % BossEvery == 0 ? [MonsterId.OfBoss(layer)]
        : Data.GetNewMonster(layer) is { } tenant ? [MonsterId.WithRank(tenant._id, MonsterId.Gatekeeper)]
        : [.. Data.GetMonsterSeats(layer).Select(seat => MonsterId.Of(layer, seat, MonsterId.Gatekeeper))]);

    /// <summary>The ids of the monsters to show before the hero enters the layer: the gatekeepers, or else the gilded ones.</summary>
    public uint[] MonstersToShow => _first is { Gatekeepers: [] } ? _first.Gilded : Gatekeepers;

    /// <summary>Draws the status that a speed rune gives; 0 if there is none.</summary>
    public static uint DrawSpeed(Dice dice) => Data.GetGameConfig()._arrSpeedToolStatus is { Length: > 0 } some ? some[dice.Whole(0, some.Length)] : 0;

    /// <summary>Draws the leading monster for a block of this kind, from those that are not away now; 0 if there is none.</summary>
    public uint DrawMonster(eBlockFuncType kind, Dice dice)
    {
        uint[] some = [.. GetMonsters(kind).Where(static id => Data.GetMonsterData(id) is { } foe && GameApplication.Instance.GetPlayer()?.IsAway(foe) != true)];
        return some.Length > 0 ? some[dice.Whole(0, some.Length)] : 0;
    }

    uint[] GetMonsters(eBlockFuncType kind)
    {
        if ((kind == eBlockFuncType.eBFTypeMonsterDoor ? Gatekeepers : _first?.GetMonsters(kind)) is { } some)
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
