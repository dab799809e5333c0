namespace Gloamhold;

public sealed partial class DataManager
{
    /// <summary>What an old constellation of that level is worth. It is asked for so rarely that the table isn't kept.</summary>
    public static uint GetRuledExchange(uint lv)
    {
        uint worth = 0;
        GameApplication.Instance.LoadCsv("ruled_exchange").Read(row =>
        {
            if (worth == 0 && row.Uint(0) == lv)
                worth = row.Uint(1);
        });
        return worth;
    }
}
