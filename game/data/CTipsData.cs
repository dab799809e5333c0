namespace Gloamhold;

/// <summary>The tips for a range of layers. They are shown to heroes whose deepest layer is in it.</summary>
public sealed class CTipsData(CsvRow row)
{
    public readonly uint _uStartLevel = row.UintOr0(0);
    public readonly uint _uEndLevel = row.UintOr0(1);
    public readonly uint _uStartTipsID = row.UintOr0(2);
    public readonly uint _uEndTipsID = row.UintOr0(3);

    public static bool Load(List<CTipsData> list) => Records.Load("@tips", list, row => new(row), keepsIdZero: true);
}
