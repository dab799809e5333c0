using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A node that rides on a part of a figure. What hangs below it follows the figure's motion.</summary>
sealed class SocketNode(string name, Figure figure) : Node(name, figure.Node)
{
    protected override Matrix4x4 Local => base.Local * figure.PlaceOf(Name);
}
