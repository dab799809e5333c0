namespace Gloamhold.Bench;

/// <summary>Lets typical heroes climb the tower and the training ladder, and prints how far they come, how much health they lose, and how many potions they drink.</summary>
static class ClimbTrial
{
    const int Days = 5, MaxTries = 5, LayersARung = 6, TestedRungs = 10;
    const float MaxFightSeconds = 600, Frame = 1 / 30f;

    static readonly int[] _layers = [30, 40, 41, 50, 60, 61, 90, 120, 180, 240, 300, 420, 540, 600];

    public static void Print(int[] layers)
    {
        using var ground = new ProvingGround();
        var game = ground.Game;
        Console.WriteLine("layer  floors of the tower each day, and potions │ health after each floor of the last day │ rungs, and potions │ of ten at his depth: seconds and health");
        foreach (int layer in layers.Length > 0 ? layers : _layers)
        {
            var player = ground.CreatePlayer(layer);
            var hero = player.Hero;
            (game.Data.Hero, game.Mode) = (hero, FightMode.None);
            hero.SetMaxMapLev((uint)layer);
            string floors = "", left = "";
            for (int day = 0; day < Days; day++)
            {
                (left, hero._uTowerPVELev.data) = ("", 0);
                hero.OpenTowerPVE();
                int before = player.Potions;
                while (TryUntilWon(game, player, game.ClimbTower))
                    left += FormattableString.Invariant($" {hero._uTowerPVEHP.data / (float)hero.GetTowerMaxHp():0%}");
                floors += $" {hero.GetTowerPveLev() - 1} ({player.Potions - before})";
            }
            int drunk = player.Potions;
            while (TryUntilWon(game, player, game.ClimbLadder))
            {
            }
            Console.WriteLine($"{layer,5} {floors} │{left} │ {hero._trainPveLv.data} ({player.Potions - drunk}) │{TryNearbyRungs(layer / LayersARung, game, player)}");
        }
    }

    /// <summary>Tries ten rungs around the hero's depth, each once, and returns the seconds and the lost health for each.</summary>
    static string TryNearbyRungs(int rung, GameApplication game, TypicalPlayer player)
    {
        string all = "";
        for (int next = rung - TestedRungs / 2; next < Math.Min(rung + TestedRungs / 2, game.Data._dicTrainData.Count); next++)
        {
            player.Hero._trainPveLv.data = (uint)next;
            float seconds = FightOnce(game, player, game.ClimbLadder);
            all += FormattableString.Invariant($" {seconds:0}s {player.HealthLoss:0%}{(player.Hero._trainPveLv.data > next ? "" : " lost")}");
        }
        return all;
    }

    /// <summary>Repeats a floor or a rung until the hero wins it or has lost too often. Returns true if he has won.</summary>
    static bool TryUntilWon(GameApplication game, TypicalPlayer player, Func<bool> begin)
    {
        uint before = CountWonSteps(player.Hero);
        for (int tries = 0; tries < MaxTries && CountWonSteps(player.Hero) == before && FightOnce(game, player, begin) > 0; tries++)
        {
        }
        return CountWonSteps(player.Hero) > before;
    }

    /// <summary>Runs one fight. Returns its length in seconds; 0 if it could not begin.</summary>
    static float FightOnce(GameApplication game, TypicalPlayer player, Func<bool> begin)
    {
        float seconds = 0;
        if (!begin())
            return seconds;
        for (float passed = 0; game.GetGamePvp().Duel is { } duel && passed < MaxFightSeconds; passed += Frame)
        {
            game.Scene.Step(Frame);
            player.Step(Frame);
            seconds = MathF.Max(Frame, duel.SecondsPassed);
        }
        player.TakeXp();
        return seconds;
    }

    static uint CountWonSteps(Player hero) => hero.GetTowerPveLev() + hero._trainPveLv.data;
}
