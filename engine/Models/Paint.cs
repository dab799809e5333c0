using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The colours of a piece, from its foot to its top, with gloss and glow.</summary>
/// <param name="Glow">From 0 (lit by the scene) to 1 (shines by itself).</param>
readonly record struct Paint(Vector3 Foot, Vector3 Top, float Gloss, float Glow);
