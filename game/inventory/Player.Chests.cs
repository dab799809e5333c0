namespace Gloamhold;

// Chests from which the player chooses prizes.
public sealed partial class Player
{
    /// <summary>Opens a chest for each chosen prize. Returns false and opens none if the hero has too few, can't have a prize yet, or has no room.</summary>
    /// <param name="chosen">How many times each prize is chosen.</param>
    /// <param name="prizes">The prizes that the hero has got.</param>
    public bool OpenChests(ItemData chest, IReadOnlyList<int> chosen, out List<Item> prizes)
    {
        prizes = [];
        var taken = ChestPrize.Of(chest).Zip(chosen).Where(static prize => prize.Second > 0).ToArray();
        long chests = taken.Sum(static prize => (long)prize.Second);
        var gifts = taken.Select(static prize => prize.First.RewardFor(prize.Second));
        if (chests == 0 || taken.Any(prize => prize.First.Layer > GetMaxMapLev()) || !Fits(gifts) || !_itemPackage.TakeIfEnough(chest._id, chests))
            return false;
        foreach (var (prize, times) in taken)
        {
            bool single = DataManager.Instance().GetItemData(prize.Reward) is { _uOverlayCnt: <= 1 };
            for (int i = 0; i < (single ? times : 1); i++)
                prizes.Add(TakePrize(prize.Reward, single ? prize.Count : prize.Count * (long)times, nameof(OpenChests)));
        }
        return true;
    }

    /// <summary>Gives the hero a prize without a notice, because the caller shows it. Returns gear as it is in the bag, and anything else as a preview.</summary>
    internal Item TakePrize(uint id, long count, string source) =>
        GetReward(id, count, source, GainKind.Promised, shows: false) is { _itemData: { } data } given && data.isEquipment() ? given : Item.CreatePreview(id, count);
}
