namespace Gloamhold;

/// <summary>Passes the events of a model's clips on to its actor.</summary>
public sealed class AnimCallbackEx(IRole role) : Component
{
    protected override void OnCreated()
    {
        Action attack = role.OnAttack, cast = role.OnSkillAttack;
        Answer("OnAttack", () => RunBlow(attack));
        Answer("OnComboAttack", () => RunBlow(attack));
        Answer("OnSkillAttack", () => RunBlow(cast));
        Answer("OnRoar", () => RunBlow(cast)); // some skills use the clip of a roar
        Answer("OnDanceEnd", role.OnDanceEnd);
        if (role is IPlayer)
            Answer("ActiveTrail", PlaySwingSound);
    }

    void RunBlow(Action blow)
    {
        var game = GameApplication.Instance;
        game.Striker = role;
        blow();
        game.Striker = null;
    }

    void PlaySwingSound() => GameApplication.Instance.Sound.Effects.Play(Node.Get<Figure>()!.Animator.State is "ATTACK1" or "ATTACK3" ? "attack-sword1" : "attack-sword2", Node.WorldPosition);
}
