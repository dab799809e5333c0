namespace Gloamhold;

/// <summary>A lasting advantage, such as 10 % more gold.</summary>
public sealed class RightData
{
    RandomData._FLOAT _hidden;

    public eAddonEffectType _type { get; init; }

    /// <summary>A share, an amount or an id, depending on the type.</summary>
    public float _value
    {
        get => _hidden.data;
        set => _hidden.data = value;
    }

    public uint _titleID { get; init; }

    public uint _descID { get; init; }

    public string _icon { get; init; } = "";

    public string strshowvalue { get; init; } = "";

    public static bool Load(Dictionary<uint, RightData> map) => Records.Load("@right", map, row => new RightData
    {
        _type = (eAddonEffectType)row.Int(1),
        _value = row.Float(2),
        _titleID = row.Uint(3),
        _descID = row.Uint(4),
        _icon = row.Text(5),
        strshowvalue = row.Text(6),
    });
}
