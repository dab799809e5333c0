using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>A thing that belongs to a layer and never moves: a torch, a barrel, a banner. It becomes part of the layer's own mesh, without an outline: nobody can touch it.</summary>
/// <param name="Model">What it looks like.</param>
/// <param name="Place">From the model's space into the layer's.</param>
public sealed record Prop(Baked Model, Matrix4x4 Place);
