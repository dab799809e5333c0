using static Gloamhold.Tests.TableRows;

namespace Gloamhold.Tests;

/// <summary>A game with some things in it, and a hero who owns none of them yet.</summary>
sealed class Household : IDisposable
{
    public const uint Potion = 401001, Bread = 401002, Blade = 111001, Coat = 102001, Gloves = 106001, Ore = 201001, Ruby = 301001, Sapphire = 301002;

    const int Cells = 95, FirstAttribute = 37;

    readonly BareGame _game = new();

    public Household()
    {
        _game.Put("@item", "head",
            Thing(Potion, eItemType.eItemTypeConsume, 20, (28, "11"), (29, "30;50")), Thing(Bread, eItemType.eItemTypeConsume, 20, (28, "15"), (29, "1_20_1_2_5;21_40_3_401001_4;41_60_0_1_1")),
            Gear(Blade, 9), Gear(Coat, 1), Gear(Gloves, 5), Thing(Ore, eItemType.eItemTypeMaterial, 10, (27, "1")),
            Thing(Ruby, eItemType.eItemTypeGem, 10, (FirstAttribute + 2 * (int)eRoleAttr.eRAMagicVal, "5")), Thing(Sapphire, eItemType.eItemTypeGem, 10, (FirstAttribute + 2 * (int)eRoleAttr.eRAAttackVal, "5")));
        Assert.True(ItemData.Load(Data._arrItemData));
        var level = Enumerable.Range(0, 29).SelectMany(static kind => new[] { (5 + 2 * kind, "0"), (63 + 2 * kind, "0") }).ToList();
        level.AddRange([(5 + 2 * (int)eRoleAttr.eRAHpVal, "10"), (63 + 2 * (int)eRoleAttr.eRAHpVal, "90"), (5 + 2 * (int)eRoleAttr.eRADefenseVal, "1"), (63 + 2 * (int)eRoleAttr.eRADefenseVal, "9")]);
        _game.Put("@randomattr", "head", Row(121, [(0, "1"), (1, "1"), .. level]));
        Assert.True(RandomAttrData.Load(Data._arrRandomAttrData));
        Hero = new();
    }

    public Player Hero { get; }

    public DataManager Data => _game.Data;

    public GameApplication Game => _game.Game;

    public void Put(string table, params string[] rows) => _game.Put(table, ["head", .. rows]);

    /// <summary>What lies in a range, place by place: "3×401001 - 1×111001".</summary>
    public static string Told(ItemPackage package, int first, int count) =>
        string.Join(' ', package.Items.Skip(first).Take(count).Select(static item => item.IsEmpty ? "-" : $"{item._uOverlayCnt}×{item._idData}")).TrimEnd(' ', '-');

    public void Dispose() => _game.Dispose();

    static string Gear(uint id, int slot) => Thing(id, eItemType.eItemTypeEquip, 1, (8, $"{slot}"), (33, "2"), (34, "4"), (35, "1"), (36, "1"), (FirstAttribute + 2 * (int)eRoleAttr.eRAHpVal, $"{slot * 10}"));

    static string Thing(uint id, eItemType type, int stack, params (int Column, string Text)[] cells) =>
        Row(Cells, [(0, $"{id}"), (7, $"{(int)type}"), (23, $"{stack}"), .. cells]);
}
