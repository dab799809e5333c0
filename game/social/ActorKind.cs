namespace Gloamhold;

/// <summary>Who or what can come to a hero for good. Showcases of the world name it so.</summary>
public enum ActorKind
{
    Pet = 1,
    Ride,
    Skin,
}
