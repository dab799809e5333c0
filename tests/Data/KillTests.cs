using System.Collections.Concurrent;
using Gloamhold.Bench;

namespace Gloamhold.Tests;

/// <summary>The save file after the game was killed.</summary>
[Collection("game")]
public sealed class KillTests : IDisposable
{
    readonly TempFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    /// <summary>While a simulated player plays, reads the save at each step of each write, as a start after a kill would.</summary>
    [Fact]
    public void A_kill_during_a_write_leaves_a_whole_save_and_never_an_older_one()
    {
        string save = _folder.File("torvane_gh_local.data");
        var moments = new List<string>();
        var found = new ConcurrentQueue<string?>();
        using (var ground = new ProvingGround(_folder.Path))
        {
            var (game, newcomer) = (ground.Game, new Newcomer(ground, hasty: true));
            game.SetServerTime(1_800_000_000);
            newcomer.Passed += () =>
            {
                moments.Add(game.GetPlayer()!.PackToJsonData(bSynch: false) + game.Run?.Pack());
                game.Data.Write();
                while (moments.Count % 20 == 0 && game.Data.IsWriting) // the game goes on while it writes, but not for ever
                    Thread.Yield();
            };
            using (new WriteHook(_folder, Look))
                Assert.Single(newcomer.Play(1)); // plays one layer, enters the next one, and goes home
        }

        int last = -1;
        foreach (string? moment in found.SkipWhile(static moment => moment is null))
        {
            int at = moments.IndexOf(moment!);
            Assert.True(at >= last, at < 0 ? "The save mixes two moments." : "An older save came back.");
            last = at;
        }
        Assert.True(found.Distinct().Count() > 20);

        void Look(string file)
        {
            if (file == save)
                found.Enqueue(new SafeFile(file).Read(ReadMoment));
        }

        static string ReadMoment(byte[] file)
        {
            var entries = Entries.Read(file);
            string player = entries.Get<string>("playerUUID");
            return UserData.Decrypt(entries.Get<string>("PlayerContext"), player) + UserData.Decrypt(entries.Get<string>("_mapdata"), player);
        }
    }
}
