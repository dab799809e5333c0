using Gloamhold.Engine;
using Raylib_cs;

namespace Gloamhold.Desktop;

/// <summary>One fight in ten pictures: each is taken when its moment comes by itself.</summary>
static class FightMomentsShot
{
    public const int Width = 1800, Height = 1280;

    const int Across = 5, Seed = 45;
    const uint EmberToss = 100203, PotLid = 100503;

    static StagedFight? _fight;

    public static Canvas Begin(Assets assets, Language language) => (_fight = new(assets, language)).Canvas;

    public static void Build(Stage stage)
    {
        var fight = _fight!;
        if (Environment.GetEnvironmentVariable("TRY") is { } tries) // TEMP
        {
            for (int seed = 1; seed < int.Parse(tries); seed++)
                try
                {
                    var f = new StagedFight(Program.OpenAssets(), Language.English);
                    string t = "";
                    Meet(f, seed);
                    double at = f.Canvas.Scene.Clock.Now;
                    Play(f, () => t += $" {f.Canvas.Scene.Clock.Now - at:0.0}");
                    Console.WriteLine($"seed {seed}:{t} hp {f.Hero.GetHp()}/{f.Hero.GetMaxHp()}");
                }
                catch (InvalidOperationException) { Console.Write("."); }
            Environment.Exit(0);
        }
        Meet(fight, Seed);
        stage.Draw();
        stage.Skins.Finish();
        var pictures = new List<Texture2D>();
        Play(fight, () => pictures.Add(Take(stage, fight.Canvas, pictures.Count + 1)));
        stage.DrawOver = _ =>
        {
            float width = Raylib.GetScreenWidth() / (float)Across, height = Raylib.GetScreenHeight() / 2f;
            for (int i = 0; i < pictures.Count; i++)
                Raylib.DrawTexturePro(pictures[i], new(0, 0, pictures[i].Width, pictures[i].Height), new(i % Across * width, i / Across * height, width, height), default, 0, Color.White);
            Rlgl.DrawRenderBatchActive();
        };
    }

    static void Meet(StagedFight fight, int seed) => fight.Begin("crypt", seed, level: 20, tier: 3, [3010, 3020], EmberToss, PotLid);

    static void Play(StagedFight fight, Action take)
    {
        var hero = fight.Hero;
        var monsters = fight.Fight.Monsters;
        fight.Pass(.4f);
        take(); // they wait
        fight.Until(() => hero._objModel!.Get<Figure>()!.Animator is { State: "ATTACK1" or "ATTACK2" or "ATTACK3", Time: > .15f });
        take();
        long health = monsters[0].GetHp();
        fight.Until(() => monsters[0].GetHp() < health);
        fight.Pass(.04f);
        take();
        fight.Until(() => fight.Tells("crit"));
        fight.Pass(.03f);
        take();
        health = hero.GetHp();
        fight.Until(() => hero.GetHp() < health);
        fight.Pass(.04f);
        take();
        fight.Until(() => fight.Tells("miss"));
        fight.Pass(.04f);
        take();
        hero._playerSkill.UseSkill(EmberToss, hero.GetAttackTarget()!);
        fight.Until(() => fight.Tells("dmg-skill"));
        fight.Pass(.06f);
        take();
        fight.Pass(1);
        hero._playerSkill.UseSkill(PotLid, hero.GetAttackTarget()!);
        fight.Until(() => fight.Tells("absorbed"));
        fight.Pass(.06f);
        take();
        fight.Until(() => monsters.Count == 1 && monsters[0].GetHp() == 0);
        fight.Pass(1.2f);
        take();
        fight.Until(() => monsters.Count == 0);
        fight.Pass(.7f);
        take();
    }

    /// <summary>Draws what there is now, and gives it at half the size. The whole picture stays beside the others.</summary>
    static Texture2D Take(Stage stage, Canvas canvas, int number)
    {
        string file = Path.Combine(Path.GetTempPath(), "gloamhold-shots", $"moment{number}.png");
        canvas.Handle(new());
        stage.Draw(file);
        var picture = Raylib.LoadImage(file);
        int width = picture.Height * 9 / 16;
        Raylib.ImageCrop(ref picture, new((picture.Width - width) / 2, 0, width, picture.Height));
        Raylib.ExportImage(picture, file);
        Raylib.ImageResize(ref picture, width / 2, picture.Height / 2);
        var texture = Raylib.LoadTextureFromImage(picture);
        Raylib.UnloadImage(picture);
        return texture;
    }
}
