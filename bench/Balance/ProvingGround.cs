namespace Gloamhold.Bench;

/// <summary>The game's own fights without a window, as fast as they go, under dice that always fall the same.</summary>
public class ProvingGround : IDisposable
{
    const float LongestFight = 300;

    readonly string _folder;
    readonly bool _stays;
    readonly Assets _assets;

    /// <param name="folder">Where a hero lives who shall stay; otherwise nothing is left behind.</param>
    public ProvingGround(string? folder = null)
    {
        (_folder, _stays) = (folder ?? Directory.CreateTempSubdirectory("gloamhold-bench-").FullName, folder is not null);
        Model = new(Path.Combine(AppContext.BaseDirectory, "../../../../assets"));
        _assets = Desktop.Program.OpenAssets();
        DataFolder.Path = _folder;
        Game = new(_assets, new(DataFolder.File("preferences.json"))) { Mode = FightMode.Dungeon };
        while (!Game.Data.IsLoadingFinish())
            Game.Data.UpdateLoading();
        foreach (var child in Game.Scene.Root.Children)
            child.Active = false; // nobody watches
    }

    public GameApplication Game { get; }

    /// <summary>What the balance expects.</summary>
    public BalanceModel Model { get; }

    /// <summary>The player of a typical hero. From here on chance repeats itself.</summary>
    public TypicalPlayer Send(int layer)
    {
        Game.Seed(layer);
        return new(TypicalHero.Make(layer), (uint)Model.Whole("potion", layer));
    }

    /// <summary>Puts a hero before some monsters.</summary>
    public Fight Begin(TypicalPlayer player, MonsterGroup foes)
    {
        player.Begin(plain: foes.Monsters.All(static monster => monster.GetMonsterData()._uType == 0));
        return new Node("fight", Game.Scene.Root).Add(new Fight(player.Hero, foes));
    }

    /// <summary>Lets somebody fight to the end of one side.</summary>
    public Outcome Meet(TypicalPlayer player, MonsterGroup foes)
    {
        long gold = player.Hero.GetMoney();
        var fight = Begin(player, foes);
        FightResult? result = null;
        fight.Ended += ended => result = ended;
        float seconds = 0;
        while (result is null && seconds < LongestFight)
        {
            Game.Scene.Step(Clock.FixedStep);
            if (!player.IsDone)
                seconds += Clock.FixedStep;
            player.Step(Clock.FixedStep);
        }
        fight.Node.DestroyNow();
        return new(result == FightResult.Won, seconds, player.Hits, player.Hurt, player.Potions, player.Hero.GetMoney() - gold, player.TakeXp());
    }

    /// <summary>Lets time pass in which nothing is asked of the hero.</summary>
    public virtual void Pass(float seconds) => Game.Scene.Step(seconds);

    /// <summary>Lets a player think. That is no part of the game, so whoever measures leaves it out.</summary>
    public virtual T Think<T>(Func<T> thought) => thought();

    public virtual void Dispose()
    {
        GC.SuppressFinalize(this);
        Game.Dispose();
        _assets.Dispose();
        if (!_stays)
            Directory.Delete(_folder, true);
    }
}
