using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A single shape of a model, from one line of its text.</summary>
/// <param name="Part">The index of the part to which the piece belongs.</param>
/// <param name="Place">The matrix from the piece's space to its part's.</param>
/// <param name="Outline">Whether the piece has an outline; null for the default, by which only thin and glowing pieces have none.</param>
sealed record Piece(PieceShape Shape, int Part, Matrix4x4 Place, bool? Outline, Paint Paint);
