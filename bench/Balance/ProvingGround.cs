using Gloamhold.Engine;

namespace Gloamhold.Bench;

/// <summary>The game's own fights without a window, as fast as they go.</summary>
public sealed class ProvingGround : IDisposable
{
    const float LongestFight = 300;

    readonly string _folder = Directory.CreateTempSubdirectory("gloamhold-bench-").FullName;
    readonly Assets _assets;

    public ProvingGround(Assets assets)
    {
        DataFolder.Path = _folder;
        Game = new(_assets = assets, new(DataFolder.File("preferences.json")));
        while (!Game.Data.IsLoadingFinish())
            Game.Data.UpdateLoading();
        foreach (var child in Game.Scene.Root.Children)
            child.Active = false;
        Game.Mode = FightMode.Dungeon;
    }

    public GameApplication Game { get; }

    public void Seed(int seed)
    {
        Game.GetRandom().Seed(seed);
        Game.Chance.Seed(seed);
        Game.Scene.Dice.Seed(seed);
    }

    /// <summary>Lets somebody fight to the end of one side.</summary>
    public Outcome Meet(TypicalPlayer player, ReadOnlySpan<uint> monsters, params ReadOnlySpan<uint> tricks)
    {
        var hero = player.Hero;
        long gold = hero.GetMoney();
        var node = new Node("fight", Game.Scene.Root);
        var fight = new Fight(hero, monsters, tricks);
        bool? won = null;
        fight.Ended += result => won = result;
        node.Add(fight);
        player.Begin(plain: fight.Monsters.All(static monster => monster.GetMonsterData()._uType == 0));
        float seconds = 0;
        while (won is null && seconds < LongestFight)
        {
            Game.Scene.Step(Clock.FixedStep);
            if (!player.IsDone)
                seconds += Clock.FixedStep;
            player.Step(Clock.FixedStep);
        }
        node.DestroyNow();
        return new(won == true, seconds, player.Hits, player.Hurt, player.Potions, hero.GetMoney() - gold, player.TakeXp());
    }

    public void Dispose()
    {
        Game.Dispose();
        Directory.Delete(_folder, true);
    }
}
