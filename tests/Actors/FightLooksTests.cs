/*
 * Checks what a player sees of a fight: damage numbers, positions and animation clips, and that
 * watching doesn't change the outcome. Open loads a game with a fixed seed and, if asked, adds the
 * camera and the number display; Begin then puts a hero and his foes into its scene. The tests
 * advance the scene by whole spans of time and read the state in between.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public class FightLooksTests
{
    const uint EmberToss = 100203, PotLid = 100503;

    static readonly uint _logodile = MonsterId.Of(120, 7); // a monster that can change its shape

    /// <summary>
    /// Both games start from the same seed. If the display took random numbers from the fight or
    /// changed its timing, the two health records would differ.
    /// </summary>
    [Fact]
    public void A_fight_goes_the_same_way_whether_somebody_watches_or_not() => Assert.Equal(RecordFight(watched: false), RecordFight(watched: true));

    [Fact]
    public void Numbers_of_one_kind_come_one_after_the_other()
    {
        using var arena = new Arena();
        var numbers = new DamageNumbers(arena.Foe);
        // Three numbers of one kind and one of another come at once. The first of each kind is
        // shown immediately, so two of the four wait.
        for (int i = 0; i < 3; i++)
            numbers.Show(-10, DamageKind.Physic, critical: false, missed: false, instantKill: false);
        numbers.Show(-5, (uint)eRoleAttr.eRAFireDamage, critical: false, missed: false, instantKill: false);
        var waiting = new List<int> { numbers.WaitingCount };
        // Twelve steps of .02 make .24 seconds. Only changes of the count are noted, so the list
        // shows the queue shrinking by one at a time.
        for (int step = 0; step < 12; step++)
        {
            numbers.Update(.02f);
            if (numbers.WaitingCount != waiting[^1])
                waiting.Add(numbers.WaitingCount);
        }
        Assert.Equal([2, 1, 0], waiting);
    }

    [Fact]
    public void Every_monster_model_has_a_note_on_how_it_fights()
    {
        using var game = new RealGame();
        var models = new ModelLibrary(GameAssets.All);
        Assert.All(game.Data._arrMonsterData.Select(static data => data._prefab).Distinct(), name => Assert.Contains("fight", models[name].Notes));
    }

    [Fact]
    public void The_heros_next_foe_always_stands_before_him()
    {
        using var folder = new TempFolder();
        using var game = Open(folder, watched: true);
        var (hero, fight) = Begin(game, 1010, 1020, 1030);
        // The loop stops at the last foe, so the distance is measured only while another one is
        // still to come.
        while (fight.Monsters.Count > 1)
        {
            game.Scene.Pass(1);
            Assert.InRange(hero.GetTransform()!.WorldPosition.X - hero.GetAttackTarget()!.GetTransform()!.WorldPosition.X, 1.5f, 3);
            // The amount exceeds any health, so the blow kills whatever the foe has left. The pass
            // after it gives the next foe time to step up.
            hero.GetAttackTarget()!.AddHp(-long.MaxValue);
            game.Scene.Pass(3);
        }
    }

    [Fact]
    public void A_transformed_monster_plays_its_second_set_of_clips_until_it_changes_back()
    {
        using var folder = new TempFolder();
        using var game = Open(folder, watched: false);
        var fight = Begin(game, _logodile).Fight;
        var foe = fight.Monsters[0];
        foe.SetAttackTarget(null); // the monster only has to show its clips
        var animator = foe.GetTransform()!.Get<Figure>()!.Animator;
        // Each entry is the clip that starts and the one that plays two seconds later. After
        // EXCHANGE the monster rests in EIDLE, so ATTACK plays as EATTACK; after ACHANGEBACK the
        // same request plays plain ATTACK. The order of the requests matters, as each starts from
        // the state the last one left.
        Assert.Equal("EXCHANGE-EIDLE EATTACK-EIDLE ROAR-EIDLE EACHANGEBACK-IDLE ATTACK-IDLE EXCHANGE-EIDLE",
            string.Join(' ', ((string[])["EXCHANGE", "ATTACK", "ROAR", "ACHANGEBACK", "ATTACK", "EXCHANGE"]).Select(Show)));
        foe.AddHp(-long.MaxValue);
        game.Scene.Pass(4);
        Assert.Empty(fight.Monsters);

        string Show(string anim)
        {
            foe.PlayAnim(anim);
            // Read before time passes, while the clip still plays. Trailing digits are cut, so
            // EATTACK2 would count as EATTACK.
            string clip = animator.State.TrimEnd('1', '2', '3', '4');
            game.Scene.Pass(2);
            return $"{clip}-{animator.State}";
        }
    }

    /// <summary>Runs a fight, and returns the health of all fighters at each half second.</summary>
    static List<string> RecordFight(bool watched)
    {
        using var folder = new TempFolder();
        using var game = Open(folder, watched);
        var (hero, fight) = Begin(game, 1010, 1020);
        var health = new List<string>();
        for (int half = 0; half < 40 && fight.Enabled; half++)
        {
            // Skills are used after 2 and 4 seconds, so the comparison covers them as well as
            // plain blows.
            if (half is 4 or 8 && hero.GetAttackTarget() is { } target)
                hero._playerSkill.UseSkill(half == 4 ? EmberToss : PotLid, target);
            game.Scene.Pass(.5f);
            health.Add($"{hero.GetHp()} {string.Join(' ', fight.Monsters.Select(static monster => monster.GetHp()))}");
        }
        // Two records in which nothing happens would also be equal, so at least five different
        // states are required.
        Assert.InRange(health.Distinct().Count(), 5, 40);
        return health;
    }

    static GameApplication Open(TempFolder folder, bool watched)
    {
        DataFolder.Path = folder.Path;
        var game = new GameApplication(GameAssets.Open(), new(DataFolder.File("preferences.json")));
        while (!game.Data.IsLoadingFinish())
            game.Data.UpdateLoading();
        // Without a fixed seed, two runs of the same fight couldn't be compared.
        game.Seed(3);
        game.Mode = FightMode.Dungeon;
        if (watched)
        {
            new Node("eye", game.Scene.Root).Add(new Camera());
            game.Numbers = new Widget("numbers", game.Canvas).Add(new FloatingTexts());
        }
        // Makes sure that the watched and the unwatched game really differ.
        Assert.Equal(watched, game.IsWatched);
        return game;
    }

    static (Player Hero, Fight Fight) Begin(GameApplication game, params ReadOnlySpan<uint> foes)
    {
        var hero = new Player();
        hero.Create(null);
        hero._uLevel.data = 30;
        foreach (uint skill in new[] { EmberToss, PotLid })
            hero._playerSkill.LearnSkill(skill);
        // Level and skills must be set before the attributes are calculated, and health and mana
        // are filled only then, up to the new maximum.
        hero.CalaculatePlayerAttr();
        hero.ResetHp(0);
        hero.ResetMp(0);
        var fight = new Fight(hero, new(foes));
        new Node("fight", game.Scene.Root).Add(fight);
        return (hero, fight);
    }
}
