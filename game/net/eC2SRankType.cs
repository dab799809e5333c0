namespace Gloamhold;

/// <summary>The rankings that the servers keep.</summary>
public enum eC2SRankType
{
    eC2SRTPlayerPower = 1,
    eC2SRTPlayerMapLevel,
    eC2SRTPlayerPvp,
}
