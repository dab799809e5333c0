namespace Gloamhold.Engine;

/// <summary>A transparent figure, which is drawn with a call of its own.</summary>
/// <param name="FirstTexel">The figure's first texel in the <see cref="PoseTexture"/>.</param>
/// <param name="Distance">The distance from the camera. The farthest figure is drawn first.</param>
readonly record struct Ghost(IReadOnlyList<MeshData> Meshes, int FirstTexel, float Distance);
