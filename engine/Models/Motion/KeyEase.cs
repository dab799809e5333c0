namespace Gloamhold.Engine;

/// <summary>How a value reaches a key of a clip.</summary>
enum KeyEase
{
    Smooth,
    Lin,
    In,
    Out,
    Back,
    Step,
}
