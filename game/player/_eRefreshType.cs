namespace Gloamhold;

/// <summary>What can be drawn anew for a price, so often a day.</summary>
public enum _eRefreshType
{
    Shop0,
    Shop1,
    Shop2,
    Slot,
}
