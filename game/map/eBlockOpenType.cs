namespace Gloamhold;

/// <summary>Whether the hero can walk on a block, and whether it belongs to a hidden area. Plans add 4 for a block that is closed until it is cleared.</summary>
public enum eBlockOpenType
{
    eBlockWalkDisable = 0,
    eBlockWalkEnable = 1,
    eBlockWalkDisableHidden = 2,
    eBlockWalkEnableHidden = 3,
}
