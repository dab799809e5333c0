using Gloamhold.Engine;
using Raylib_cs;

namespace Gloamhold.Desktop;

/// <summary>Blows and falls on the stage of a fight, as the player sees them: three moments each, of a blow how it is drawn back, how it lands and how it ends.</summary>
sealed class BlowsShot(Stage stage, Canvas canvas, WorldLibrary library)
{
    public const int Width = 2880, Height = 1440;

    const int Across = 4; // clips in a row
    const float Top = .27f, Part = .5625f; // of a picture's height: the rest is wall and floor
    const float Settling = .3f; // seconds in which capes and tails catch up
    const string Gear = "CAPE cape1 WEAPON sword2 LSHIELD knightshield";

    static readonly string[] _heroClips = ["ATTACK1", "ATTACK2", "ATTACK3", "DUNT", "SKILL1", "SKILL4"], _clips = ["ATTACK1", "DUNT", "SKILL", "DEATH"];
    static readonly string[] _outside = ["mounthiccup", "grandmotherweather", "littleodo"]; // they live in no region
    static readonly string[] _biomes = ["crypt", "marsh", "belly", "kitchens", "tombs", "stacks", "tickworks", "baths", "ballroom", "sky"];
    static readonly float[] _waysToBlow = [.62f, 1, 1.2f], _waysToFall = [.3f, .6f, 1];

    readonly List<Texture2D> _pictures = [];

    /// <summary>What the hero can do.</summary>
    public void BuildHero()
    {
        Warm();
        Meet("boneguard", "crypt", boss: false, (hero, _) => TakeAll(hero, _heroClips));
        stage.DrawOver = _ => Show();
    }

    /// <summary>All creatures of a region, a row each; after the last region those who live in none.</summary>
    public void Build(int region)
    {
        Warm();
        string[] models = region < RegionShot.Count ? [.. RegionShot.Models(region)] : _outside;
        foreach (string model in models)
            Meet(model, _biomes[Math.Min(region, _biomes.Length - 1)], boss: model == models[^1] || models == _outside, (_, monster) => TakeAll(monster, _clips));
        stage.DrawOver = _ => Show();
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
                figure.Animator.Play(state);
                figure.Animator.Speed = 0;
                figure.Animator.Jump(MathF.Min(1, (blow ?? clip.Length) * way / clip.Length));
                canvas.Scene.Pass(Settling);
                Take();
            }
            figure.Animator.Speed = 1;
            figure.Animator.Play("IDLEATTACK");
        }
    }

    void Take()
    {
        string file = DataFolder.File("blow.png");
        stage.Draw(file);
        var picture = Raylib.LoadImage(file);
        int width = picture.Height * 9 / 16;
        Raylib.ImageCrop(ref picture, new((picture.Width - width) / 2, (int)(picture.Height * Top), width, (int)(picture.Height * Part)));
        _pictures.Add(Raylib.LoadTextureFromImage(picture));
        Raylib.UnloadImage(picture);
    }

    void Show()
    {
        int across = _waysToBlow.Length * Across;
        float width = Raylib.GetScreenWidth() / (float)across, height = width * _pictures[0].Height / _pictures[0].Width;
        foreach (var (i, picture) in _pictures.Index())
            Raylib.DrawTexturePro(picture, new(0, 0, picture.Width, picture.Height), new(i % across * width, i / across * height, width, height), default, 0, Color.White);
        Rlgl.DrawRenderBatchActive();
    }
}
