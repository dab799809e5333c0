using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Makes the figure on the same node leave fading copies of itself behind while <see cref="Leaving"/>, as in a dash.</summary>
public sealed class AfterImages : Visible
{
    const int Most = 6;
    const float Every = .06f, Life = .3f; // seconds

    internal static readonly Colour Colour = Colour.Of(0x8fe6ff, .55f);

    readonly Image[] _images = new Image[Most];
    float _waited;
    int _next;

    public bool Leaving { get; set; }

    internal IReadOnlyList<Image> Images => _images;

    protected internal override void OnLateFrame()
    {
        foreach (var image in _images)
            image.Left -= Scene.Clock.Delta / Life;
        _waited += Scene.Clock.Delta;
        if (!Leaving || _waited < Every || Node.Get<Figure>() is not { Shown: true } figure)
            return;
        _waited = 0;
        _images[_next].Take(figure);
        _next = (_next + 1) % Most;
    }

    protected internal override void OnShown()
    {
        base.OnShown();
        for (int i = 0; i < Most; i++)
            _images[i] = new();
    }

    /// <summary>A copy of a figure in the pose of one moment.</summary>
    internal sealed class Image
    {
        Matrix4x4[] _parts = [];

        public IReadOnlyList<MeshData> Meshes { get; private set; } = [];

        /// <summary>The world matrices of the figure's parts.</summary>
        public ReadOnlySpan<Matrix4x4> Parts => _parts;

        /// <summary>The rest of the image's lifetime, from 1 to 0.</summary>
        public float Left { get; set; }

        public void Take(Figure figure)
        {
            var pose = figure.Pose;
            var world = figure.Node.World;
            if (_parts.Length != pose.Length)
                _parts = new Matrix4x4[pose.Length];
            for (int i = 0; i < pose.Length; i++)
                _parts[i] = pose[i] * world;
            (Meshes, Left) = (figure.Meshes, 1);
        }
    }
}
