namespace Gloamhold.Engine;

/// <summary>Any number between two.</summary>
public readonly record struct Spread(float From, float To)
{
    public float Pick(Dice dice) => From == To ? From : dice.Between(From, To);
}
