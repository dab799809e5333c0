using static Gloamhold.Tests.TableRows;

namespace Gloamhold.Tests;

/// <summary>A game with a small table of items, and a hero who owns none of them yet.</summary>
sealed class Household : IDisposable
{
    public const uint Potion = 401001, Bread = 401002, Blade = 111001, Coat = 102001, Gloves = 106001, Ore = 201001, Ruby = 301001, Sapphire = 301002;

    readonly BareGame _game = new();

    public Household()
    {
        // The potion restores 30% of the health and 50 more, and bread becomes something else, depending on the layer.
        _game.Put("@item", "head",
            ItemRow(Potion, eItemType.eItemTypeConsume, 20, ("use", "11"), ("effect", "30;50")), ItemRow(Bread, eItemType.eItemTypeConsume, 20, ("use", "15"), ("effect", "1_20_1_2_5;21_40_3_401001_4;41_60_0_1_1")),
            GearRow(Blade, 9), GearRow(Coat, 1), GearRow(Gloves, 5), ItemRow(Ore, eItemType.eItemTypeMaterial, 10, ("keep", "1")),
            ItemRow(Ruby, eItemType.eItemTypeGem, 10, ("gain.magic", "5")), ItemRow(Sapphire, eItemType.eItemTypeGem, 10, ("gain.attack", "5")));
        Assert.True(ItemData.Load(Data._arrItemData));
        _game.Put("@randomattr", "head", Row("randomattr", ("id", "1"), ("level", "1"), ("least.health", "10"), ("most.health", "90"), ("least.defence", "1"), ("most.defence", "9")));
        Assert.True(RandomAttrData.Load(Data._arrRandomAttrData));
        Hero = new();
    }

    public Player Hero { get; }

    public DataManager Data => _game.Data;

    public GameApplication Game => _game.Game;

    public void Put(string table, params string[] rows) => _game.Put(table, ["head", .. rows]);

    /// <summary>Describes a range of slots, such as "3×401001 - 1×111001". A dash is an empty slot.</summary>
    public static string DescribeSlots(ItemPackage package, int first, int count) =>
        string.Join(' ', package.Items.Skip(first).Take(count).Select(static item => item.IsEmpty ? "-" : $"{item._uOverlayCnt}×{item._idData}")).TrimEnd(' ', '-');

    public void Dispose() => _game.Dispose();

    static string GearRow(uint id, int slot) => ItemRow(id, eItemType.eItemTypeEquip, 1, ("slot", $"{slot}"), ("rollsmin", "2"), ("rollsmax", "4"), ("rolllevelmin", "1"), ("rolllevelmax", "1"), ("gain.health", $"{slot * 10}"));

    static string ItemRow(uint id, eItemType type, int stack, params (string Column, string Text)[] cells) =>
        Row("item", [("id", $"{id}"), ("kind", $"{(int)type}"), ("stack", $"{stack}"), .. cells]);
}
