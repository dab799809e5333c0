using System.Numerics;

namespace Gloamhold.Engine;

static class Matrices
{
    /// <summary>Returns the scale of a matrix that scales all axes equally.</summary>
    public static float Scale(this in Matrix4x4 matrix) => new Vector3(matrix.M11, matrix.M12, matrix.M13).Length();
}
