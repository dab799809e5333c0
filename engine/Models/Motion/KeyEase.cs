namespace Gloamhold.Engine;

/// <summary>The easing with which a value reaches a key of a clip.</summary>
enum KeyEase
{
    Smooth,
    Lin,
    In,
    Out,
    Back,
    Step,
}
