/*
 * Checks the geometry, light and revealed area of a BlockLayer on small maps drawn as text. Build
 * turns a map into a finished layer; later changes are worked out in the background, and a test
 * either steps the scene until they arrive or calls Finish to wait for them. Light and darkness
 * are read from the pixels of the layer's map through Texel.
 */
using System.Numerics;

namespace Gloamhold.Tests;

public class BlockLayerTests
{
    const string Biomes = """
        biome test
          floor 404040 808080
          wall 606060
          cap 303030
          torch FFFFFF
        """;

    static readonly Biome _biome = Biome.Read(Biomes)["test"];

    readonly Scene _scene = new();

    [Fact]
    public void Buried_walls_and_sides_that_the_camera_never_sees_are_not_built()
    {
        Assert.Empty(Build("#####", "#####", "#####").Chunks[0].Scenery.Meshes);

        // A vector of length 1. A top gives .7071 with it and a side towards +x or +z gives .5,
        // but a side towards -x or -z gives -.5 and fails the test below.
        var toCamera = new Vector3(.5f, .7071f, .5f);
        var layer = Build("#######", "#..#..#", "#.....#", "###.###", "#######");
        int walls = 0;
        foreach (var mesh in layer.Chunks[0].Scenery.Meshes)
            for (int i = 0; i < mesh.Indices.Count; i += 3)
            {
                Vector3 a = mesh.Positions[mesh.Indices[i]], b = mesh.Positions[mesh.Indices[i + 1]], c = mesh.Positions[mesh.Indices[i + 2]];
                var outwards = Vector3.Normalize(Vector3.Cross(c - a, b - a)); // seen from outside, the corners run counter-clockwise
                Assert.True(Vector3.Dot(outwards, toCamera) > -.3f, $"the triangle at {a} looks {outwards}");
                // Counts upright triangles, so that the test cannot pass on a mesh without walls.
                walls += outwards.Y < .1f ? 1 : 0;
            }
        Assert.True(walls > 0);
    }

    [Fact]
    public void A_change_rebuilds_only_the_chunks_that_show_it()
    {
        var layer = Build(Enumerable.Repeat(new string('.', 30), 10).ToArray());
        _scene.Root.Add(layer);
        // The 30 squares in a row make three chunks of ten. The wall lies in the first and the
        // tint in the second, so the third must keep its count of 1.
        layer[4, 5] = Block.Wall;
        layer.Tint(12, 5, Colour.Of(0xff8080));
        Assert.Equal([1, 1, 1], Builds()); // the frame does not wait for the new geometry
        Patience.Until(() => Builds() is [2, 2, 1], () => _scene.Step(.01f));

        layer[19, 5] = Block.Wall; // at the edge, so the next square changes too
        layer.Finish();
        Assert.Equal([2, 3, 2], Builds());

        int[] Builds() => [.. layer.Chunks.Select(static chunk => chunk.FinishedBuilds)];
    }

    [Fact]
    public void Walls_cast_shadows_until_they_open()
    {
        var layer = Build("#######", "#..#..#", "#.....#", "#######");
        layer.RevealAll();
        layer.Add(new Lamp(BlockLayer.BlockCentre(1, 1), 9, new(2)));
        layer.Finish();
        Assert.InRange(Texel(layer, 2, 1, 0), 100, 255);
        // The wall at (3, 1) stands between the lamp and this square, and no light comes round
        // through the open row below.
        Assert.Equal(0, Texel(layer, 4, 1, 0));
        layer[3, 1] = Block.Floor;
        layer.Finish();
        Assert.InRange(Texel(layer, 4, 1, 0), 60, 255);
    }

    [Fact]
    public void Darkness_lifts_slowly_and_only_there()
    {
        var layer = Build(Enumerable.Repeat(new string('.', 12), 12).ToArray());
        _scene.Root.Add(layer);
        // Reveals the nine squares from (2, 2) to (4, 4), with (3, 3) in their middle.
        for (int i = 0; i < 9; i++)
            layer.SetRevealed(2 + i % 3, 2 + i / 3);
        _scene.Step(.1f);
        // After a tenth of a second the darkness is only partly gone. After eleven tenths it is
        // gone here and untouched at (8, 8).
        Assert.InRange(Texel(layer, 3, 3, 3), 40, 120);
        for (int i = 0; i < 10; i++)
            _scene.Step(.1f);
        Assert.Equal((255, 0), (Texel(layer, 3, 3, 3), Texel(layer, 8, 8, 3)));
        layer.SetRevealed(3, 3, revealed: false);
        Assert.False(layer.IsRevealed(3, 3));
    }

    [Fact]
    public void Reused_memory_of_a_layer_changes_nothing_in_the_next()
    {
        string[] crypt = ["#######", "#..#..#", "#.....#", "###.###", "#######"], hall = [.. Enumerable.Repeat(new string('.', 14), 12)];
        // The data of a first, fresh layer is the measure for those that are built later.
        var before = DrawnData(BuildLit(crypt));
        var bright = BuildLit(hall);
        bright[4, 4] = Block.Wall;
        bright.Finish(); // the first geometry can be reused from here on
        // Destroying the layer gives its memory back. The new layer in the next line has the same
        // size, so old pixels would show up in it as revealed squares.
        new Node("hall", _scene.Root).Add(bright).Node.DestroyNow();
        Assert.Equal(0, Texel(new(14, 12, _biome), 4, 5, 3));

        // The larger hall is built between the two crypts, so that their memory can pass through
        // different sizes.
        BlockLayer[] after = [BuildLit(crypt), BuildLit(hall), BuildLit(crypt)];
        Assert.Equal(before, DrawnData(after[0]));
        Assert.Equal(before, DrawnData(after[2]));

        static BlockLayer BuildLit(string[] map)
        {
            var layer = Build(map);
            layer.RevealAll();
            layer.Add(new Lamp(BlockLayer.BlockCentre(1, 1), 9, new(2)));
            layer.Finish();
            return layer;
        }
    }

    static BlockLayer Build(params string[] map)
    {
        // The first row decides the width, so no row may be longer. Rows run along z and
        // characters along x.
        var layer = new BlockLayer(map[0].Length, map.Length, _biome);
        for (int z = 0; z < map.Length; z++)
            for (int x = 0; x < map[z].Length; x++)
                layer[x, z] = map[z][x] == '#' ? Block.Wall : Block.Floor;
        layer.Finish();
        return layer;
    }

    /// <summary>Returns all data from which a layer is drawn.</summary>
    static Array[] DrawnData(BlockLayer layer)
    {
        var mesh = layer.Chunks[0].Scenery.Meshes[0];
        // Everything is copied, because the layer's own arrays may be filled anew by a later one.
        // The pixels are cut to the size of the map, as their array can be longer.
        return [mesh.Positions.ToArray(), mesh.Colours.ToArray(), mesh.Indices.ToArray(), layer.Map.Pixels[..(layer.Map.Width * layer.Map.Depth * 4)]];
    }

    /// <summary>Returns a channel of the layer's map in the middle of a block: 0 to 2 for the light, 3 for what is revealed.</summary>
    static int Texel(BlockLayer layer, int x, int z, int channel) =>
        layer.Map.Pixels[((z * LayerMap.TexelsPerBlock + 2) * layer.Map.Width + x * LayerMap.TexelsPerBlock + 2) * 4 + channel];
}
