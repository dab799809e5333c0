using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The three chests behind a beaten floor of the tower. They hold the floor's three prizes in random order, which is drawn as they are opened.</summary>
public sealed class TowerChests(TowerPveData tower, uint floor) : ISavedRecord<TowerChests>
{
    public const int Closed = -1;

    const int Best = 2;

    /// <summary>The index of the prize in each chest; <see cref="Closed"/> until it is opened.</summary>
    readonly int[] _given = [Closed, Closed, Closed];

    /// <summary>The number of chests opened for gems.</summary>
    int _paid;

    public int Opened => _given.Count(static prize => prize != Closed);

    public int this[int chest] => _given[chest];

    /// <summary>Returns one of the floor's three prizes. The last one is the rarest.</summary>
    public CItemInfo Prize(int prize) => tower.Prize(floor, prize);

    /// <summary>Returns the price of the next chest in gems.</summary>
    public long PriceFor(Player hero)
    {
        var config = DataManager.Instance().GetGameConfig();
        return Opened == 0 ? 0 : hero.GetRoleRight().Price((uint)(_paid == 0 ? config._uTowerPVESecondChestGem : config._uTowerPVEThirdChestGem).data, eAddonEffectType.eAETTowerGem);
    }

    /// <summary>The number of chests that can still be opened for a film instead of gems.</summary>
    public int FilmsLeft => Opened == 0 ? 0 : GameSwitch._nTowerVideoNum - (Opened - 1 - _paid);

    /// <param name="dice">A random number from 0 to 99.</param>
    /// <param name="film">True if the player has watched a film instead of paying gems.</param>
    public CItemInfo Open(int chest, int dice, bool film = false)
    {
        if (Opened > 0 && !film)
            _paid++;
        _given[chest] = Draw(dice);
        return Prize(_given[chest]);
    }

    int Draw(int dice) => Opened switch
    {
        0 => dice <= 10 ? Best : dice <= 40 ? 1 : 0,
        1 => _given.Max() switch
        {
            0 => dice <= 30 ? Best : 1,
            1 => dice <= 10 ? Best : 0,
            _ => dice <= 20 ? 1 : 0,
        },
        _ => Enumerable.Range(0, _given.Length).First(prize => !_given.Contains(prize)),
    };

    public JsonArray PackJsonData() => [tower._id, floor, _paid, new JsonArray([.. _given])];

    public static TowerChests? Unpack(JsonNode? data)
    {
        if (data is not JsonArray { Count: 4 } cells || cells[3] is not JsonArray { Count: TowerPveData.TOWERPVE_REWARD_MAX } given
            || DataManager.Instance()._arrTowerPveData.Find(row => row._id == cells[0].As(0u)) is not { } tower || tower.MonsterOf(cells[1].As(0u)) is null)
            return null;
        var chests = new TowerChests(tower, cells[1].As(0u)) { _paid = cells[2].As(0) };
        for (int i = 0; i < given.Count; i++)
            chests._given[i] = Math.Clamp(given[i].As(Closed), Closed, Best);
        return chests;
    }
}
