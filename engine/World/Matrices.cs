using System.Numerics;

namespace Gloamhold.Engine;

static class Matrices
{
    /// <summary>How much larger things get, if they get so alike in all ways.</summary>
    public static float Scale(this in Matrix4x4 matrix) => new Vector3(matrix.M11, matrix.M12, matrix.M13).Length();
}
