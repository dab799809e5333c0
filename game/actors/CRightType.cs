using System.Globalization;

namespace Gloamhold;

/// <summary>The row that says how the hero's list of advantages shows one type.</summary>
public sealed class CRightType(CsvRow row)
{
    public readonly int _txtID = row.Int(1);
    public readonly int _type = row.Int(2); // 0 a number, 1 a share shown in percent, 2 a text without a number
    public readonly bool _showui = row.Int(3) != 0;

    public static bool LoadRigthType(Dictionary<uint, CRightType> map) => Records.Load("@righttype", map, row => new(row));

    /// <summary>Returns the text for the sum of all advantages of this type. The text itself says whether they raise or lower something, so the sign is dropped.</summary>
    public string GetSumText(float sum) => _type switch
    {
        0 => FormatAmount(sum),
        1 => FormatAmount(sum * 100),
        2 => Records.Text((uint)_txtID),
        _ => "",
    };

    string FormatAmount(float amount) => GameApplication.Instance.Texts.Format(_txtID.ToString(CultureInfo.InvariantCulture),
        string.Create(CultureInfo.InvariantCulture, $"<color=#81D072>{MathF.Abs(amount):0.##}</color>"));
}
