/*
 * Packs small sound and music recipes from a temporary folder, to check the messages for broken
 * ones and the reuse of finished sounds. Write puts a recipe into the folder, and Pack runs a new
 * packer over it. Since packer and packing are new each time, only the folder "kept" carries
 * anything from one run to the next.
 */
using Gloamhold.Pack;

namespace Gloamhold.Tests;

public sealed class SoundPackerTests : IDisposable
{
    /// <summary>
    /// One recipe with two takes, which become two files, click and click~2.
    /// </summary>
    const string Click = "click loud=-29 takes=2\n  block f=1150 ring=.06\n";
    const string Drum = "drum\n  skin f=150\n  noise len=.1 vol=-9\n";

    readonly TempFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    [Theory]
    [InlineData("sounds.txt", "hit\n  block f=700 rign=.1", "2: knows no setting \"rign\"")]
    [InlineData("sounds.txt", "# note\n\nhit loud=-2o\n  block f=700", "3: loud=-2o can't be read")]
    [InlineData("sounds.txt", "hit\n  blok f=700", "2: there is no source \"blok\"")]
    [InlineData("sounds.txt", "hit loud=-20", "1: hit has no layers")]
    [InlineData("sounds.txt", "hit\n  block tune=c4,h4", "2: tune=c4,h4 can't be read")]
    [InlineData("sounds.txt", "# note\nhit\n  block f=700 len=-9", "2: hit can't be played with these numbers")]
    [InlineData("music.txt", "piece a\n  play lead drum\n  part A\n    chords I\n    lead 1 2 [ 4", "5: there is no mark \"[\"")]
    [InlineData("music.txt", "piece a\n  play lead flute\n  part A\n    chords I\n    lead 1 2 3 4", "1: a: there is no instrument \"flute\"")]
    [InlineData("music.txt", "piece a\n  play lead drum\n  part A\n    chords I | IX", "4: there is no chord \"IX\"")]
    [InlineData("music.txt", "piece a\n  play lead drum\n  part A\n    chords I\n    lead 1 2 3 4 5", "5: 5 marks share a bar: 1 2 3 4 5")]
    [InlineData("music.txt", "piece a\n  play lead drum\n  part A\n    chords I\n    laed 1 2 3 4", "5: nobody in the band is called \"laed\"")]
    [InlineData("music.txt", "piece a form=A,B\n  play lead drum\n  part A\n    chords I", "1: there is no part \"B\"")]
    [InlineData("music.txt", "piece a\n  play lead drum\n  part A\n    chords I\n    lead 4 - 1 -", "5: a, bar 1: lead holds a note that is foreign to the chord, or leaps from it")]
    public void A_broken_recipe_is_named_with_its_line(string file, string text, string fault)
    {
        // The instruments come first, because the pieces of music play the drum. Were it missing,
        // its own fault would join the expected one.
        Write("instruments.txt", Drum);
        Write(file, text);
        // Exactly one fault is allowed, so a mistake must not cause further messages. Lines count
        // from 1, including notes and empty lines.
        Assert.Equal([$"assets/sounds/{file}:{fault}"], Pack().Faults);
    }

    [Fact]
    public void The_same_text_gives_the_same_sounds_and_a_change_rebuilds_only_what_it_touches()
    {
        const string Piece = "piece march tempo=240\n  play drum drum\n  part A\n    chords I\n    drum x x [x x] x\n";
        Write("instruments.txt", Drum);
        Write("music.txt", Piece);
        Write("sounds.txt", Click + Drum);
        var first = Pack();
        Assert.Empty(first.Faults);
        Assert.Equal(["sounds/click.qoa", "sounds/click~2.qoa", "sounds/drum.qoa", "sounds/march.qoa"], first.Entries.Keys);
        // Four beats at a tempo of 240 last 4 * 60 / 240 = 1 second, which is as many samples as
        // the sample rate.
        Assert.Equal(Qoa.SampleRate, Qoa.Length(first.Entries["sounds/march.qoa"]));

        string cacheFolder = _folder.File("kept");
        string[] before = Directory.GetFiles(cacheFolder);
        // Changes the click and moves the drum down by a line without changing it.
        Write("sounds.txt", Click.Replace("1150", "1160") + "# moved down\n" + Drum);
        var second = Pack();
        // Just the two takes of the click are made anew; the drum and the march come from the
        // cache.
        Assert.Equal(2, Directory.GetFiles(cacheFolder).Except(before).Count());
        Assert.NotEqual(first.Entries["sounds/click.qoa"], second.Entries["sounds/click.qoa"]);

        // Without the cache everything is built again, and must equal the mixture of kept and new
        // sounds.
        Directory.Delete(cacheFolder, true);
        Assert.Equal(second.Entries, Pack().Entries);
    }

    void Write(string file, string text)
    {
        Directory.CreateDirectory(_folder.File("assets/sounds"));
        File.WriteAllText(_folder.File($"assets/sounds/{file}"), text);
    }

    Packing Pack()
    {
        var packing = new Packing(_folder.File("assets"), cacheFolder: _folder.File("kept"));
        new SoundPacker().Pack(packing);
        return packing;
    }
}
