namespace Gloamhold;

/// <summary>What an older way of enchanting is worth.</summary>
public static class DemonReturn
{
    /// <summary>By what an attribute is divided; 0 if nothing comes back. It is asked for so rarely that the table isn't kept.</summary>
    public static float GetData(uint type)
    {
        float? divisor = null;
        GameApplication.Instance.LoadCsv("@demon_return").Read(row =>
        {
            if (divisor is null && row.Uint(0) == type)
                divisor = row.Float(1);
        });
        return divisor ?? 0;
    }
}
