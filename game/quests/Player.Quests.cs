namespace Gloamhold;

// What he does, told to all who count it.
public sealed partial class Player
{
    /// <summary>He did something, or something of his has reached a value.</summary>
    /// <param name="amount">How often or how much; for what is reached, the value.</param>
    /// <param name="what">What it was done with or to, where that counts.</param>
    public void Did(Deed deed, long amount = 1, uint what = 0) => Done?.Invoke(deed, amount, what);

    /// <summary>For those who count.</summary>
    public event Action<Deed, long, uint>? Done;
}
