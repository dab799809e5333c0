namespace Gloamhold;

public sealed partial class DataManager
{
    /// <summary>The pet food for a star sign of that level. It is asked for so rarely that the table isn't kept.</summary>
    public static int GetRuledExchange(uint lv)
    {
        int food = 0;
        GameApplication.Instance.LoadCsv("@ruled_exchange").Read(row =>
        {
            if (food == 0 && row.Uint(0) == lv)
                food = row.Int(1);
        });
        return food;
    }
}
