namespace Gloamhold;

/// <summary>A button that leads from a window to a store pack with an item that is needed there. It is hidden if there is no such pack.</summary>
static class PackDoor
{
    /// <param name="isNeeded">Returns true for the id of an item that is needed in the window.</param>
    public static void LeadToPack(this Button door, Predicate<uint> isNeeded)
    {
        var pack = GameApplication.Instance.IsInGame ? null : GameApplication.Instance.GetPlayer()!.GetPackWith(isNeeded);
        door.Active = pack is not null;
        door.Clicked = () => uiManager.Instance.Of<uiVipStore>().ShowBox(pack!);
    }
}
