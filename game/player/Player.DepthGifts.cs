using System.Globalization;

namespace Gloamhold;

// What he is promised for going deeper: gear, one after the other.
public sealed partial class Player
{
    /// <summary>The gear that is promised next, and the layer that he must have seen for it; null if he has had all of it.</summary>
    public (uint Layer, uint Item)? NextDepthGift
    {
        get
        {
            foreach (string gift in DataManager.Instance().GetGameConfig()._mapEquip)
                if (gift.Split('_') is [var at, var thing] && uint.TryParse(at, CultureInfo.InvariantCulture, out uint layer)
                    && uint.TryParse(thing, CultureInfo.InvariantCulture, out uint item) && layer > _mapEquip.data)
                    return (layer, item);
            return null;
        }
    }

    /// <summary>What is promised is worth waiting for: it has all properties that its kind can have.</summary>
    public static uint ColourOfDepthGift(uint item) => Math.Min(Item.Properties, DataManager.Instance().GetItemData(item)!._uRandomAttrCntMax);

    /// <summary>Takes it. Null if he hasn't been deep enough yet, or his bag is too full, which he is told.</summary>
    public Item? TakeDepthGift()
    {
        if (NextDepthGift is not var (layer, item) || GetMaxMapLev() < layer || Refuses(new CItemInfo(item, 1)))
            return null;
        _mapEquip.data = layer;
        var gear = GetReward(item, 1, nameof(TakeDepthGift));
        while (gear?.GetItemColorLev() < ColourOfDepthGift(item))
            gear.GenerateRandomAttr(Item.Properties, this);
        return gear;
    }
}
