namespace Gloamhold;

/// <summary>Whether the hero can walk on a block, and whether it belongs to a hidden area. What a plan raises by 4 is neither until its block is cleared.</summary>
public enum eBlockOpenType
{
    eBlockWalkDisable = 0,
    eBlockWalkEnable = 1,
    eBlockWalkDisableHidden = 2,
    eBlockWalkEnableHidden = 3,
}
