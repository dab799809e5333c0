using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Ghosts that the figure beside it leaves behind while <see cref="Leaving"/>: a dash, a blink of the eye.</summary>
public sealed class AfterImages : Visible
{
    const int Most = 6;
    const float Every = .06f, Life = .3f; // seconds between two, and until one is gone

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

    /// <summary>A figure as it stood at one moment.</summary>
    internal sealed class Image
    {
        Matrix4x4[] _parts = [];

        public IReadOnlyList<MeshData> Meshes { get; private set; } = [];

        /// <summary>Where its parts stood in the world.</summary>
        public ReadOnlySpan<Matrix4x4> Parts => _parts;

        /// <summary>What is left of its life, from 1 to 0.</summary>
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
