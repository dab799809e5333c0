using Gloamhold.Engine;
using Raylib_cs;

namespace Gloamhold.Desktop;

/// <summary>One fight in ten pictures: each is taken when its moment comes by itself.</summary>
static class FightMomentsShot
{
    public const int Width = 1800, Height = 1280;

    const int Across = 5;
    const uint EmberToss = 100203, PotLid = 100503;

    public static void Play(StagedFight fight, Stage? stage)
    {
        var pictures = new List<Texture2D>();
        fight.Begin("crypt", level: 20, tier: 3, [3010, 3020], EmberToss, PotLid);
        stage?.Draw();
        stage?.Skins.Finish();
        var (hero, monsters) = (fight.Hero, fight.Fight.Monsters);
        var guard = monsters[0];

        Take(.4f); // they wait
        fight.Until(() => Motion(hero) is { State: "ATTACK1" or "ATTACK2" or "ATTACK3", Time: > .15f });
        Take();
        fight.Until(() => fight.Tells("dmg", guard));
        Take(.04f);
        fight.Until(() => fight.Tells("crit", guard));
        Take(.04f);
        fight.Until(() => fight.Tells("hurt", hero) && Motion(guard) is { State: not "IDLE", Time: > .15f and < .6f });
        Take(.1f);
        fight.Until(() => fight.Tells("miss", hero) && Motion(hero).State != "DUNT");
        Take(.06f);
        Cast(EmberToss);
        fight.Until(() => fight.Tells("dmg-skill", hero.GetAttackTarget()!));
        Take(.12f);
        fight.Pass(1);
        Cast(PotLid);
        fight.Until(() => fight.Tells("absorbed", hero));
        Take(.06f);
        fight.Until(() => monsters.Count == 1 && monsters[0].GetHp() == 0);
        Take(1.2f);
        fight.Until(() => monsters.Count == 0);
        Take(.8f);
        if (stage is not null)
            stage.DrawOver = _ => Show(pictures);

        void Take(float after = 0)
        {
            fight.Pass(after);
            if (stage is not null)
                pictures.Add(Draw(stage, fight.Canvas, pictures.Count + 1));
        }

        void Cast(uint skill)
        {
            if (hero.GetAttackTarget() is { } target)
                hero._playerSkill.UseSkill(skill, target);
        }
    }

    static Animator Motion(IRole fighter) => fighter._objModel!.Get<Figure>()!.Animator;

    /// <summary>Draws what there is now, and gives it at half the size. The whole picture stays beside the preferences of these games.</summary>
    static Texture2D Draw(Stage stage, Canvas canvas, int number)
    {
        string file = DataFolder.File($"moment{number}.png");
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

    static void Show(List<Texture2D> pictures)
    {
        float width = Raylib.GetScreenWidth() / (float)Across, height = Raylib.GetScreenHeight() / 2f;
        for (int i = 0; i < pictures.Count; i++)
            Raylib.DrawTexturePro(pictures[i], new(0, 0, pictures[i].Width, pictures[i].Height), new(i % Across * width, i / Across * height, width, height), default, 0, Color.White);
        Rlgl.DrawRenderBatchActive();
    }
}
