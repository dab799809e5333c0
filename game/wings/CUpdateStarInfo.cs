namespace Gloamhold;

/// <summary>The material for one point of the wings' growth, and the chance that a try succeeds.</summary>
public sealed class CUpdateStarInfo
{
    readonly List<CUpdateStarRate> _ListSucRate = [];

    /// <summary>Reads "100;5;0_0.5_0.1_1731;…": the material after which a try can't fail, the material for one try, and each <see cref="CUpdateStarRate"/>.</summary>
    public CUpdateStarInfo(string cell)
    {
        string[] parts = cell.Split(';');
        BaseNeed = RecordCells.UintOr0(parts[0]);
        _uStarCostCntPer = parts.Length > 1 ? RecordCells.UintOr0(parts[1]) : 0;
        foreach (string part in parts.Skip(2))
            if (part.Split('_') is [var start, var end, var rate, var tip])
                _ListSucRate.Add(new(RecordCells.FloatOr0(start), RecordCells.FloatOr0(end), RecordCells.FloatOr0(rate), RecordCells.UintOr0(tip)));
    }

    /// <summary>The material after which a try can't fail. The hero's advantages lower it.</summary>
    public uint _uStarNeedCnt => DataManager.Instance().PriceFor(BaseNeed, eAddonEffectType.eAETReduceWingStarCostPercent);

    public uint _uStarCostCntPer { get; }

    /// <summary>The material after which a try can't fail, without the hero's advantages.</summary>
    internal uint BaseNeed { get; }

    /// <summary>Returns the chance after this much material; null if the table has none for it.</summary>
    public CUpdateStarRate? GetCurStarRateInfo(uint uCurCost)
    {
        float spent = (float)uCurCost / _uStarNeedCnt;
        return _ListSucRate.Find(rate => rate._fStartRang <= spent && spent < rate._fEndRang);
    }

    public float GetCurSucRate(uint uCurCost) => GetCurStarRateInfo(uCurCost)?._fSucRate ?? 0;

    /// <summary>Returns the id of the text that hints at the chance.</summary>
    public uint GetCurTips(uint uCurCost) => GetCurStarRateInfo(uCurCost)?._uTips ?? 0;
}
