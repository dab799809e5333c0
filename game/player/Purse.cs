namespace Gloamhold;

/// <summary>The amount of a currency that a hero has, and the totals gained, bought and spent. No value falls below 0 or overflows.</summary>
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

    /// <summary>The part of <see cref="Gained"/> that was bought.</summary>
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

    /// <summary>Adds an amount. A negative one is taken out, but no more than there is.</summary>
    public void Add(long amount, bool bought = false)
    {
        long before = Held;
        Held = AddCapped(before, amount);
        if (amount <= 0)
            Spent = AddCapped(Spent, before - Held);
        else
        {
            Gained = AddCapped(Gained, Held - before);
            Bought = AddCapped(Bought, bought ? Held - before : 0);
        }
    }

    /// <summary>Fills in the total gained if an older save lacks it: at least what is held and was spent.</summary>
    public void FillMissingTotal()
    {
        if (Gained == 0)
            Gained = AddCapped(Held, Spent);
    }

    static long AddCapped(long held, long more) => more > long.MaxValue - held ? long.MaxValue : held + more;
}
