namespace Gloamhold;

/// <summary>Who lives on one of the first layers, and what its chests hold. These layers teach the game, so nothing there is left to a formula.</summary>
/// <param name="Chests">See <see cref="MapLevelConfig.DrawChest"/>.</param>
/// <param name="Monsters">Who is named more often comes more often.</param>
sealed record FirstLayer(int[] Chests, uint[] Monsters, uint[] Gilded, uint[] KeyBearers, uint[] Elites, uint[] Gatekeepers)
{
    static readonly int[] _humble = [0, 25, 65, 100], _golden = [0, 100], _fair = [0, 50, 100];

    public static readonly FirstLayer[] All =
    [
        new(_humble, [110], [112], [], [], []),
        new(_humble, [210, 210, 220], [222], [], [], []),
        new(_humble, [310, 320, 330], [332], [434], [], []),
        new(_humble, [420, 420, 420, 410], [412], [414], [421], [515]), // the first two gatekeepers live one layer deeper: somebody who never drinks may fall before them
        new(_humble, [510, 530, 540], [542], [514], [521], [645]),
        new(_golden, [620, 630, 640], [642], [624], [1241], [615]), // he has come up from layer 12, and is too strong for those who run into him
        new(_fair, [710, 720, 730, 740], [712], [714], [721], [735]),
        new(_fair, [820, 830, 840], [842], [824], [811], [825]),
        new(_fair, [910, 920, 930, 940], [942], [914], [931, 921], [925]),
        new(_fair, [1010, 1020, 1030, 1040], [1042], [1024], [1031], [1050]),
    ];

    /// <summary>Who may stand on a block of this kind, other than at the way down.</summary>
    public uint[] Those(eBlockFuncType kind) => kind switch
    {
        eBlockFuncType.eBFTypeMonsterElite or eBlockFuncType.eBFTypeMonsterBoss or eBlockFuncType.eBFTypeMineMonster => Elites,
        eBlockFuncType.eBFTypeMonsterRare => Gilded,
        eBlockFuncType.eBFTypeMonsterKey => KeyBearers,
        _ => Monsters,
    };
}
