using System.Numerics;

namespace Gloamhold.Desktop;

/// <summary>Shows models side by side with their names. The camera is far away, so that it sees all from the same angle. Positions are canvas units from the upper left corner.</summary>
sealed class Board
{
    const float CameraDistance = 400, Depth = 100;
    const float Pitch = 24 * MathF.PI / 180;

    readonly List<(string Name, float X, float Y)> _names = [];
    readonly float _unitSize;

    /// <param name="width">The width of the picture in units of the world.</param>
    /// <param name="ground">False to leave out the floor, which would cut off glowing effects.</param>
    public Board(Stage stage, Canvas canvas, float width, bool ground = true)
    {
        _unitSize = width / GameWindow.CanvasWidth;
        Root = new("board", canvas.Scene.Root);
        Root.Add(new Atmosphere
        {
            SunDirection = new(.55f, 1.1f, .5f),
            Sun = new(1.12f, 1, .86f),
            Sky = new(.44f, .46f, .66f),
            Ground = new(.3f, .2f, .32f),
            Rim = new(.6f),
            Saturation = 1.2f,
            Backdrop = (Colour.Of(0x2a2640), Colour.Of(0x1c1a2e)),
        });
        if (ground)
        {
            var floor = new MeshBuilder();
            floor.Add(Solid.Box(new(width * 2, .2f, width * 6), bevel: 0), Matrix4x4.CreateTranslation(0, -.1f, 0), Colour.Of(0x4a4c66));
            new Node("ground", Root).Add(new StaticMesh(floor, casts: false));
        }

        var camera = new Node("camera", Root) { Position = new Vector3(0, MathF.Sin(Pitch), MathF.Cos(Pitch)) * CameraDistance };
        camera.LookAt(Vector3.Zero);
        float viewAngle = 2 * MathF.Atan(_unitSize * GameWindow.CanvasHeight / 2 / CameraDistance) * 180 / MathF.PI;
        camera.Add(new Camera { FieldOfView = viewAngle, Near = CameraDistance - Depth, Far = CameraDistance + Depth });

        Sheet? sheet = null;
        stage.DrawOver = pen =>
        {
            sheet ??= new(pen, canvas.TextLayouter, canvas.Styles);
            foreach (var (name, x, y) in _names)
                sheet.Text(name, "small", x - 100, y, 200, 24);
        };
    }

    public Node Root { get; }

    /// <summary>Creates a node on the ground, with a name below it unless that is empty.</summary>
    public Node Place(float x, float y, string name = "", float yaw = 0, float size = 1)
    {
        const float NameGap = 8;
        if (name.Length > 0)
            _names.Add((name, x, y + NameGap));
        float aside = (GameWindow.CanvasWidth / 2 - x) * _unitSize, down = (y - GameWindow.CanvasHeight / 2) * _unitSize;
        float near = down * CameraDistance / (CameraDistance * MathF.Sin(Pitch) + down * MathF.Cos(Pitch)); // where the ray through this point meets the ground
        var place = new Vector3(aside * (1 - near * MathF.Cos(Pitch) / CameraDistance), 0, near);
        return new(name.Length > 0 ? name : "place", Root) { Position = place, Angles = new(0, yaw, 0), Scale = new(size) };
    }
}
