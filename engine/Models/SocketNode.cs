using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The node at a socket of a figure. It follows the figure's motion, with everything below it.</summary>
sealed class SocketNode(string name, Figure figure) : Node(name, figure.Node)
{
    protected override Matrix4x4 Local => base.Local * figure.GetSocketMatrix(Name);
}
