namespace Gloamhold;

/// <summary>The possible effects of an answer in a meeting.</summary>
public enum _eLayerEventType
{
    FINISH,
    SELECT,
    COUNT,
    DROP,
    HPMP,
    STATUS,
    SHOP,
    MONSTER,
    GEMSLOT,
}
