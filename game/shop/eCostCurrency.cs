namespace Gloamhold;

/// <summary>The currency of a price: gold, gems or obsidian.</summary>
public enum eCostCurrency
{
    eCCNone,
    eCCMoney,
    eCCDomaind,
    eCCObsidian,
}
