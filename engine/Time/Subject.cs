namespace Gloamhold.Engine;

/// <summary>What of a node a tween changes.</summary>
enum Subject { Other, Place, Scale, Turn, Alpha, ShakenPlace, ShakenTurn }
