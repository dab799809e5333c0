namespace Gloamhold;

// What people put into red packets for him.
public sealed partial class Player
{
    [Saved("RedPack")] readonly RedPacks _redPacks = new();

    /// <summary>The packets of the event that goes on, as they are now.</summary>
    public RedPacks GetRedPacks(CEventData data)
    {
        _redPacks.Renew(data, GetMaxMapLev());
        return _redPacks;
    }

    internal void RefillRedPacks() => _redPacks.Refill();

    /// <summary>Opens one of them. False if it is open, or if he has no room for whatever may be in it, which he is told.</summary>
    public bool OpenRedPack(CEventData data, int index)
    {
        if (!IsOn(data) || GetRedPacks(data) is var packs && packs.Opened[index] is not null || packs.Layer(data) is not { } layer
            || !layer._orders.All(order => order._items.All(thing => !Refuses(thing))) || layer.Draw() is not { } gift)
            return false;
        packs.Open(index, gift);
        TakeGift(gift, nameof(OpenRedPack));
        return true;
    }
}
