namespace Gloamhold.Engine;

/// <summary>A range from which a random number is picked.</summary>
public readonly record struct NumberRange(float From, float To)
{
    public float Pick(Dice dice) => From == To ? From : dice.Between(From, To);
}
