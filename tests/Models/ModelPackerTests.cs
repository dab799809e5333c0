/*
 * Checks the model format from both sides: that wrong text is reported in full, and that the
 * game's own models give usable meshes. The first test writes a model file and a palette into a
 * temporary folder, packs it and compares the whole list of faults. The second bakes each model
 * among the game's assets, fine and coarse, and checks the numbers in its meshes.
 */
using Gloamhold.Pack;

namespace Gloamhold.Tests;

public class ModelPackerTests
{
    [Fact]
    public void All_faults_are_named_at_once_with_their_lines()
    {
        // Most rows hold one mistake, and the expected faults name them by their place in this
        // text, so a row put in or taken out shifts all numbers after it. The parser has to go on
        // after each mistake to find the next.
        const string Text = """
            box 1 1 1 red
            model hero
            like nobody
            wear WEAPON sword
            tint red blu
            blob 1 1 1 red
            box 1 1 1 rde+
            box 1 0 1 red
            ball 1 red bevel .5
            cut .1 0,0 1,1 red
            arm* @.2 0 0
              box 1 1 1 red taper
            in leg
              box 1 1 1 red
            clip IDLE 0 loop
            clip RUN .5 loop
              0  armR x5, nose x3 !Step
              .6 armR x0
              .2 armR q5
            model sword
            box .1 1 .1 blue
            model twin
            like twin
            clip RUN NaN loop
            ball 1 red seg 0
            *
            clip ATTACK1 .5
              0 rest !OnSound:boom !PlayFX:0
            model sword
            model imp
            note fight shrill
            note fight shrill ouch stars
            """;
        using var folder = new TempFolder();
        Directory.CreateDirectory(folder.File("models"));
        File.WriteAllText(folder.File("models/a.txt"), Text);
        // Defines just two colours, so that "blu" and "rde+" are unknown.
        File.WriteAllText(folder.File("models/colours.palette"), "red ff0000 blue 0000ff*.5");
        // The cache lies in the temporary folder too, so no result of an earlier run can stand in
        // for the packing.
        var packing = new Packing(folder.Path, cacheFolder: folder.File("kept"));
        new ModelPacker().Pack(packing);
        // Faults is read only after both calls, so the list covers what either of them finds.
        packing.CheckNeeds();

        Assert.Equal(
            [
                "1: stands before the first \"model\"",
                "2: hero has no place \"WEAPON\" for its sword",
                "3: there is no model \"nobody\"",
                "5: there is no colour \"blu\"",
                "6: there is no shape \"blob\"",
                "7: there is no colour \"rde+\"",
                "8: \"box\" needs sizes above 0",
                "9: \"bevel\" means nothing here",
                "10: \"cut\" needs 3 points or more",
                "12: \"taper\" needs a number",
                "14: \"leg\" is no part of hero",
                "15: a clip needs a name and a length above 0, then \"loop\", \"hold\" or nothing",
                "17: no model with this clip has the part \"nose\"",
                "17: nothing answers the call \"Step\"",
                "18: \".6\" is no time between the row before (0) and the clip's end (0.5)",
                "19: \"q5\" moves nothing: it needs x, y, z, up, fwd, side, sq, tall or big and a number",
                "23: \"twin\" is in the end like itself",
                "24: a clip needs a name and a length above 0, then \"loop\", \"hold\" or nothing",
                "25: \"seg\" needs a number from 1 to 64",
                "26: there is no shape \"\"",
                "27: ATTACK1 never lands: it needs \"!OnAttack\"",
                "28: there is no entry \"boom.qoa\"",
                "29: there are two models \"sword\"",
                "31: only \"note fight\" is known, with a voice, a sound and an effect",
                "32: there is no effect \"stars\"",
                "32: there is no entry \"ouch.qoa\"",
                "32: there is no entry \"shrill-attack.qoa\"",
                "32: there is no entry \"shrill-dead.qoa\"",
            ],
            packing.Faults.Select(fault => fault[(fault.IndexOf(':') + 1)..]));
    }

    [Fact]
    public void Every_model_of_the_game_bakes_into_sound_geometry()
    {
        var assets = GameAssets.All;
        var library = new ModelLibrary(assets);
        var names = assets.Names.Where(name => name.EndsWith(".model")).Select(name => Path.GetFileNameWithoutExtension(name)).ToList();
        // Without this, the loop below would pass even if no model were found.
        Assert.True(names.Count > 70);
        foreach (string name in names)
            foreach (bool coarse in new[] { false, true })
                foreach (var mesh in library.Bake(name, coarse: coarse).Meshes)
                {
                    // The squared length is finite only if all three coordinates are, so one test
                    // finds a NaN or an infinity in any of them. The name tells which model has
                    // failed.
                    Assert.True(mesh.Positions.All(position => float.IsFinite(position.LengthSquared())), name);
                    // Lengths other than 1 would make the light on a surface too strong or too
                    // weak.
                    Assert.True(mesh.Normals.All(normal => MathF.Abs(normal.Length() - 1) < .001f), name);
                    // Tells plain triangles from outlines by the tag of their first corner, where
                    // Y is negative for outlines. The mesh's own count must agree, since loops
                    // over the plain triangles end there.
                    Assert.Equal(mesh.PlainTriangles, Enumerable.Range(0, mesh.Triangles).Count(triangle => mesh.Tags[mesh.Indices[triangle * 3]].Y >= 0));
                }
    }
}
