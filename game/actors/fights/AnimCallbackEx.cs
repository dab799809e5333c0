namespace Gloamhold;

/// <summary>Passes the events of a model's clips on to its actor.</summary>
public sealed class AnimCallbackEx(IRole role) : Component
{
    protected override void OnCreated()
    {
        Action attack = role.OnAttack, cast = role.OnSkillAttack;
        Answer("OnAttack", () => Strike(attack));
        Answer("OnComboAttack", () => Strike(attack));
        Answer("OnSkillAttack", () => Strike(cast));
        Answer("OnRoar", () => Strike(cast)); // some skills use the clip of a roar
        Answer("OnDanceEnd", role.OnDanceEnd);
        if (role is IPlayer)
            Answer("ActiveTrail", Swing);
    }

    void Strike(Action blow)
    {
        var game = GameApplication.Instance;
        game.Striker = role;
        blow();
        game.Striker = null;
    }

    void Swing() => GameApplication.Instance.Sound.Effects.Play(Node.Get<Figure>()!.Animator.State is "ATTACK1" or "ATTACK3" ? "attack-sword1" : "attack-sword2", Node.WorldPosition);
}
