namespace Gloamhold;

/// <summary>What turns of the wheel take: free ones first, then tickets, and some of those turns that he may pay for today.</summary>
public readonly record struct SpinBill(int Free, int Tickets, int Paid);
