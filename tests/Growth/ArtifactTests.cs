/*
 * Creates artifacts of each kind in six colours and checks that the average score doesn't fall
 * from one colour to the next, that packing to JSON and unpacking loses nothing that is packed,
 * and that colour 7 gives null.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public sealed class ArtifactTests : IDisposable
{
    readonly RealGame _real = new();

    public void Dispose() => _real.Dispose();

    [Fact]
    public void Each_kind_comes_in_six_colours_and_the_better_one_is_worth_more()
    {
        var hero = new Player();
        _real.Data.Hero = hero;
        foreach (uint kind in _real.Data._dicArtifactData.Keys)
        {
            // ToArray matters: a lazy sequence would create new artifacts each time it is read.
            // Twenty of each even out the differences between single ones.
            var all = Enumerable.Range(1, 6).Select(order => Enumerable.Range(0, 20).Select(_ => hero.OnGetArtifact(kind, (uint)order)!).ToArray()).ToArray();
            Assert.Equal(all.Select(static some => some.Average(static one => one.GetScore())).Order(), all.Select(static some => some.Average(static one => one.GetScore())));
            Assert.All(all.SelectMany(static some => some), static one =>
            {
                Assert.True(one._isNew && one.GetRightData(0) is not null);
                var again = new Artifact();
                again.UnpackFromJsonData(one.PackJsonData());
                Assert.Equal(one.PackJsonData().ToJsonString(), again.PackJsonData().ToJsonString());
            });
        }
        Assert.Null(hero.OnGetArtifact(_real.Data._dicArtifactData.Keys.First(), 7));
    }
}
