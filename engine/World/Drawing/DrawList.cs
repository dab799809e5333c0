/*
 * Sorts the visible things of a scene into the lists from which one frame is drawn, and writes
 * their looks and matrices into one shared PoseTexture. Collect empties the lists, passes what the
 * camera sees to the Add overloads, writes the batches of solid figures and sorts the ghosts. An
 * entry finds its data by the texel count taken just before that data is written, so the entry
 * must be made before its texels are added. Solid figures are gathered first and written after the
 * loop, because a batch needs its figures' texels in one unbroken run.
 */
using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Everything that one frame shows, sorted for drawing, with the looks and poses of all figures. It needs no graphics card.</summary>
sealed partial class DrawList
{
    const int KeptFrames = 600;
    const float MovingBoundsScale = 1.4f;  // the bounds of a moving figure relative to those at rest

    readonly Dictionary<IReadOnlyList<MeshData>, FigureBatch> _batches = [];
    readonly List<IReadOnlyList<MeshData>> _unused = [];
    long _frame;
    bool _useSimpleModels;

    public PoseTexture Poses { get; } = new();

    public List<(Scenery Scenery, int FirstTexel)> Scenery { get; } = [];

    public Dictionary<IReadOnlyList<MeshData>, FigureBatch>.ValueCollection Figures => _batches.Values;

    /// <summary>The figures that are visible through walls, in the colour for that.</summary>
    public List<Ghost> BehindWalls { get; } = [];

    /// <summary>Transparent figures, the farthest first.</summary>
    public List<Ghost> Ghosts { get; } = [];

    public void Collect(Scene scene, Camera camera, WorldView view, Quality quality, bool isWorld)
    {
        _useSimpleModels = quality.SimpleModels;
        Clear();
        foreach (var thing in scene.Visibles)
            if (camera.Sees(thing.Node.Layer))
                Add(thing, view);
        // An empty batch keeps its list for reuse until it is too old: last drawn in frame 100, it
        // goes in frame 701.
        foreach (var (meshes, batch) in _batches)
            if (batch.Figures.Count > 0)
                Write(batch);
            else if (_frame - batch.LastDrawnFrame > KeptFrames)
                _unused.Add(meshes);
        foreach (var meshes in _unused)
            _batches.Remove(meshes);
        // Blending needs the farther ghosts first. Sorting does not disturb the texels, since each
        // ghost carries its own FirstTexel.
        Ghosts.Sort(static (a, b) => b.Distance.CompareTo(a.Distance));
        CollectEffects(view, isWorld, isWorld && !quality.CastShadows);
    }

    void Clear()
    {
        _frame++;
        Poses.Begin();
        Scenery.Clear();
        BehindWalls.Clear();
        Ghosts.Clear();
        _glows.Clear();
        _unused.Clear();
        foreach (var batch in _batches.Values)
            batch.Figures.Clear();
    }

    void Add(Component thing, WorldView view)
    {
        switch (thing)
        {
            case Figure figure:
                Add(figure, view);
                break;
            case StaticMesh mesh:
                Add(mesh.Scenery, mesh.Node.World, view);
                break;
            case BlockLayer layer:
                for (int i = 0; i < layer.Chunks.Count; i++)
                    if (layer.Chunks[i].RevealedBlocks > 0)
                        Add(layer.Chunks[i].Scenery, layer.Node.World, view);
                break;
            case AfterImages images:
                for (int i = 0; i < images.Images.Count; i++)
                    if (images.Images[i].RemainingLife > 0)
                        Add(images.Images[i], view);
                break;
            case Glowing glow:
                if (view.Frustum.Sees(glow.Node.WorldPosition, EffectReach))
                    _glows.Add(glow);
                break;
        }
    }

    void Add(Scenery scenery, in Matrix4x4 world, WorldView view)
    {
        if (scenery.Meshes.Count == 0 || !view.Frustum.Sees(scenery.Low, scenery.High, world))
            return;
        Scenery.Add((scenery, Poses.Count));
        Looks.Scenery.WriteTo(Poses);
        Poses.Add(world);
    }

    void Add(Figure figure, WorldView view)
    {
        figure.CoarseByQuality = _useSimpleModels;
        if (!figure.IsDressed)
            return;
        var guise = figure.Guise;
        var size = figure.Size * MovingBoundsScale;
        // A figure of size (1, 3, 1) grows to (1.4, 4.2, 1.4), so wide is 2.1 and the box spans
        // -2.1 to 2.1 sideways and -1.05 to 4.2 in height.
        float wide = MathF.Max(MathF.Max(size.X, size.Z), size.Y / 2);
        if (guise.Alpha <= 0 || guise.Dissolve >= 1 || view.VisibilityAt(figure.Node) <= 0 || !view.Frustum.Sees(new(-wide, -size.Y / 4, -wide), new(wide, size.Y, wide), figure.Node.World))
            return;
        // This entry is an extra one: the figure goes on to become a ghost or part of a batch as
        // well, and its pose is written again there.
        if (guise.SeeThrough.A > 0)
        {
            BehindWalls.Add(new(figure.Meshes, Poses.Count, Distance: 0));
            Write(figure, Looks.Flat(guise.SeeThrough, guise.Alpha));
        }
        if (guise.Alpha < 1 || guise.Dissolve > 0)
        {
            // The distance is measured along the view direction, not straight to the eye.
            Ghosts.Add(new(figure.Meshes, Poses.Count, Vector3.Dot(figure.Node.WorldPosition - view.Eye, view.Ahead)));
            Write(figure, Looks.Of(guise, solid: false));
            return;
        }
        if (!_batches.TryGetValue(figure.Meshes, out var batch))
            _batches.Add(figure.Meshes, batch = new());
        batch.Figures.Add(figure);
    }

    void Add(AfterImages.Image image, WorldView view)
    {
        Ghosts.Add(new(image.Meshes, Poses.Count, Vector3.Dot(image.Parts[0].Translation - view.Eye, view.Ahead)));
        // The opacity rises from 0 at life 1 to 0.75 at life 0.75, then falls with the remaining
        // life.
        Looks.Flat(AfterImages.Colour, MathF.Min(image.RemainingLife, (1 - image.RemainingLife) * 3)).WriteTo(Poses); // a new image fades in, because the figure is still in the same place
        foreach (ref readonly var part in image.Parts)
            Poses.Add(part);
    }

    void Write(FigureBatch batch)
    {
        (batch.FirstTexel, batch.LastDrawnFrame) = (Poses.Count, _frame);
        foreach (var figure in batch.Figures)
            Write(figure, Looks.Of(figure.Guise, solid: true));
        // A figure takes 4 texels for its look and 3 for each part, so 20 parts make 64. The
        // division needs at least one figure, and gives the right stride only if all poses in the
        // batch have equally many parts.
        batch.TexelsPerFigure = (Poses.Count - batch.FirstTexel) / batch.Figures.Count;
    }

    void Write(Figure figure, in Looks looks)
    {
        looks.WriteTo(Poses);
        var world = figure.Node.World;
        foreach (ref readonly var part in figure.Pose)
            Poses.Add(part * world);
    }
}
