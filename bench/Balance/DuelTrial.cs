using Gloamhold.Server;

namespace Gloamhold.Bench;

/// <summary>Lets typical heroes fight the rivals whom the arena offers them, and prints how often they win and how long it takes.</summary>
static class DuelTrial
{
    const int FightsPerRival = 12;
    const float MaxFightSeconds = 600, Frame = 1 / 30f;

    static readonly int[] _layers = [10, 15, 20, 30, 40, 60, 90, 120, 180, 240, 300, 360, 420, 480, 540, 600];

    public static void Print(int[] layers)
    {
        using var ground = new ProvingGround();
        var game = ground.Game;
        Console.WriteLine("layer  place  won against each of them, with the power that he has for one of the hero's, and the seconds that it took");
        foreach (int layer in layers.Length > 0 ? layers : _layers)
        {
            using var server = CreateServer(game);
            var hero = EnterArena(ground, server, layer);
            float power = hero.GetFightVaule();
            Console.WriteLine($"{layer,5} {hero.GetPVPRank(),6}  " + string.Join("  ", game.Data._arrCurrentPvpTargetList.ToArray().Select(foe => FightRival(game, hero, foe, power))));
        }
    }

    /// <summary>Creates a server without any data, whose clock always shows the same day.</summary>
    public static GameServer CreateServer(GameApplication game) => new(new(game.Assets)) { Clock = static () => new(2026, 12, 21, 12, 0, 0, TimeSpan.Zero) };

    /// <summary>Connects the game to a new server, sends a typical hero there, and waits until the server has told his place in the arena and his opponents.</summary>
    public static Player EnterArena(ProvingGround ground, GameServer server, int layer)
    {
        var game = ground.Game;
        game.Connect(server);
        var hero = ground.CreatePlayer(layer).Hero;
        (game.Data.Hero, game.Mode, hero._idPlayer) = (hero, FightMode.None, (uint)layer);
        hero.SetMaxMapLev((uint)layer);
        game.Data._arrCurrentPvpTargetList.Clear();
        game.Network!.RequestPVPList(bAuto: false);
        while (game.Data._arrCurrentPvpTargetList.Count == 0)
            game.Frame(Frame);
        return hero;
    }

    static string FightRival(GameApplication game, Player hero, PlayerInfo foe, float power)
    {
        int won = 0;
        float seconds = 0, longest = 0;
        for (int i = 0; i < FightsPerRival; i++)
        {
            TownFightResult? result = null;
            if (!game.GetGamePvp().StartPvp(foe, new(GamePvp._PVPType.PVPRank, told => result = told)))
                return "unreadable";
            for (float passed = 0; game.GetGamePvp().Duel is not null && passed < MaxFightSeconds; passed += Frame)
            {
                game.Scene.Step(Frame);
                if (hero.IsFighting())
                    TypicalPlayer.Cast(hero, isFoeWeak: false);
            }
            if (result is null)
                return "endless";
            won += result.Won ? 1 : 0;
            seconds += result.Seconds;
            longest = Math.Max(longest, result.Seconds);
        }
        return FormattableString.Invariant($"{won / (float)FightsPerRival,4:0%} ×{foe._combat / power:0.00} {seconds / FightsPerRival,3:0}s≤{longest,-3:0}");
    }
}
