/*
 * Makes shots of fights: a duel at a given moment, a won duel, a single monster and a boss. Each
 * starts its fight in the game that Prepare sets up, then runs it with game.Pass up to the wanted
 * moment.
 */
namespace Gloamhold.Desktop;

/// <summary>Draws fights outside the dungeon as the player sees them.</summary>
static class DuelShot
{
    /// <param name="seconds">The seconds since the duel began, with the countdown.</param>
    public static Shot Of(float seconds) => Shot.Game(game =>
    {
        BeginDuel(game);
        game.Pass(seconds);
    }, Prepare) with
    { Seconds = .02f };

    public static Shot Won() => Shot.Game(static game =>
    {
        BeginDuel(game);
        game.Pass(4);
        for (var foe = game.GetGamePvp().GetPVPTarget()!; foe.GetHp() > 0;) // some foes revive once
            foe.AddHp(-foe.GetHp());
        game.Pass(3);
    }, Prepare) with
    { Seconds = .02f };

    public static Shot Against(uint monster, float seconds) => Shot.Game(game =>
    {
        // The id must be one that the game's data knows.
        game.GetGamePvp().StartPve(game.Data.GetMonsterData(monster)!, new(GamePvp._PVPType.PVETower, static _ => { }));
        game.Pass(seconds);
    }, Prepare) with
    { Seconds = .02f };

    public static Shot Mountain(float seconds) => Shot.Game(game =>
    {
        // The sample is shown first, as _monsterAttack must be set when the fight starts.
        game.Windows.Of<uiMonsterAttack>().Samples.First().Show();
        game.StartBossFight(game.Data._monsterAttack!);
        game.Pass(seconds);
    }, Prepare) with
    { Seconds = .02f };

    static void BeginDuel(GameApplication game)
    {
        // The foe is a second sample hero. His id, skin and face are changed before his attributes
        // are calculated and he is packed; the id 99 and face 4 are repeated in the duel's record.
        var other = SampleHero.Make(game.Data);
        (other._idPlayer, other._curSkin.data, other._uFace) = (99, IPlayer.PlainSkin, 4);
        other.CalaculatePlayerAttr();
        game.GetGamePvp().StartPvp(new() { _idPlayer = 99, _name = "Bertram Overbrook", _uFace = 4, _playerdata = other.PackToJsonData(true) }, new(GamePvp._PVPType.PVPRank, static _ => { }));
    }

    static void Prepare(GameApplication game)
    {
        SampleHero.Enter(game);
        // A fixed seed, so that chance falls the same way each time the picture is drawn.
        game.Seed(7);
    }
}
