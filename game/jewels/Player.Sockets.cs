namespace Gloamhold;

// Free sockets that strangers in the dungeon open in the hero's gear.
public sealed partial class Player
{
    /// <summary>The gear at hand that can take another socket.</summary>
    public IEnumerable<Item> GearForSockets => ReachableGear.Where(static item => item._uGemSlotCnt < Item.MaxSockets);

    /// <summary>Opens sockets in a piece of gear for free, as many as it can take. Returns false if it takes none.</summary>
    public bool AddSockets(Item gear, int count)
    {
        if (count <= 0 || !GearForSockets.Contains(gear))
            return false;
        uint opened = Math.Min((uint)count, Item.MaxSockets - gear._uGemSlotCnt);
        gear._uGemSlotCnt += opened;
        Did(Deed.OpenedSocket, opened);
        return true;
    }
}
