using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>One shape of a model: one line of its text.</summary>
/// <param name="Part">The number of the part that carries it.</param>
/// <param name="Place">From the piece's own space into its part's.</param>
/// <param name="Outline">Whether it gets an outline; by default all but thin ones do.</param>
sealed record Piece(PieceShape Shape, int Part, Matrix4x4 Place, bool? Outline, Paint Paint);
