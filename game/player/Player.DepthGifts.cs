using System.Globalization;

namespace Gloamhold;

// Gear that the hero gets for reaching certain layers.
public sealed partial class Player
{
    /// <summary>The next gear to be earned, and the layer that the hero must have reached for it; null if he has got all of it.</summary>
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

    /// <summary>Returns the colour of gear that is given for depth. It has the most properties that its kind allows.</summary>
    public static uint ColourOfDepthGift(uint item) => Math.Min(Item.MaxProperties, DataManager.Instance().GetItemData(item)!._uRandomAttrCntMax);

    /// <summary>Gives the hero the next gear for his deepest layer. Returns null if none is due, or if the bag is too full, which the player is told.</summary>
    public Item? TakeDepthGift()
    {
        if (NextDepthGift is not var (layer, item) || GetMaxMapLev() < layer || Refuses(new CItemInfo(item, 1)))
            return null;
        _mapEquip.data = layer;
        var gear = GetReward(item, 1, nameof(TakeDepthGift));
        while (gear?.GetItemColorLev() < ColourOfDepthGift(item))
            gear.GenerateRandomAttr(Item.MaxProperties, this);
        return gear;
    }
}
