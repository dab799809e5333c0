using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>How a piece is coloured, from its foot to its top.</summary>
/// <param name="Glow">0 takes light, 1 gives it.</param>
readonly record struct Paint(Vector3 Foot, Vector3 Top, float Gloss, float Glow);
