namespace Gloamhold;

/// <summary>What a price is paid in: gold, gems or obsidian.</summary>
public enum eCostCurrency
{
    eCCNone,
    eCCMoney,
    eCCDomaind,
    eCCObsidian,
}
