using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The three chests behind a beaten floor of the tower. They hold the floor's three prizes in random order, which is drawn as they are opened.</summary>
public sealed class TowerChests(TowerPveData tower, uint floor) : ISavedRecord<TowerChests>
{
    public const int Closed = -1;

    const int RarePrize = 2;

    /// <summary>The index of the prize in each chest; <see cref="Closed"/> until it is opened.</summary>
    readonly int[] _drawnPrizes = [Closed, Closed, Closed];

    /// <summary>The number of chests opened for gems.</summary>
    int _paidChests;

    public int OpenedCount => _drawnPrizes.Count(static prize => prize != Closed);

    public int this[int chest] => _drawnPrizes[chest];

    /// <summary>Returns one of the floor's three prizes. The last one is the rarest.</summary>
    public CItemInfo Prize(int prize) => tower.Prize(floor, prize);

    /// <summary>Returns the price of the next chest in gems.</summary>
    public long PriceFor(Player hero)
    {
        var config = DataManager.Instance().GetGameConfig();
        return OpenedCount == 0 ? 0 : hero.GetRoleRight().Price((uint)(_paidChests == 0 ? config._uTowerPVESecondChestGem : config._uTowerPVEThirdChestGem).data, eAddonEffectType.eAETTowerGem);
    }

    /// <summary>The number of chests that can still be opened for a film instead of gems.</summary>
    public int FilmsLeft => OpenedCount == 0 ? 0 : GameSwitch._nTowerVideoNum - (OpenedCount - 1 - _paidChests);

    /// <param name="dice">A random number from 0 to 99.</param>
    /// <param name="film">True if the player has watched a film instead of paying gems.</param>
    public CItemInfo Open(int chest, int dice, bool film = false)
    {
        if (OpenedCount > 0 && !film)
            _paidChests++;
        _drawnPrizes[chest] = DrawPrize(dice);
        return Prize(_drawnPrizes[chest]);
    }

    int DrawPrize(int dice) => OpenedCount switch
    {
        0 => dice <= 10 ? RarePrize : dice <= 40 ? 1 : 0,
        1 => _drawnPrizes.Max() switch // the prize that was drawn first
        {
            0 => dice <= 30 ? RarePrize : 1,
            1 => dice <= 10 ? RarePrize : 0,
            _ => dice <= 20 ? 1 : 0,
        },
        _ => Enumerable.Range(0, _drawnPrizes.Length).First(prize => !_drawnPrizes.Contains(prize)),
    };

    public JsonArray PackJsonData() => [tower._id, floor, _paidChests, new JsonArray([.. _drawnPrizes])];

    public static TowerChests? Unpack(JsonNode? data)
    {
        if (data is not JsonArray { Count: 4 } cells || cells[3] is not JsonArray { Count: TowerPveData.TOWERPVE_REWARD_MAX } drawnPrizes
            || DataManager.Instance()._arrTowerPveData.Find(row => row._id == cells[0].As(0u)) is not { } tower || tower.MonsterOf(cells[1].As(0u)) is null)
            return null;
        var chests = new TowerChests(tower, cells[1].As(0u)) { _paidChests = cells[2].As(0) };
        for (int i = 0; i < drawnPrizes.Count; i++)
            chests._drawnPrizes[i] = Math.Clamp(drawnPrizes[i].As(Closed), Closed, RarePrize);
        return chests;
    }
}
