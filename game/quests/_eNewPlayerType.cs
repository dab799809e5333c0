namespace Gloamhold;

/// <summary>What a target of the first days measures. The last one is the day's plain reward.</summary>
public enum _eNewPlayerType
{
    Invalid,
    Layer,
    Level,
    Power,
    Strengthen,
    Tower,
    PVP,
    Pet,
    Max,
}
