using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Makes the figure on the same node leave fading copies of itself behind while <see cref="IsEmitting"/>, as in a dash.</summary>
public sealed class AfterImages : Visible
{
    const int MaxImages = 6;
    const float Interval = .06f, Lifetime = .3f; // seconds

    internal static readonly Colour Colour = Colour.Of(0x8fe6ff, .55f);

    readonly Image[] _images = new Image[MaxImages];
    float _sinceLastImage;
    int _next;

    public bool IsEmitting { get; set; }

    internal IReadOnlyList<Image> Images => _images;

    protected internal override void OnLateFrame()
    {
        foreach (var image in _images)
            image.RemainingLife -= Scene.Clock.Delta / Lifetime;
        _sinceLastImage += Scene.Clock.Delta;
        if (!IsEmitting || _sinceLastImage < Interval || Node.Get<Figure>() is not { Shown: true } figure)
            return;
        _sinceLastImage = 0;
        _images[_next].Capture(figure);
        _next = (_next + 1) % MaxImages;
    }

    protected internal override void OnShown()
    {
        base.OnShown();
        for (int i = 0; i < MaxImages; i++)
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
        public float RemainingLife { get; set; }

        public void Capture(Figure figure)
        {
            var pose = figure.Pose;
            var world = figure.Node.World;
            if (_parts.Length != pose.Length)
                _parts = new Matrix4x4[pose.Length];
            for (int i = 0; i < pose.Length; i++)
                _parts[i] = pose[i] * world;
            (Meshes, RemainingLife) = (figure.Meshes, 1);
        }
    }
}
