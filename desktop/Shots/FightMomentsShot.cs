namespace Gloamhold.Desktop;

/// <summary>Draws ten moments of one fight. Each picture is taken when its moment comes by itself.</summary>
static class FightMomentsShot
{
    public const int Width = 1800, Height = 1280;

    const int Across = 5;
    const uint EmberToss = 100203, PotLid = 100503;

    public static void Play(StagedFight fight, Stage? stage)
    {
        var pictures = stage is null ? null : new PictureRows(stage, Across);
        fight.Begin(level: 20, tier: 3, [3010, 3020], EmberToss, PotLid);
        stage?.Draw();
        stage?.Skins.Finish();
        var (hero, monsters) = (fight.Hero, fight.Fight.Monsters);
        var guard = monsters[0];

        Take(.4f); // nobody has attacked yet
        fight.Until(() => Motion(hero) is { State: "ATTACK1" or "ATTACK2" or "ATTACK3", Time: > .15f });
        Take();
        fight.Until(() => fight.Tells("dmg", guard));
        Take(.04f);
        fight.Until(() => fight.Tells("crit", guard));
        Take(.04f);
        fight.Until(() => fight.Tells("hurt", hero) && Motion(guard) is { State: not "IDLE", Time: > .15f and < .6f });
        Take(.1f);
        fight.Until(() => fight.Tells("miss", hero) && Motion(hero)?.State != "DUNT");
        Take(.06f);
        Cast(EmberToss);
        fight.Until(() => fight.Tells("dmg-fire", hero.GetAttackTarget()!));
        Take(.12f);
        fight.Pass(1);
        Cast(PotLid);
        fight.Until(() => fight.Tells("absorbed", hero));
        Take(.06f);
        fight.Until(() => monsters.Count == 1 && monsters[0].GetHp() == 0);
        Take(1.2f);
        fight.Until(() => monsters.Count == 0);
        Take(.8f);
        pictures?.Show();

        void Take(float after = 0)
        {
            fight.Pass(after);
            if (pictures is null)
                return;
            fight.Canvas.Handle(new());
            pictures.Take();
        }

        void Cast(uint skill)
        {
            if (hero.GetAttackTarget() is { } target)
                hero._playerSkill.UseSkill(skill, target);
        }
    }

    /// <summary>Returns the animator of a fighter; null after his death.</summary>
    static Animator? Motion(IRole fighter) => fighter._objModel?.Get<Figure>()?.Animator;
}
