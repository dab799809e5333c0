namespace Gloamhold.Engine;

/// <summary>A mesh that one sees through, drawn by itself.</summary>
/// <param name="First">Where it begins in the <see cref="PoseTexture"/>.</param>
/// <param name="Distance">From the camera: the farthest is drawn first.</param>
readonly record struct Ghost(IReadOnlyList<MeshData> Meshes, int First, float Distance);
