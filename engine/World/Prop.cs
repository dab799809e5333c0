using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A thing in a layer that never moves: a torch, a barrel, a banner. It becomes part of the layer's mesh, without an outline, because the hero can't use it.</summary>
/// <param name="Place">The matrix from the model's space into the layer's space.</param>
public sealed record Prop(BakedModel Model, Matrix4x4 Place);
