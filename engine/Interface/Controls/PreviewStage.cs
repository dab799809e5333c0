using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Holds the model of a <see cref="CameraPicture"/>, far below the world and apart from the models of other pictures.</summary>
sealed class PreviewStage : Node
{
    const int ModelsPerRow = 16; // more would reach into the fog
    const float ModelDistance = 50, Depth = -1000;
    const float ViewAngle = 30, Yaw = 160; // degrees; turned slightly aside, a model looks livelier
    const float RoomAbove = 1.45f, RoomAside = 1.15f; // how much larger the view is than the model

    readonly Vector3 _place;

    /// <param name="number">The number of the picture, which gives its model a place of its own.</param>
    public PreviewStage(CameraPicture picture, int number) : base("preview", picture)
    {
        _place = new(number % ModelsPerRow * ModelDistance, Depth - number / ModelsPerRow * ModelDistance, 0);
        Layer = Camera.PreviewLayer;
        Add(new Atmosphere { SunDirection = new(.4f, 1, -.7f), Sun = new(.62f, .56f, .5f), Sky = new(.4f, .42f, .55f), Ground = new(.3f, .26f, .38f) });
    }

    // The picture moves and scales with its window, but the model must not.
    protected override Matrix4x4 Local =>
        Parent is { } picture && Matrix4x4.Invert(picture.World, out var worldToPicture) ? Matrix4x4.CreateTranslation(_place) * worldToPicture : base.Local;

    public Figure AddModel(ModelLibrary models, string model) =>
        new Node(model, this) { Angles = new(0, Yaw, 0) }.Add(new Figure(models, model) { Real = true });

    /// <summary>Adds a camera that shows a model. It is turned on once the model's size is known.</summary>
    /// <param name="size">1 fills the picture.</param>
    public Camera LookAt(Lazy<BakedModel> model, float size)
    {
        var eye = new Node("camera", this) { Active = false };
        var camera = eye.Add(new Camera { FieldOfView = ViewAngle, Layers = 1u << Camera.PreviewLayer });
        Scene.RunInBackground(model, bare =>
        {
            if (eye.Gone)
                return;
            var (low, high) = (bare.Low, bare.High);
            float height = MathF.Max(high.Y * RoomAbove, MathF.Max(high.X, high.Z) * 2 * RoomAside) / size;
            float distance = height / 2 / MathF.Tan(ViewAngle * MathF.PI / 360);
            var way = new Vector3(0, -.16f, 1) * distance; // slightly from above
            float middle = (low.Y + height * size / RoomAbove) / 2; // wide models stand as low in the picture as tall ones
            (eye.Position, eye.Angles, eye.Active) = (new Vector3(0, middle, 0) - way, Rotations.Towards(way), true);
            camera.Near = distance * .3f;
        });
        return camera;
    }
}
