namespace Gloamhold;

/// <summary>The way from a bench to the store. It is drawn while a pack there holds something that he wants at the bench.</summary>
static class PackDoor
{
    /// <param name="wants">Whether a thing would help him there.</param>
    public static void LeadToPack(this Button door, Predicate<uint> wants)
    {
        var pack = GameApplication.Instance.IsInGame ? null : GameApplication.Instance.GetPlayer()!.GetPackWith(wants);
        door.Active = pack is not null;
        door.Clicked = () => uiManager.Instance.Of<uiVipStore>().ShowBox(pack!);
    }
}
