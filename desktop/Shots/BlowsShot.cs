namespace Gloamhold.Desktop;

/// <summary>Blows and falls on the stage of a fight, as the player sees them: three moments each, of a blow how it is drawn back, how it lands and how it ends.</summary>
sealed class BlowsShot(Stage stage, Canvas canvas, WorldLibrary library)
{
    const int Width = 2880, Height = 1920;

    const int Across = 4; // clips in a row
    const float Top = .27f, Part = .5625f; // of a picture's height: the rest is wall and floor
    const float Settling = .3f; // seconds in which capes and tails catch up
    const string Gear = "CAPE cape1 WEAPON sword2 LSHIELD knightshield";

    static readonly string[] _heroClips = ["ATTACK1", "ATTACK2", "ATTACK3", "DUNT", "SKILL1", "SKILL4"], _clips = ["ATTACK1", "DUNT", "SKILL", "DEATH"];
    static readonly string[] _changed = ["EXCHANGE", "EATTACK1", "EDUNT", "EACHANGEBACK", "EIDLE", "EATTACK2", "ESKILL", "EDEATH"];
    static readonly string[] _outside = ["mounthiccup", "grandmotherweather", "littleodo"]; // they live in no region
    static readonly float[] _waysToBlow = [.62f, 1, 1.2f], _waysToFall = [.3f, .6f, 1];

    readonly PictureRows _pictures = new(stage, _waysToBlow.Length * Across);

    /// <summary>A picture of them, in a game whose settings the stage asks for.</summary>
    public static Shot Of(Action<BlowsShot> build) => new((stage, canvas, assets) => build(new(stage, canvas, new(assets))), Width, Height)
    {
        Begin = static (assets, language) => Playing.BeginUnseen(assets, language).Canvas,
    };

    /// <summary>What the hero can do.</summary>
    public void BuildHero()
    {
        Warm();
        Meet("boneguard", "crypt", boss: false, (hero, _) => TakeAll(hero, _heroClips));
        _pictures.Show();
    }

    /// <summary>All creatures of a region, a row each; after the last region those who live in none, and the Logodile on his hind legs.</summary>
    public void Build(int region)
    {
        Warm();
        string[] models = region < RegionShot.Count ? [.. RegionShot.Models(region)] : _outside;
        string biome = new MapLevelConfig((uint)region * MapLevelConfig.LayersARegion + 1).Biome;
        foreach (string model in models)
            Meet(model, biome, boss: model == models[^1] || models == _outside, (_, monster) => TakeAll(monster, _clips));
        if (models == _outside)
            Meet("logodile", "marsh", boss: false, (_, monster) => TakeAll(monster, _changed));
        _pictures.Show();
    }

    /// <summary>What a new size of the window needs before it shows.</summary>
    void Warm()
    {
        Shots.UseFreshFolder();
        stage.Draw();
        stage.Skins.Finish();
        stage.Draw();
    }

    void Meet(string foe, string biome, bool boss, Action<Figure, Figure> take)
    {
        var place = new FightStage(canvas.Scene.Root, library, biome).Node;
        var hero = Stand(Formation.Hero(place, boss), "hero");
        hero.Wear(Gear);
        var spot = Formation.Monster(place, 0, boss);
        var monster = Stand(spot, foe);
        Formation.Fit(spot, monster);
        canvas.Scene.Step(Playing.Frame);
        canvas.Scene.Settle(); // so that both are there in the first picture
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
            foreach (float way in blow is null ? _waysToFall : _waysToBlow)
            {
                figure.Freeze(state, MathF.Min(1, (blow ?? clip.Length) * way / clip.Length));
                canvas.Scene.Pass(Settling);
                _pictures.Take(Top, Part);
            }
            figure.Animator.Speed = 1;
            figure.Animator.Play("IDLEATTACK");
        }
    }
}
