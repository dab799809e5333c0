using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>Heroes, monsters and pets in rows, to judge their shapes.</summary>
static class CastShot
{
    const float Width = 9.4f, Distance = 90, Pitch = 24;

    static readonly string[][] _rows =
    [
        ["slime", "bat", "shroom", "ghost"], ["spider", "skeleton", "goblin", "mimic"], ["warlock", "golem", "minotaur", "dragon"], ["fox", "owl", "turtle", "wisp"],
    ];

    static readonly string[] _gear =
    [
        "WEAPON sword1",
        "CAPE cape1 ARMOR armour2 RSHOULDER pauldron2 LSHOULDER pauldron2 WEAPON sword2 LSHIELD shield2 HEAD helm2",
        "WING wings3 CAPE cape2 ARMOR armour3 RSHOULDER pauldron3 LSHOULDER pauldron3 WEAPON sword3 HEAD helm3",
    ];

    public static Camera Build(Scene scene, WorldLibrary library)
    {
        float pitch = Pitch * MathF.PI / 180;
        var root = new Node("cast", scene.Root);
        root.Add(new Atmosphere
        {
            SunWay = new(.55f, 1.1f, .5f),
            Sun = new(1.12f, 1, .86f),
            Sky = new(.44f, .46f, .66f),
            Ground = new(.3f, .2f, .32f),
            Rim = new(.6f),
            Saturation = 1.2f,
        });
        var ground = new MeshBuilder();
        ground.Add(Solid.Box(new(90, .2f, 140), bevel: 0), Matrix4x4.CreateTranslation(0, -.1f, 0), Colour.Of(0x4a4c66));
        new Node("ground", root).Add(new StaticMesh(ground, casts: false));

        for (int i = 0; i < _gear.Length; i++)
            DungeonSet.Dress(Stand("hero", 130 + i * 238, 222, 26 + i * 4, 1.32f), _gear[i]);
        ReadOnlySpan<float> heights = [412, 602, 836, 1060];
        for (int row = 0; row < _rows.Length; row++)
            for (int i = 0; i < 4; i++)
                Stand(_rows[row][i], 88 + i * 176, heights[row], (i - 1.5f) * 16, _rows[row][i] == "dragon" ? .92f : 1);

        var camera = new Node("camera", root) { Position = new(0, MathF.Sin(pitch) * Distance, MathF.Cos(pitch) * Distance) };
        camera.LookAt(Vector3.Zero);
        return camera.Add(new Camera { Lens = 2 * MathF.Atan(Width / 720 * 1280 / 2 / Distance) * 180 / MathF.PI });

        // Feet stand at a point of the picture, counted from its top left.
        Figure Stand(string model, float x, float y, float yaw, float size)
        {
            float unit = Width / 720;
            var place = new Vector3((360 - x) * unit, 0, (y - 640) * unit / MathF.Sin(pitch));
            return new Node(model, root) { Position = place, Angles = new(0, yaw, 0), Scale = new(size) }.Add(new Figure(library.Models, model));
        }
    }
}
