namespace Gloamhold;

/// <summary>The shelves of the store's first page: how often what lies there comes back.</summary>
public enum eGiftPackeType
{
    eGiftDay,
    eGiftWeek,
    eGiftMonth,
    eGiftDiamond,
    eGiftNormal,
}
