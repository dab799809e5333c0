namespace Gloamhold;

/// <summary>Something that luck may bring, and how often it does, as it is told to the player.</summary>
/// <param name="Id">Of a thing or a currency; with a colour, of an artifact.</param>
public readonly record struct Prospect(uint Id, int Count, string Chance, uint Colour = 0);
