namespace Gloamhold;

/// <summary>The price of turning the wheel: free turns, tickets, and the number of turns that the tickets pay. Only these have a daily limit.</summary>
public readonly record struct SpinBill(int FreeTurns, int Tickets, int PaidTurns);
