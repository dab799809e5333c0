namespace Gloamhold;

/// <summary>What the next point of the wings' growth takes, and how likely a try is to reach it.</summary>
public sealed class CUpdateStarInfo
{
    readonly List<CUpdateStarRate> _ListSucRate = [];

    /// <summary>Reads "100;5;0_0.5_0.1_1731;…": what is surely enough, what a try takes, and the chances by the share that is spent.</summary>
    public CUpdateStarInfo(string cell)
    {
        string[] parts = cell.Split(';');
        Need = RecordCells.UintOr0(parts[0]);
        _uStarCostCntPer = parts.Length > 1 ? RecordCells.UintOr0(parts[1]) : 0;
        foreach (string part in parts.Skip(2))
            if (part.Split('_') is [var start, var end, var rate, var tip])
                _ListSucRate.Add(new(RecordCells.FloatOr0(start), RecordCells.FloatOr0(end), RecordCells.FloatOr0(rate), RecordCells.UintOr0(tip)));
    }

    /// <summary>Once so much is spent, a try can't fail. Our hero's advantages lower it.</summary>
    public uint _uStarNeedCnt => DataManager.Instance().PriceFor(Need, eAddonEffectType.eAETReduceWingStarCostPercent);

    public uint _uStarCostCntPer { get; }

    /// <summary>The same for everybody.</summary>
    internal uint Need { get; }

    /// <summary>What holds after so much is spent, or null.</summary>
    public CUpdateStarRate? GetCurStarRateInfo(uint uCurCost)
    {
        float spent = (float)uCurCost / _uStarNeedCnt;
        return _ListSucRate.Find(rate => rate._fStartRang <= spent && spent < rate._fEndRang);
    }

    public float GetCurSucRate(uint uCurCost) => GetCurStarRateInfo(uCurCost)?._fSucRate ?? 0;

    /// <summary>The text that hints at the chance.</summary>
    public uint GetCurTips(uint uCurCost) => GetCurStarRateInfo(uCurCost)?._uTips ?? 0;
}
