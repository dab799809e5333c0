namespace Gloamhold;

/// <summary>The shelves on the first page of the store. Packs on the first three come back each day, week or month.</summary>
public enum eGiftPackeType
{
    eGiftDay,
    eGiftWeek,
    eGiftMonth,
    eGiftDiamond,
    eGiftNormal,
}
