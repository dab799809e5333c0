using Gloamhold.Engine;
using Raylib_cs;

namespace Gloamhold.Desktop;

/// <summary>Blows and falls on the stage of a fight, as the player sees them: three moments each, the second of which is the hit.</summary>
sealed class BlowsShot(Stage stage, Canvas canvas, WorldLibrary library)
{
    public const int Width = 2160, Height = 1440;

    const int Across = 3; // blows in a row
    const float Top = .27f, Part = .5625f; // of a picture's height: the rest is wall and floor
    const float Settling = .3f; // seconds in which capes and tails catch up
    const string Gear = "CAPE cape1 WEAPON sword2 LSHIELD knightshield";

    static readonly float[] _waysToBlow = [.9f, 1, 1.15f];

    /// <summary>Who does what: a foe with one clip is an ordinary one, with more he is a boss.</summary>
    static readonly (string Foe, string[] HisClips, string[] HeroClips)[] _fights =
    [
        ("boneguard", [], ["ATTACK1", "ATTACK2", "ATTACK3", "DUNT", "SKILL1", "SKILL4"]),
        ("bonewarden", ["ATTACK1", "ATTACK2"], []),
        ("mothermorel", ["ATTACK1", "ATTACK2"], []),
        ("queenlater", ["ATTACK1", "ATTACK2"], []),
        ("kingodo", ["ATTACK1", "ATTACK2"], []),
        ("corkgoblin", ["DEATH"], []),
        ("queuepenguin", ["DEATH"], []),
        ("bullbutler", ["DEATH"], []),
        ("skatehare", ["DEATH"], []),
    ];

    readonly List<Texture2D> _pictures = [];

    public void Build()
    {
        Shots.UseFreshFolder();
        Warm();
        foreach (var (foe, hisClips, heroClips) in _fights)
        {
            bool boss = hisClips.Length > 1;
            var place = new FightStage(canvas.Scene.Root, library, "crypt").Node;
            var hero = Stand(Formation.Hero(place, boss), "hero");
            hero.Wear(Gear);
            var spot = Formation.Monster(place, 0, boss);
            var monster = Stand(spot, foe);
            Formation.Fit(spot, monster);
            foreach (string clip in heroClips)
                TakeAll(hero, clip);
            foreach (string clip in hisClips)
                TakeAll(monster, clip);
            place.Destroy();
        }
        stage.DrawOver = _ => Show();
    }

    Figure Stand(Node place, string model) => new Node(model, place).Add(new Figure(library.Models, model));

    /// <summary>What a new size of the window needs before it shows.</summary>
    void Warm()
    {
        stage.Draw();
        stage.Skins.Finish();
        stage.Draw();
    }

    void TakeAll(Figure figure, string state)
    {
        var clip = library.Models[figure.Model].Clips[state];
        float blow = clip.TimeOf("OnAttack") ?? clip.TimeOf("OnSkillAttack") ?? clip.Length / _waysToBlow[^1];
        foreach (float way in _waysToBlow)
        {
            figure.Animator.Play(state);
            figure.Animator.Speed = 0;
            figure.Animator.Jump(blow * way / clip.Length);
            canvas.Scene.Pass(Settling);
            Take();
        }
        figure.Animator.Speed = 1;
        figure.Animator.Play("IDLEATTACK");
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
