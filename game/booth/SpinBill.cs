namespace Gloamhold;

/// <summary>The price of turning the wheel: the free turns used, the tickets, and the number of turns that the tickets pay for. Only paid turns have a daily limit.</summary>
public readonly record struct SpinBill(int FreeTurns, int Tickets, int PaidTurns);
