namespace Gloamhold.Engine;

/// <summary>The property that a tween changes. A new tween stops others of the same property; <see cref="Other"/> stops none.</summary>
enum TweenedProperty { Other, Position, Scale, Angles, Alpha, ShakenPosition, ShakenAngles }
