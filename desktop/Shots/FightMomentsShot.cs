/*
 * Runs one staged fight through ten moments in a fixed order, letting it go on until a state or a
 * floating text shows that the next moment has come. Take lets a little more time pass and then
 * adds a picture to the rows, which are shown at the end. Without a stage the same fight runs
 * through the same waits, but no pictures are made. Each wait starts where the last one ended, so
 * reordering the steps changes which events they catch.
 */
namespace Gloamhold.Desktop;

/// <summary>Draws ten moments of one fight. Each picture is taken when its moment comes by itself.</summary>
static class FightMomentsShot
{
    public const int Width = 1800, Height = 1280;

    const int PicturesPerRow = 5;
    const uint EmberToss = 100203, PotLid = 100503;

    public static void Play(StagedFight fight, Stage? stage)
    {
        var pictures = stage is null ? null : new PictureRows(stage, PicturesPerRow);
        fight.Begin(level: 20, tier: 3, foes: [3010, 3020], EmberToss, PotLid);
        // Draws once and finishes the skins before any time of the fight passes, so that this work
        // is done by the first picture.
        stage?.Draw();
        stage?.Skins.Finish();
        var (hero, monsters) = (fight.Hero, fight.Fight.Monsters);
        // Kept from the start, because the list of monsters shrinks during the fight and its first
        // entry changes.
        var guard = monsters[0];

        Take(.4f); // nobody has attacked yet
        fight.RunUntil(() => GetAnimator(hero) is { State: "ATTACK1" or "ATTACK2" or "ATTACK3", Time: > .15f });
        Take();
        fight.RunUntil(() => fight.HasText("dmg", guard));
        Take(.04f);
        fight.RunUntil(() => fight.HasText("crit", guard));
        Take(.04f);
        fight.RunUntil(() => fight.HasText("hurt", hero) && GetAnimator(guard) is { State: not "IDLE", Time: > .15f and < .6f });
        Take(.1f);
        fight.RunUntil(() => fight.HasText("miss", hero) && GetAnimator(hero)?.State != "DUNT"); // DUNT is a critical blow
        Take(.06f);
        Cast(EmberToss);
        fight.RunUntil(() => fight.HasText("dmg-fire", hero.GetAttackTarget()!));
        Take(.12f);
        fight.Pass(1);
        Cast(PotLid);
        fight.RunUntil(() => fight.HasText("absorbed", hero));
        Take(.06f);
        // A beaten monster stays in the list for a while with 0 health. This catches the last one
        // falling, and the next wait ends once it has been removed.
        fight.RunUntil(() => monsters.Count == 1 && monsters[0].GetHp() == 0);
        Take(1.2f);
        fight.RunUntil(() => monsters.Count == 0);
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

        // Does nothing if the hero has no target at that moment. The wait after it looks for a
        // text that the skill should bring.
        void Cast(uint skill)
        {
            if (hero.GetAttackTarget() is { } target)
                hero._playerSkill.UseSkill(skill, target);
        }
    }

    /// <summary>Returns the animator of a fighter; null after his death.</summary>
    static Animator? GetAnimator(IRole fighter) => fighter._objModel?.Get<Figure>()?.Animator;
}
