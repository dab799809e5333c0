namespace Gloamhold;

/// <summary>A fight of a hero against one or more foes, until one side is dead or the hero flees. It also runs without a picture.</summary>
/// <remarks>A hero who is on a layer is moved to his place in the fight, and the caller moves him back. Any other hero gets a model for this fight only.</remarks>
public abstract class FightBase(IPlayer hero) : Component
{
    const float TurnSeconds = .35f;

    HeroUpdater? _updater;
    IRole? _markedTarget;
    Effect? _targetRing;

    public event Action<FightResult>? Ended;

    public IPlayer Hero => hero;

    /// <summary>True for one of many ordinary fights: the hero doesn't dance after it.</summary>
    public bool IsPlain { get; init; }

    /// <summary>The foes that are left.</summary>
    protected abstract IReadOnlyList<IRole> Foes { get; }

    /// <summary>Lets the hero flee, so that he doesn't recover health and mana. If all foes are already dead, he has won.</summary>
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
        if (hero.GetAttackTarget() is var target && target == _markedTarget || !GameApplication.Instance.IsWatched)
            return;
        _targetRing?.Stop();
        (_markedTarget, _targetRing) = (target, target is null ? null : PlayAtPlace("ring-foe", target));
    }

    protected void PlaceHero(Node place)
    {
        _updater = HeroUpdater.Begin(hero, Node);
        if (_updater)
            hero.CreateModel(place, showSkin: true);
        else
            hero.GetTransform()!.World = place.World;
        if (GameApplication.Instance.IsWatched)
            PlayAtPlace("ring-hero", hero);
    }

    protected void End(FightResult result)
    {
        Enabled = false;
        _updater?.Remove();
        hero.OnLeaveFighting();
        foreach (var foe in Foes)
            foe.OnLeaveFighting();
        _targetRing?.Stop();
        if (result == FightResult.Won && !IsPlain && GameApplication.Instance.IsWatched)
        {
            hero.PlayAnim("DANCE");
            hero.GetTransform()?.TurnTo(new(0, 15, 0), TurnSeconds); // towards the camera
            PlayAtPlace("victory", hero);
        }
        Ended?.Invoke(result);
    }

    /// <summary>Plays an effect at a fighter's place. It stays there when the fighter is removed.</summary>
    static Effect? PlayAtPlace(string effect, IRole role) =>
        role._objModel is { Gone: false, Parent: { } place } ? GameApplication.Instance.Library.Effects.Play(effect, place) : null;
}
