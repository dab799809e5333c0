namespace Gloamhold;

// Chests out of which he chooses.
public sealed partial class Player
{
    /// <summary>Opens as many chests of a kind as prizes are chosen. False if he has too few, may not have one of them yet, or has no room: then all stay shut.</summary>
    /// <param name="chosen">How many times each prize is taken.</param>
    /// <param name="got">What he has been given, as it lies in his bag now.</param>
    public bool OpenChests(ItemData chest, IReadOnlyList<int> chosen, out List<Item> got)
    {
        got = [];
        var taken = ChestPrize.Of(chest).Zip(chosen).Where(static prize => prize.Second > 0).ToArray();
        long chests = taken.Sum(static prize => (long)prize.Second);
        var gifts = taken.Select(static prize => prize.First.Taken(prize.Second));
        if (chests == 0 || taken.Any(prize => prize.First.Layer > GetMaxMapLev()) || !Fits(gifts) || !_itemPackage.Take(chest._id, chests))
            return false;
        foreach (var (prize, times) in taken)
        {
            bool single = DataManager.Instance().GetItemData(prize.Reward) is { _uOverlayCnt: <= 1 };
            for (int i = 0; i < (single ? times : 1); i++)
                got.Add(TakePrize(prize.Reward, single ? prize.Count : prize.Count * (long)times, nameof(OpenChests)));
        }
        return true;
    }

    /// <summary>Gives him a prize that is shown by those who hand it over: a piece of gear as it lies in his bag, all else as so many of it.</summary>
    internal Item TakePrize(uint id, long count, string source) =>
        GetReward(id, count, source, GainKind.Promised, shows: false) is { _itemData: { } data } given && data.isEquipment() ? given : Item.Of(id, count);
}
