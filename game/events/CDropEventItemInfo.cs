namespace Gloamhold;

/// <summary>What monsters leave besides their own during an event. Chances are in ten-thousandths.</summary>
public sealed class CDropEventItemInfo
{
    public RandomData._UINT _uDropTableID, _uNormalDropRate, _uElitDropRate, _uBossDropRate;

    /// <summary>When these things perish.</summary>
    public RandomData._UINT _uDisappearTime;
}
