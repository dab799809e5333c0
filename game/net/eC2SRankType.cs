namespace Gloamhold;

/// <summary>The kinds of rankings that the server keeps.</summary>
public enum eC2SRankType
{
    eC2SRTPlayerPower = 1,
    eC2SRTPlayerMapLevel,
    eC2SRTPlayerPvp,
}
