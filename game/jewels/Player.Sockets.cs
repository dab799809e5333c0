namespace Gloamhold;

// Sockets that others open in his gear.
public sealed partial class Player
{
    /// <summary>What he wears or carries that can take another socket.</summary>
    public IEnumerable<Item> GearForSockets => Gear.Where(static item => item._uGemSlotCnt < Item.Sockets);

    /// <summary>A piece of his gear gets so many sockets for nothing, as far as there is room for them. False if it gets none.</summary>
    public bool AddSockets(Item gear, int count)
    {
        if (count <= 0 || !GearForSockets.Contains(gear))
            return false;
        uint opened = Math.Min((uint)count, Item.Sockets - gear._uGemSlotCnt);
        gear._uGemSlotCnt += opened;
        Did(Deed.OpenedSocket, opened);
        return true;
    }
}
