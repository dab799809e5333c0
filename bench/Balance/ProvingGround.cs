namespace Gloamhold.Bench;

/// <summary>The real game without a window. It runs fights as fast as it can, with random numbers that are always the same.</summary>
public class ProvingGround : IDisposable
{
    const float MaxFightSeconds = 300;

    readonly string _folder;
    readonly bool _keepsFolder;
    readonly Assets _assets;

    /// <param name="folder">The data folder, which is kept; null for a temporary one.</param>
    public ProvingGround(string? folder = null)
    {
        (_folder, _keepsFolder) = (folder ?? Directory.CreateTempSubdirectory("gloamhold-bench-").FullName, folder is not null);
        Model = new(Path.Combine(AppContext.BaseDirectory, "../../../../assets"));
        _assets = Desktop.Program.OpenAssets();
        DataFolder.Path = _folder;
        Game = new(_assets, new(DataFolder.File("preferences.json"))) { Mode = FightMode.Dungeon };
        while (!Game.Data.IsLoadingFinish())
            Game.Data.UpdateLoading();
        foreach (var child in Game.Scene.Root.Children)
            child.Active = false; // saves time: without a window nobody sees the interface
    }

    public GameApplication Game { get; }

    /// <summary>The values that the balance expects.</summary>
    public BalanceModel Model { get; }

    /// <summary>Creates a typical hero for a layer, and a simulated player for him. The random numbers begin anew.</summary>
    public TypicalPlayer CreatePlayer(int layer)
    {
        Game.Seed(layer);
        return new(TypicalHero.Create(layer), (uint)Model.Whole("potion", layer));
    }

    public Fight StartFight(TypicalPlayer player, MonsterGroup foes)
    {
        player.Begin(areFoesWeak: foes.Monsters.All(static monster => monster.GetMonsterData()._uType == 0));
        return new Node("fight", Game.Scene.Root).Add(new Fight(player.Hero, foes));
    }

    /// <summary>Runs a fight until one side has fallen, or for 300 seconds.</summary>
    public Outcome RunFight(TypicalPlayer player, MonsterGroup foes)
    {
        long gold = player.Hero.GetMoney();
        var fight = StartFight(player, foes);
        FightResult? result = null;
        fight.Ended += ended => result = ended;
        float seconds = 0;
        while (result is null && seconds < MaxFightSeconds)
        {
            Game.Scene.Step(Clock.FixedStep);
            if (!player.IsDone)
                seconds += Clock.FixedStep;
            player.Step(Clock.FixedStep);
        }
        fight.Node.DestroyNow();
        return new(result == FightResult.Won, seconds, player.Hits, player.HealthLoss, player.Potions, player.Hero.GetMoney() - gold, player.TakeXp());
    }

    public virtual void Pass(float seconds) => Game.Scene.Step(seconds);

    /// <summary>Runs a decision of the simulated player. It is no part of the game, so measurements leave out its time.</summary>
    public virtual T Think<T>(Func<T> thought) => thought();

    public virtual void Dispose()
    {
        GC.SuppressFinalize(this);
        Game.Dispose();
        _assets.Dispose();
        if (!_keepsFolder)
            Directory.Delete(_folder, true);
    }
}
