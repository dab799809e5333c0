namespace Gloamhold.Desktop;

/// <summary>A fight outside the dungeon as its player sees it.</summary>
static class DuelShot
{
    const float Frame = 1 / 60f;

    /// <param name="seconds">So long they have looked at each other and fought.</param>
    public static Shot Of(float seconds) => Shot.Game(game =>
    {
        Meet(game);
        Pass(game, seconds);
    }, Prepare) with
    { Seconds = .02f };

    public static Shot Won() => Shot.Game(static game =>
    {
        Meet(game);
        Pass(game, 4);
        for (var foe = game.GetGamePvp().GetPVPTarget()!; foe.GetHp() > 0;) // some get up once more
            foe.AddHp(-foe.GetHp());
        Pass(game, 3);
    }, Prepare) with
    { Seconds = .02f };

    public static Shot Against(uint monster, float seconds) => Shot.Game(game =>
    {
        game.GetGamePvp().StartPve(game.Data.GetMonsterData(monster)!, new(GamePvp._PVPType.PVETower, static _ => { }));
        Pass(game, seconds);
    }, Prepare) with
    { Seconds = .02f };

    public static Shot Mountain(float seconds) => Shot.Game(game =>
    {
        game.Windows.Of<uiMonsterAttack>().Samples.First().Show();
        game.Face(game.Data._monsterAttack!);
        Pass(game, seconds);
    }, Prepare) with
    { Seconds = .02f };

    static void Meet(GameApplication game)
    {
        var other = SampleHero.Make(game.Data);
        (other._idPlayer, other._curSkin.data, other._uFace) = (99, IPlayer.PlainSkin, 4);
        other.CalaculatePlayerAttr();
        game.GetGamePvp().StartPvp(new() { _idPlayer = 99, _name = "Bertram Overbrook", _uFace = 4, _playerdata = other.PackToJsonData(true) }, new(GamePvp._PVPType.PVPRank, static _ => { }));
    }

    static void Prepare(GameApplication game)
    {
        SampleHero.Enter(game);
        game.GetRandom().Seed(7);
        game.Chance.Seed(7);
    }

    static void Pass(GameApplication game, float seconds)
    {
        for (float passed = 0; passed < seconds; passed += Frame)
            game.Frame(Frame);
    }
}
