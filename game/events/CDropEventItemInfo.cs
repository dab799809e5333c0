namespace Gloamhold;

/// <summary>What monsters drop besides their own loot during an event. Rates are in ten-thousandths.</summary>
public sealed class CDropEventItemInfo
{
    public RandomData._UINT _uDropTableID, _uNormalDropRate, _uElitDropRate, _uBossDropRate;

    /// <summary>When the dropped items expire, in server time.</summary>
    public RandomData._UINT _uDisappearTime;
}
