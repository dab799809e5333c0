namespace Gloamhold.Engine;

/// <summary>The property of a node that a tween changes.</summary>
enum Subject { Other, Place, Scale, Turn, Alpha, ShakenPlace, ShakenTurn }
