namespace Gloamhold.Desktop;

/// <summary>Draws attacks and deaths as the player sees them in a fight, in three moments each. An attack shows the swing, the hit and the end.</summary>
sealed class BlowsShot(Stage stage, Canvas canvas, WorldLibrary library)
{
    const int Width = 2880, Height = 1920;

    const int ClipsPerRow = 4;
    const float CropTop = .27f, CropHeight = .5625f; // the part of a picture's height that is kept: the rest is wall and floor
    const float SettlingTime = .3f; // seconds until capes and tails have caught up with the pose
    const string Gear = "CAPE cape1 WEAPON sword2 LSHIELD knightshield";

    static readonly string[] _heroClips = ["ATTACK1", "ATTACK2", "ATTACK3", "DUNT", "SKILL1", "SKILL4"], _monsterClips = ["ATTACK1", "DUNT", "SKILL", "DEATH"]; // DUNT is a critical blow
    static readonly string[] _changedClips = ["EXCHANGE", "EATTACK1", "EDUNT", "EACHANGEBACK", "EIDLE", "EATTACK2", "ESKILL", "EDEATH"];
    static readonly string[] _otherBosses = ["mounthiccup", "grandmotherweather", "littleodo"]; // bosses that live in no region
    static readonly float[] _blowMoments = [.62f, 1, 1.2f], _clipMoments = [.3f, .6f, 1];

    readonly PictureRows _pictures = new(stage, _blowMoments.Length * ClipsPerRow);

    /// <summary>Returns a picture of some clips. It needs a game, because the stage of a fight reads the settings.</summary>
    public static Shot Of(Action<BlowsShot> build) => new((stage, canvas, assets) => build(new(stage, canvas, new(assets))), Width, Height)
    {
        CreateCanvas = static (assets, language) => ShotHelpers.BeginHidden(assets, language).Canvas,
    };

    public void BuildHero()
    {
        WarmUp();
        StageFight("boneguard", "crypt", boss: false, (hero, _) => TakeAll(hero, _heroClips));
        _pictures.Show();
    }

    /// <summary>Draws the monsters of a region, a row each. The number after the last region stands for the bosses without one, and for the Logodile on its hind legs.</summary>
    public void Build(int region)
    {
        WarmUp();
        string[] models = region < RegionShot.Count ? [.. RegionShot.GetModels(region)] : _otherBosses;
        string biome = new MapLevelConfig((uint)region * MapLevelConfig.LayersPerRegion + 1).Biome;
        foreach (string model in models)
            StageFight(model, biome, boss: model == models[^1] || models == _otherBosses, (_, monster) => TakeAll(monster, _monsterClips));
        if (models == _otherBosses)
            StageFight("logodile", "marsh", boss: false, (_, monster) => TakeAll(monster, _changedClips));
        _pictures.Show();
    }

    /// <summary>Draws two frames that are not saved, so that the window gets its new size.</summary>
    void WarmUp()
    {
        ShotRunner.UseFreshFolder();
        stage.Draw();
        stage.Skins.Finish();
        stage.Draw();
    }

    void StageFight(string foe, string biome, bool boss, Action<Figure, Figure> take)
    {
        var place = new FightStage(canvas.Scene.Root, library, biome).Node;
        var hero = Stand(Formation.AddHeroPlace(place, boss), "hero");
        hero.Wear(Gear);
        var spot = Formation.AddMonsterPlace(place, 0, boss);
        var monster = Stand(spot, foe);
        Formation.ShrinkToFit(spot, monster);
        canvas.Scene.Step(ShotHelpers.FrameTime);
        canvas.Scene.WaitForBackground(); // waits until both models are loaded
        take(hero, monster);
        place.Destroy();
    }

    Figure Stand(Node place, string model) => new Node(model, place).Add(new Figure(library.Models, model));

    void TakeAll(Figure figure, string[] states)
    {
        foreach (string state in states)
        {
            var clip = library.Models[figure.Model].Clips[state];
            float? blow = clip.TimeOf("OnAttack") ?? clip.TimeOf("OnSkillAttack");
            foreach (float moment in blow is null ? _clipMoments : _blowMoments)
            {
                figure.Freeze(state, MathF.Min(1, (blow ?? clip.Length) * moment / clip.Length));
                canvas.Scene.Pass(SettlingTime);
                _pictures.Take(CropTop, CropHeight);
            }
            figure.Animator.Speed = 1;
            figure.Animator.Play("IDLEATTACK");
        }
    }
}
