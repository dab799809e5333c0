namespace Gloamhold;

/// <summary>The monsters and chests of one of the first ten layers. These layers teach the game, so they are set by hand and not by a formula.</summary>
/// <param name="Chests">Cumulative percentages, see <see cref="MapLevelConfig.DrawChest"/>.</param>
/// <param name="Monsters">The ids of common monsters, made by <see cref="MonsterId"/>: 420 is monster 2 of layer 4. An id that stands here twice comes twice as often.</param>
sealed record FirstLayer(int[] Chests, uint[] Monsters, uint[] Gilded, uint[] KeyBearers, uint[] Elites, uint[] Gatekeepers)
{
    static readonly int[] _poorChests = [0, 25, 65, 100], _goldChests = [0, 100], _fairChests = [0, 50, 100];

    public static readonly FirstLayer[] All =
    [
        new(_poorChests, [110], [112], KeyBearers: [], Elites: [], Gatekeepers: []),
        new(_poorChests, [210, 210, 220], [222], [], [], []),
        new(_poorChests, [310, 320, 330], [332], [434], [], []),
        new(_poorChests, [420, 420, 420, 410], [412], [414], [421], [515]), // the first two gatekeepers belong to the next layer: a hero who drinks no potions may lose to them
        new(_poorChests, [510, 530, 540], [542], [514], [521], [645]),
        new(_goldChests, [620, 630, 640], [642], [624], [1241], [615]), // the elite belongs to layer 12, and is too strong for a hero on this one
        new(_fairChests, [710, 720, 730, 740], [712], [714], [721], [735]),
        new(_fairChests, [820, 830, 840], [842], [824], [811], [825]),
        new(_fairChests, [910, 920, 930, 940], [942], [914], [931, 921], [925]),
        new(_fairChests, [1010, 1020, 1030, 1040], [1042], [1024], [1031], [1050]),
    ];

    /// <summary>The ids of the monsters that can stand on a block of this kind. Gatekeepers are listed apart.</summary>
    public uint[] GetMonsters(eBlockFuncType kind) => kind switch
    {
        eBlockFuncType.eBFTypeMonsterElite or eBlockFuncType.eBFTypeMonsterBoss or eBlockFuncType.eBFTypeMineMonster => Elites,
        eBlockFuncType.eBFTypeMonsterRare => Gilded,
        eBlockFuncType.eBFTypeMonsterKey => KeyBearers,
        _ => Monsters,
    };
}
