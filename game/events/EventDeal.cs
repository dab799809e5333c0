namespace Gloamhold;

/// <summary>An offer of an event: what the hero gets, and what he gives for it.</summary>
/// <param name="Index">The index among the event's offers.</param>
/// <param name="Times">How often the hero can take the offer during the event.</param>
public sealed record EventDeal(CEventData Event, int Index, CItemInfo Price, IReadOnlyList<CItemInfo> Goods, int Times);
