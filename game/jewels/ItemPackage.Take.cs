namespace Gloamhold;

public sealed partial class ItemPackage
{
    /// <summary>Takes so many of a thing, if there are as many. Otherwise all stay.</summary>
    public bool Take(uint idItem, long amount) => GetItemOverlayAmount(idItem, false) >= amount && DelItem(idItem, (int)amount);
}
