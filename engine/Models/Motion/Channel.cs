namespace Gloamhold.Engine;

/// <summary>The values of a part that a clip can change. In the rest pose the first six are 0, and the last three 1.</summary>
enum Channel
{
    TurnX,
    TurnY,
    TurnZ,
    Side,
    Up,
    Forward,
    Squash, // the volume stays the same: below 1 is flat and wide, above 1 tall and thin
    Tall,
    Big,
}
