namespace Gloamhold;

/// <summary>
/// The hero is out, on a layer or in a fight, for as long as this is there: each fixed step moves him once, before all others.
/// Nothing else moves him.
/// </summary>
public sealed class Outing(IPlayer hero) : Component
{
    protected override int FrameOrder => -1;

    /// <summary>Sends a hero out for as long as a node is there. Null if he is out already.</summary>
    public static Outing? Begin(IPlayer hero, Node node) => hero.IsOut ? null : hero._outing = node.Add(new Outing(hero));

    protected override void OnFixedStep() => hero.Update(Clock.FixedStep);
}
