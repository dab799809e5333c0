namespace Gloamhold;

/// <summary>What a choice in a layer's event does.</summary>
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
