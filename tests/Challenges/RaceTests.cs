/*
 * Plays the timed races in a full game whose data lies in a temporary folder. The constructor sets
 * that folder before it starts the first game, and Restart disposes the game and starts another on
 * the same folder, so the state of a race passes between them by way of the save. Races advance by
 * simulated time in steps of Frame, either through RaceRunner or by moving the scene and entering
 * blocks directly. The Race property needs a run in progress.
 */
using Gloamhold.Bench;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Tests;

/// <summary>
/// DataFolder.Path is static, so tests that set it must not overlap; xUnit runs the classes of one
/// collection one after the other.
/// </summary>
[Collection("game")]
public sealed class RaceTests : IDisposable
{
    const float Frame = 1 / 30f;

    readonly TempFolder _folder = new();
    /// <summary>
    /// Restart replaces both fields, so a hero, map or race kept in a local variable belongs to the
    /// old game afterwards.
    /// </summary>
    GameApplication _game;
    Player _hero;

    public RaceTests()
    {
        DataFolder.Path = _folder.Path;
        (_game, _hero) = StartGame();
    }

    Race Race => _game.Run!.Map.Race!;

    SpecialLevelData FirstRace => _game.Data.GetSpecialLevelData(1)!;

    public void Dispose()
    {
        _game.Dispose();
        _folder.Dispose();
    }

    /// <summary>Always taking the nearest packet is enough for one or two stars. The third one takes a plan.</summary>
    [Fact]
    public void Every_race_has_an_easy_star_and_one_that_asks_for_a_good_way()
    {
        foreach (var level in _game.Data._dicSpecialLevelData.Values)
        {
            // One of the four foresights has to reach three stars, not all of them: results of 2,
            // 3, 2 and 3 would pass.
            int easy = Run(0), good = new[] { 3, 5, 7, 9 }.Max(Run);
            Assert.True(easy is 1 or 2 && good == 3, $"Race {level._id} gives {easy} stars to the first comer and {good} to who knows it.");

            int Run(int foresight)
            {
                // Seeding before each run keeps the result independent of the races and runs that
                // came earlier.
                _game.GetRandom().Seed(foresight);
                return level.GetStar(new RaceRunner(_game, foresight).Run(level).Collected);
            }
        }
    }

    [Fact]
    public void The_hero_is_paid_for_what_exceeds_his_record_and_opens_each_chest_once()
    {
        _game.GetRandom().Seed(0); // with other random numbers the runner might get more than one star
        long gold = _hero.GetMoney();
        var stars = new List<uint>();
        _hero.DeedDone += (deed, _, what) => { if (deed == Deed.WonStar) stars.Add(what); };
        _hero.AddDoubleExpTime(600);
        uint score = new RaceRunner(_game, 0).Run(FirstRace).Collected;
        // There was no earlier record, so the whole score is paid. The 600 must be untouched,
        // which means that a race doesn't use up this time.
        Assert.Equal((score, gold + score, 600d), (_hero.GetRaceRecord(FirstRace), _hero.GetMoney(), _hero._uDoubleEXPTime.data));
        Assert.Equal([1u], stars);

        // If the first race gave 40, the record is now 41 while 40 has been paid. Ending the next
        // race must pay the missing 1, and the second End nothing more.
        _hero.GetSpecialRecordInfo(FirstRace._id)!._uBestRecord.data = ++score; // the server knows a record that the save has lost in a kill
        _game.EnterRace(FirstRace);
        _game.Scene.Pass(4, Frame);
        Race.End(); // the player gives up at once
        Race.End();
        Assert.Equal((score, gold + score), (_hero.GetRaceRecord(FirstRace), _hero.GetMoney()));

        Assert.NotEmpty(_hero.TakePrize(FirstRace, 0));
        long rich = _hero.GetMoney();
        // The opened chest gives nothing again, and chest 2 gives nothing to a hero with one star.
        Assert.Empty(_hero.TakePrize(FirstRace, 0));
        Assert.Empty(_hero.TakePrize(FirstRace, 2));
        Assert.Equal(rich, _hero.GetMoney());
        _game.LeaveGame(bDead: false);
        Assert.Null(_game.Run);
    }

    [Fact]
    public void A_race_goes_on_after_a_restart_but_not_once_it_has_ended()
    {
        _game.EnterRace(FirstRace);
        Assert.False(_game.Run!.Go(_game.Run.At.X + 1, _game.Run.At.Y)); // nobody can walk before the start
        _game.Scene.Pass(3.2f, Frame);
        var packet = _game.Run.Map.Blocks.Where(static block => block.Kind == eBFTypeResourcePacket).MinBy(block => _game.Run.Map.FindPath(_game.Run.At, (block.X, block.Y))!.Count)!;
        _game.Run.Go(packet.X, packet.Y);
        // Waits for both, so that the comparison after the restart covers a collected amount above
        // zero and a treasure with a place on the map.
        while (Race.Collected == 0 || Race.Treasure != TreasureState.Out)
            _game.Scene.Step(Frame);
        var before = (Race.Collected, Race.Treasure, Race.TreasureAt, CountPackets(), MathF.Round(Race.SecondsLeft, 2));
        Restart();
        Assert.Equal(before, (Race.Collected, Race.Treasure, Race.TreasureAt, CountPackets(), MathF.Round(Race.SecondsLeft, 2)));
        Assert.False(Race.IsRunning); // the race begins again with a countdown

        long gold = _hero.GetMoney();
        uint got = Race.Collected;
        Race.End();
        Restart();
        Assert.Equal((null, gold + got), (_game.Run, _hero.GetMoney()));

        _game.EnterRace(FirstRace);
        _game.Data.SaveUserData();
        _game.Data.Write(atOnce: true);
        Race.End(); // ends the race without a packet, which pays nothing
        // No SaveUserData comes before this Write, so End itself must have taken the race out of
        // the data to be written.
        _game.Data.Write(atOnce: true);
        (_game, _hero) = StartGame(); // the game is killed before it saves again
        Assert.False(_game.ResumeGame());
    }

    [Fact]
    public void The_treasure_triples_the_finds_for_a_while()
    {
        _game.EnterRace(FirstRace);
        while (Race.Treasure != TreasureState.Out)
            _game.Scene.Step(Frame);
        var (map, treasure) = (_game.Run!.Map, Race.TreasureAt!.Value);
        map.OnEnter(_hero, map.GetGameMapBlock(treasure.X, treasure.Y)!, bRealEnter: true);
        uint rich = Take();
        // Passes just beyond the rich time, so the second packet counts once: if it gives 4, the
        // first must have given 12.
        _game.Scene.Pass(Race.RichSecondsLeft + .1f, Frame);
        Assert.Equal(rich, 3 * Take());

        uint Take()
        {
            uint before = Race.Collected;
            map.OnEnter(_hero, map.Blocks.First(static block => block.Kind == eBFTypeResourcePacket), bRealEnter: true);
            return Race.Collected - before;
        }
    }

    [Fact]
    public void Damage_and_finds_are_shown_in_a_race_and_on_layers_after_it()
    {
        _game.EnterRace(FirstRace);
        _game.Windows.Of<uiGame>(); // the window may not have been created before
        Assert.True(_game.Numbers!.Shown);
        _game.LeaveGame(bDead: false);
        _game.EnterGame(1);
        Assert.True(_game.Numbers.Shown);
    }

    [Fact]
    public void Packets_that_hold_more_look_so_after_a_restart_too()
    {
        _game.EnterRace(FirstRace);
        while (Race.Treasure != TreasureState.Out)
            _game.Scene.Step(Frame);
        var (map, treasure) = (_game.Run!.Map, Race.TreasureAt!.Value);
        map.OnEnter(_hero, map.GetGameMapBlock(treasure.X, treasure.Y)!, bRealEnter: true);
        // Sixty frames, or two seconds, follow so that the view can build its places before they
        // are counted.
        Restart(startsAtTitle: true);
        for (int frame = 0; frame < 60; frame++)
            _game.Frame(Frame);
        Assert.Equal(CountPackets(), _game.Run!.View!.Node.Children.Count(static place => place.Name == "place" && place.Scale.X > 1.5f));
    }

    int CountPackets() => _game.Run!.Map.Blocks.Count(static block => block.Kind == eBFTypeResourcePacket);

    static (GameApplication, Player) StartGame(bool startsAtTitle = false)
    {
        var game = new GameApplication(GameAssets.All, new(DataFolder.File("preferences.json")));
        game.Seed(1);
        if (startsAtTitle)
            game.Begin();
        return (game, game.BeginAtOnce());
    }

    /// <summary>
    /// The callers don't save first, so the state must reach the folder during play or in Dispose.
    /// </summary>
    void Restart(bool startsAtTitle = false)
    {
        _game.Dispose();
        (_game, _hero) = StartGame(startsAtTitle);
        _game.ResumeGame();
    }
}
