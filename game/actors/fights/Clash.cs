namespace Gloamhold;

/// <summary>A hero against others, from the first look until one side lies on the ground or he runs away. It needs no picture.</summary>
/// <remarks>A hero who is out already is led to his place, and whoever sent him leads him back. Any other comes for this fight alone.</remarks>
public abstract class Clash(IPlayer hero) : Component
{
    const float TurnSeconds = .35f;

    Outing? _outing;
    IRole? _marked;
    Effect? _mark;

    /// <summary>It is over.</summary>
    public event Action<FightResult>? Ended;

    public IPlayer Hero => hero;

    /// <summary>It is one of many: nobody dances after it.</summary>
    public bool IsPlain { get; init; }

    /// <summary>Those who are left of the others.</summary>
    protected abstract IReadOnlyList<IRole> Foes { get; }

    /// <summary>The hero runs away, and gets no breath back. Once nobody is left to run from he has won.</summary>
    public void Flee()
    {
        if (!Enabled || hero.GetHp() == 0)
            return;
        bool won = Foes.All(static foe => foe.GetHp() == 0);
        if (!won)
            hero.SetRuanwayFlag();
        End(won ? FightResult.Won : FightResult.Fled);
    }

    protected override void OnFrame()
    {
        if (hero.GetAttackTarget() is var target && target == _marked || !GameApplication.Instance.IsWatched)
            return;
        _mark?.Stop();
        (_marked, _mark) = (target, target is null ? null : Show("ring-foe", target));
    }

    /// <summary>Lets the hero take his place.</summary>
    protected void Enter(Node place)
    {
        _outing = Outing.Begin(hero, Node);
        if (_outing)
            hero.CreateModel(place, showSkin: true);
        else
            hero.GetTransform()!.World = place.World;
        if (GameApplication.Instance.IsWatched)
            Show("ring-hero", hero);
    }

    protected void End(FightResult result)
    {
        Enabled = false;
        _outing?.Remove();
        hero.OnLeaveFighting();
        foreach (var foe in Foes)
            foe.OnLeaveFighting();
        _mark?.Stop();
        if (result == FightResult.Won && !IsPlain && GameApplication.Instance.IsWatched)
        {
            hero.PlayAnim("DANCE");
            hero.GetTransform()?.TurnTo(new(0, 15, 0), TurnSeconds); // to those who watch
            Show("victory", hero);
        }
        Ended?.Invoke(result);
    }

    /// <summary>Plays an effect at the place where a fighter stands; it stays there when he goes.</summary>
    static Effect? Show(string effect, IRole role) =>
        role._objModel is { Gone: false, Parent: { } place } ? GameApplication.Instance.Library.Effects.Play(effect, place) : null;
}
