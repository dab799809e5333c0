namespace Gloamhold;

/// <summary>The way from a bench to the store. It is drawn while a pack there holds something that is missing at the bench.</summary>
static class PackDoor
{
    /// <param name="lacks">Whether he has too little of a thing.</param>
    public static void LeadToPack(this Button door, Predicate<uint> lacks)
    {
        var pack = GameApplication.Instance.IsInGame ? null : GameApplication.Instance.GetPlayer()!.GetPackWith(lacks);
        door.Active = pack is not null;
        door.Clicked = () => uiManager.Instance.Of<uiVipStore>().ShowBox(pack!);
    }
}
