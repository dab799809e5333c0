namespace Gloamhold;

// The red packets of an event.
public sealed partial class Player
{
    [Saved("RedPack")] readonly RedPacks _redPacks = new();

    public RedPacks GetRedPacks(CEventData data)
    {
        _redPacks.Update(data, GetMaxMapLev());
        return _redPacks;
    }

    internal void RefillRedPacks() => _redPacks.Refill();

    /// <summary>Opens a red packet. Returns false if it is open, or the bag has no room for everything that may be in it.</summary>
    public bool OpenRedPack(CEventData data, int index)
    {
        if (!IsRunning(data) || GetRedPacks(data) is var packs && packs.Opened[index] is not null || packs.ContentsFor(data) is not { } layer
            || !layer._orders.All(order => order._items.All(thing => !Refuses(thing))) || layer.Draw() is not { } gift)
            return false;
        packs.Open(index, gift);
        TakeGift(gift, nameof(OpenRedPack));
        return true;
    }
}
