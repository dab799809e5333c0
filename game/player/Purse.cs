namespace Gloamhold;

/// <summary>A currency in a hero's pocket, and what he has gained, bought and spent of it in his life. It is never overdrawn, and no sum passes its limit.</summary>
public sealed class Purse
{
    RandomData._INT64 _held, _gained, _bought, _spent;

    public long Held
    {
        get => _held.data;
        set => _held.data = Math.Max(0, value);
    }

    public long Gained
    {
        get => _gained.data;
        set => _gained.data = Math.Max(0, value);
    }

    /// <summary>The part of the gains that he has paid for.</summary>
    public long Bought
    {
        get => _bought.data;
        set => _bought.data = Math.Max(0, value);
    }

    public long Spent
    {
        get => _spent.data;
        set => _spent.data = Math.Max(0, value);
    }

    /// <summary>Puts so much in, or takes it out as far as it is there.</summary>
    /// <param name="bought">He has paid for it.</param>
    public void Add(long amount, bool bought = false)
    {
        long before = Held;
        Held = Sum(before, amount);
        if (amount <= 0)
            Spent = Sum(Spent, before - Held);
        else
        {
            Gained = Sum(Gained, Held - before);
            Bought = Sum(Bought, bought ? Held - before : 0);
        }
    }

    /// <summary>Fills a sum that an older save didn't keep: what he has or has spent he once gained.</summary>
    public void Complete()
    {
        if (Gained == 0)
            Gained = Sum(Held, Spent);
    }

    static long Sum(long held, long more) => more > long.MaxValue - held ? long.MaxValue : held + more;
}
