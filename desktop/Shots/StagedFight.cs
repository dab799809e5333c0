namespace Gloamhold.Desktop;

/// <summary>A game with a real fight, which always goes the same way.</summary>
sealed class StagedFight
{
    const float MaxSeconds = 60;
    const int MaxSeeds = 400;
    const uint RuneOfLuck = 20005;

    readonly GameApplication _game;
    readonly int _seed;

    StagedFight(Assets assets, Language language, int seed)
    {
        _seed = seed;
        _game = ShotHelpers.BeginHidden(assets, language);
        Hero = new();
    }

    public Canvas Canvas => _game.Canvas;

    public Player Hero { get; }

    public Fight Fight { get; private set; } = null!;

    /// <summary>
    /// Returns a picture of a fight that the given code begins and follows. The fight first runs without a stage, with one random seed after the other,
    /// until everything has happened for which the code waits.
    /// </summary>
    public static Shot Shot(Action<StagedFight, Stage?> play, int width = 720, int height = 1280)
    {
        StagedFight? fight = null;
        return new((stage, _, _) => play(fight!, stage), width, height, Seconds: 0)
        {
            CreateCanvas = (assets, language) => (fight = new(assets, language, FindSeed(assets, language, play))).Canvas,
        };
    }

    /// <summary>Begins a fight of a hero, in the gear of a tier, with some monsters in the region of the first one.</summary>
    public void Begin(uint level, uint tier, ReadOnlySpan<uint> foes, params ReadOnlySpan<uint> skills)
    {
        _game.Seed(_seed);
        _game.Mode = FightMode.Dungeon;
        _game.Numbers = new Widget("numbers", Canvas).Add(new FloatingTexts());
        var group = new MonsterGroup(foes);
        var place = new FightStage(_game.Scene.Root, _game.Library, new MapLevelConfig(MonsterId.LayerOf(foes[0])).Biome, group.Monsters[0].IsBoss);
        Hero.Create(null);
        Hero._uLevel.data = level;
        Hero.Equip(tier);
        foreach (uint skill in skills)
            Hero._playerSkill.LearnSkill(skill);
        Hero.GetRoleStatus().AddStatus(RuneOfLuck, durationOverride: 0, unsaved: true, skillOwner: null);
        Hero.CalaculatePlayerAttr();
        Hero.ResetHp(0); // 0 stands for the maximum
        Hero.ResetMp(0);
        Fight = new(Hero, group);
        new Node("fight", place.Node).Add(Fight);
        _game.Scene.Step(ShotHelpers.FrameTime); // requests the models of all fighters
        _game.Scene.WaitForBackground(); // waits for the models; without them, the trail of a weapon would begin in the wrong place
    }

    public void RunUntil(Func<bool> happened)
    {
        for (float passed = 0; passed < MaxSeconds; passed += ShotHelpers.FrameTime)
        {
            _game.Scene.Step(ShotHelpers.FrameTime);
            if (happened())
                return;
        }
        throw new NeverHappened();
    }

    public void Pass(float seconds) => _game.Scene.Pass(seconds);

    /// <summary>True if a text of this style has just appeared over a fighter.</summary>
    public bool HasText(string style, IRole over)
    {
        foreach (var text in _game.Numbers!.Node.Children)
            if (text is FloatingText { Active: true } shown && shown.Style == style && shown.Scale.X > 1.2f && shown.Over == over.GetTransform())
                return true;
        return false;
    }

    static int FindSeed(Assets assets, Language language, Action<StagedFight, Stage?> play)
    {
        for (int seed = 1; seed < MaxSeeds; seed++)
        {
            var fight = new StagedFight(assets, language, seed);
            try
            {
                play(fight, null);
                return seed;
            }
            catch (NeverHappened)
            {
                continue;
            }
            finally
            {
                fight._game.Dispose();
            }
        }
        throw new InvalidOperationException("No fight goes the way that this picture wants.");
    }

    sealed class NeverHappened : Exception;
}
