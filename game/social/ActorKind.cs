namespace Gloamhold;

/// <summary>The kinds of companions and clothes that a hero can own for good. Showcases from the server use these numbers.</summary>
public enum ActorKind
{
    Pet = 1,
    Ride,
    Skin,
}
