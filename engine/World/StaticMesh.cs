namespace Gloamhold.Engine;

/// <summary>Shows scenery at its node: the houses of the town, the stage of a fight.</summary>
public sealed class StaticMesh(Scenery scenery) : Visible
{
    public Scenery Scenery => scenery;

    /// <inheritdoc cref="Merge"/>
    public StaticMesh(MeshBuilder builder, bool casts) : this(Merge(builder, casts)) { }

    /// <summary>Makes scenery of the geometry in a builder, which casts a shadow or not.</summary>
    public static Scenery Merge(MeshBuilder builder, bool casts)
    {
        var meshes = builder.Build();
        return new(meshes, shadowlessTriangles: casts ? 0 : int.MaxValue);
    }
}
