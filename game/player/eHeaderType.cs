namespace Gloamhold;

/// <summary>A portrait, or the frame around it.</summary>
public enum eHeaderType
{
    eHTNone,
    eHTHeaderICON,
    eHTFrame,
}
