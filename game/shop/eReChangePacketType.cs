namespace Gloamhold;

/// <summary>What a pack for purchases is about.</summary>
public enum eReChangePacketType
{
    eRCPTNone,
    eRCPTPet,
    eRCPTWing,
    eRCPTMake,
}
