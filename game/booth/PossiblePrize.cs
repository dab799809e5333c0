namespace Gloamhold;

/// <summary>A possible prize, with its chance as a text for the player.</summary>
/// <param name="Id">The id of an item or a currency; if a colour is given, of an artifact.</param>
public readonly record struct PossiblePrize(uint Id, int Count, string Chance, uint Colour = 0);
