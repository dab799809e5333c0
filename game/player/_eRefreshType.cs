namespace Gloamhold;

/// <summary>What can be refreshed for a price, a limited number of times a day.</summary>
public enum _eRefreshType
{
    Shop0, // all shelves of the shop; the next two are unused
    Shop1,
    Shop2,
    Slot,
}
