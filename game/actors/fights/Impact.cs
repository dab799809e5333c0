using System.Numerics;
using static Gloamhold.eRoleAttr;

namespace Gloamhold;

/// <summary>Shows how a fighter is hit: sparks, a flash and a jolt. After a hard hit, both fighters freeze for a moment. The rules are not affected.</summary>
public sealed class Impact(IRole owner) : Component
{
    const float HardHitShare = .15f; // a blow that takes this share of health looks as hard as a critical one
    const float ShortStop = .06f, LongStop = .09f;
    const float FlashSeconds = .16f;
    const float HardHitShake = .7f; // strength of the camera shake when the hero takes a hard blow

    static readonly Vector3 _recoil = new(0, .02f, -.2f), _sidestep = new(.34f, .04f, -.14f);

    Figure _figure = null!;
    Colour _flash;
    float _flashLeft;

    /// <summary>Returns the component of an actor, and adds it if necessary; null while nobody can see the actor.</summary>
    public static Impact? Of(IRole role) =>
        GameApplication.Instance.IsWatched && role._objModel is { Gone: false, Shown: true } model ? model.Get<Impact>() ?? model.Add(new Impact(role)) : null;

    public void ShowHit(long change, uint kind, bool critical, bool missed)
    {
        var striker = GameApplication.Instance.Striker;
        bool struck = striker is not null && striker != owner;
        if (missed && struck)
            Dodge();
        else if (kind == DamageKind.Absorbed)
            Play("parry", "block");
        else if (change < 0)
            switch (kind)
            {
                case DamageKind.Physic or DamageKind.SkillOrKill when struck:
                    ShowBlow(striker!, -change / (float)owner.GetMaxHp(), kind == DamageKind.SkillOrKill, critical);
                    break;
                case (uint)eRAFireDamage:
                    ShowElement("touch-fire", 0xFF9A2A);
                    break;
                case (uint)eRAIceDamage:
                    ShowElement("touch-ice", 0x8FE6FF);
                    break;
                case (uint)eRAThunderDamage:
                    ShowElement("touch-thunder", 0xFFF27A);
                    break;
                case (uint)eRAToxicDamage:
                    ShowElement("touch-poison", 0xA6E83A);
                    break;
                default:
                    Flash(Colour.Of(0xFF6A5A), .4f); // reflected damage, and damage by statuses
                    break;
            }
    }

    protected override void OnCreated() => _figure = Node.Get<Figure>()!;

    protected override void OnFrame()
    {
        if (_flashLeft <= 0)
            return;
        _flashLeft = MathF.Max(0, _flashLeft - Scene.Clock.Delta / FlashSeconds);
        if (_flashLeft > 0)
            _figure.PutOn("hit", new() { Flash = _flash.Fade(_flashLeft * _flashLeft) });
        else
            _figure.TakeOff("hit");
    }

    void ShowBlow(IRole striker, float share, bool skill, bool critical)
    {
        bool hard = critical || share >= HardHitShare || owner.GetHp() == 0;
        float weight = owner is Monster monster ? monster.IsBoss ? .5f : 1 : .25f; // bosses hardly move, and a hero has a clip for flinching
        Flash(Colour.White, hard ? .7f : .6f);
        _figure.Animator.Throw(_recoil * weight * (hard ? 1.7f : 1), weight * (hard ? .26f : .16f));
        if (critical)
            Play("hit-crit", "crit");
        else
            Play(skill ? "" : FightEffects.Of(striker).Sparks, FightEffects.Of(owner).Struck);
        if (!hard)
            return;
        float stop = float.Lerp(ShortStop, LongStop, critical ? 1 : MathF.Min(1, share));
        _figure.Animator.Hold(stop);
        if (striker._objModel is { Gone: false } other)
            other.Get<Figure>()?.Animator.Hold(stop);
        if (owner is Player && !critical)
            GameApplication.Instance.ShakeCamera(HardHitShake);
    }

    void Dodge()
    {
        _figure.Animator.Throw(_sidestep with { X = _sidestep.X * (Scene.Dice.Whole(0, 2) * 2 - 1) }, squash: 0);
        Play("", "miss");
        GameApplication.Instance.Library.Effects.Play("sidestep", Node);
    }

    /// <summary>Adds the sparks of an element to a blow.</summary>
    void ShowElement(string effect, uint colour)
    {
        if (_flashLeft < .5f)
            Flash(Colour.Of(colour), .5f);
        Play(effect, "");
    }

    void Flash(Colour colour, float strength) => (_flash, _flashLeft) = (colour, strength);

    void Play(string effect, string sound)
    {
        var game = GameApplication.Instance;
        if (effect.Length > 0)
            game.Library.Effects.Play(effect, _figure.Socket(IRole.ChestNode));
        if (sound.Length > 0)
            game.Sound.Effects.Play(sound, Node.WorldPosition);
    }
}
