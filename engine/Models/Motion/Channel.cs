namespace Gloamhold.Engine;

/// <summary>What a clip can change about a part. The first six are 0 at rest, the last three 1.</summary>
enum Channel
{
    TurnX,
    TurnY,
    TurnZ,
    Side,
    Up,
    Forward,
    Squash, // the volume is kept
    Tall,
    Big,
}
