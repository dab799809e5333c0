namespace Gloamhold;

/// <summary>Something that an event gives, and what it takes for it.</summary>
/// <param name="Index">Its place among all that the event gives.</param>
/// <param name="Times">How often one can have it while the event goes on.</param>
public sealed record EventDeal(CEventData Event, int Index, CItemInfo Takes, IReadOnlyList<CItemInfo> Gives, int Times);
