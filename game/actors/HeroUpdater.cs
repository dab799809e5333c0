namespace Gloamhold;

/// <summary>Updates the hero in each fixed step while he is on a layer or in a fight, before all other components. Nothing else may update him.</summary>
public sealed class HeroUpdater(IPlayer hero) : Component
{
    protected override int FrameOrder => -1;

    /// <summary>Updates a hero for as long as the node exists. Returns null if he is already being updated.</summary>
    public static HeroUpdater? Begin(IPlayer hero, Node node) => hero.IsOut ? null : hero._updater = node.Add(new HeroUpdater(hero));

    protected override void OnFixedStep() => hero.Update(Clock.FixedStep);
}
