/*
 * Reads the balance table once, on construction, and then evaluates its entries by name as
 * numbers, with one argument for a formula.
 */
using Gloamhold.Pack;

namespace Gloamhold.Bench;

/// <summary>The values and formulas of assets/tables/balance.txt, by their names.</summary>
public sealed class BalanceModel
{
    readonly Balance _balance;

    /// <exception cref="InvalidDataException">A line can't be read.</exception>
    public BalanceModel(string assets)
    {
        var packing = new Packing(assets, "");
        _balance = TablePacker.ReadBalance(packing, TablePacker.ReadSchema(packing));
        // Faults gathered while reading are reported together, one per line.
        if (packing.Faults.Count > 0)
            throw new InvalidDataException(string.Join('\n', packing.Faults));
    }

    public double this[string name] => Value.ToNumber(_balance.Find(name));

    public double this[string formula, double value] => Value.ToNumber(_balance.Call(formula, [value]));

    /// <summary>
    /// The cast drops the fraction: 7.9 gives 7.
    /// </summary>
    public int Whole(string formula, double value) => (int)this[formula, value];
}
