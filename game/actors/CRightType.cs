using System.Globalization;

namespace Gloamhold;

/// <summary>How the list of the hero's rights shows those of one type.</summary>
public sealed class CRightType(CsvRow row)
{
    public readonly int _txtID = row.Int(1);
    public readonly int _type = row.Int(2); // 0 a number, 1 a share, 2 nothing to count
    public readonly bool _showui = row.Int(3) != 0;

    public static bool LoadRigthType(Dictionary<uint, CRightType> map) => Records.Load("@righttype", map, row => new(row));

    /// <summary>What all rights of this type give together. The text itself knows whether that is more or less.</summary>
    public string Say(float sum) => _type switch
    {
        0 => Counted(sum),
        1 => Counted(sum * 100),
        2 => Records.Text((uint)_txtID),
        _ => "",
    };

    string Counted(float amount) => GameApplication.Instance.Texts.Format(_txtID.ToString(CultureInfo.InvariantCulture),
        string.Create(CultureInfo.InvariantCulture, $"<color=#81D072>{MathF.Abs(amount):0.##}</color>"));
}
