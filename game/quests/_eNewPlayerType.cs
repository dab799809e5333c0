namespace Gloamhold;

/// <summary>What a target of the first week measures. The last one stands for the reward for playing.</summary>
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
