namespace Gloamhold.Engine;

/// <summary>Shows scenery at its node: the town's ground and houses, a fight's stage.</summary>
public sealed class StaticMesh(Scenery scenery) : Visible
{
    public Scenery Scenery => scenery;

    /// <inheritdoc cref="Merge"/>
    public StaticMesh(MeshBuilder builder, bool casts) : this(Merge(builder, casts)) { }

    /// <summary>Scenery of geometry that casts shadows, or does not.</summary>
    public static Scenery Merge(MeshBuilder builder, bool casts)
    {
        var meshes = builder.Build();
        return new(meshes, casts ? 0 : int.MaxValue);
    }
}
