using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>What a ray met, and where in the world.</summary>
public readonly record struct Hit(Pickable Box, float Distance, Vector3 Place)
{
    public Node Node => Box.Node;
}
