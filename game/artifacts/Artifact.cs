using System.Text.Json.Nodes;
using static Gloamhold.eRoleAttr;

namespace Gloamhold;

/// <summary>An artifact, a piece of the king's household. All artifacts of a kind share their stars and level.</summary>
public sealed partial class Artifact : ISavedRecord<Artifact>
{
    public const int RightCount = 7, AttributeCount = 5;

    /// <summary>The five attributes of an artifact, and how much one point of value adds to each per level.</summary>
    static readonly (eRoleAttr Kind, int Growth)[] _attributeGrowths = [(eRAAttackVal, 1), (eRAPiercingForce, 2), (eRADefenseVal, 2), (eRAHpVal, 10), (eRAMpVal, 10)];

    readonly uint[] _right = new uint[RightCount];
    readonly RandomData._INT[] _attr = new RandomData._INT[AttributeCount];

    /// <summary>The number that identifies this artifact among all of the hero's.</summary>
    public uint _insID { get; private set; }

    public uint _id { get; private set; }

    /// <summary>The colour, which stands for the quality: 1 to 6.</summary>
    public uint _order { get; private set; }

    public uint _flag { get; private set; }

    public ArtifactData? _data { get; private set; }

    /// <summary>True if the player is asked before an artifact of this colour is broken down.</summary>
    public bool IsRare => _order >= DataManager.Instance().GetGameConfig()._ArtifactBreakOrder.data;

    public IReadOnlyList<uint> _rights => _right;

    public bool _isLocked
    {
        get => (_flag & 1) != 0;
        set => _flag = value ? _flag | 1 : _flag & ~1u;
    }

    public bool _isNew
    {
        get => (_flag & 2) != 0;
        set => _flag = value ? _flag | 2 : _flag & ~2u;
    }

    /// <summary>Creates an artifact with random values and advantages. Null if there is no such kind.</summary>
    public static Artifact? Create(uint id, uint order, uint insID)
    {
        if (order is < 1 or > ArtifactData.OrderCount || DataManager.Instance().GetArtifactData(id) is not { } data)
            return null;
        var dice = GameApplication.Instance.GetRandom();
        var artifact = new Artifact { _insID = insID, _id = id, _order = order, _data = data, _isNew = true };
        for (uint kind = 1; kind <= AttributeCount; kind++)
            if (data.DrawGrade(order, kind, dice) is > 0 and var grade)
                artifact._attr[kind - 1].data = dice.Whole((int)data._attrsForOrders[grade - 1].Least, (int)data._attrsForOrders[grade - 1].Most + 1);
        for (int slot = 0; slot < RightCount; slot++)
            artifact._right[slot] = data.DrawRight(order, slot, dice);
        return artifact;
    }

    public RightData? GetRightData(int idx) => (uint)idx < RightCount ? DataManager.Instance().GetRightData(_right[idx]) : null;

    /// <summary>The quality of one of the five values, as a colour from 1 to 6: the first whose range reaches the value.</summary>
    public int GradeOf(int attribute) => _data is { } data
        && Array.FindIndex(data._attrsForOrders, range => range.Most >= _attr[attribute].data) is >= 0 and var grade ? Math.Min(grade + 1, ArtifactData.OrderCount) : ArtifactData.OrderCount;

    /// <summary>One of the artifact's five values, before stars and levels.</summary>
    public int GetValue(int attribute) => _attr[attribute].data;

    public static eRoleAttr KindOf(int attribute) => _attributeGrowths[attribute].Kind;

    public int GetScore() => 10 * _attr.Sum(static value => value.data);

    /// <summary>The attributes that the artifact gives its owner, with his stars and level for its kind.</summary>
    public RoleAttr GetAttr(IPlayer owner) => GetAttr(owner._dicArtifactStar.GetValueOrDefault(_id), owner._dicArtifactLevel.GetValueOrDefault(_id, 1));

    public RoleAttr GetAttr(int star, int level)
    {
        var attr = new RoleAttr();
        for (int i = 0; i < AttributeCount; i++)
            attr._arrAttrVal[(int)_attributeGrowths[i].Kind] = (1 + .05f * star) * ((long)level * _attr[i].data * _attributeGrowths[i].Growth);
        return attr;
    }

    public JsonArray PackJsonData() =>
        [.. new[] { _insID, _id, _order, _flag }.Concat(_right).Select(static number => number.ToJsonText()), .. _attr.Select(static value => value.data.ToJsonText())];

    public static Artifact? Unpack(JsonNode? data)
    {
        if (data is not JsonArray)
            return null;
        var artifact = new Artifact();
        artifact.UnpackFromJsonData(data);
        return artifact._id > 0 ? artifact : null;
    }

    public void UnpackFromJsonData(JsonNode data)
    {
        var list = data as JsonArray ?? [];
        (_insID, _id, _order, _flag) = (At(0).As(0u), At(1).As(0u), At(2).As(0u), At(3).As(0u));
        for (int i = 0; i < RightCount; i++)
            _right[i] = At(4 + i).As(0u);
        _data = DataManager.Instance().GetArtifactData(_id);
        var (least, most) = _data is { _attrsForOrders: { Length: > 0 } ranges } ? (ranges.Min(static range => range.Least), ranges.Max(static range => range.Most)) : (0u, 0u);
        for (int i = 0; i < AttributeCount; i++)
        {
            int value = At(4 + RightCount + i).As(0);
            _attr[i].data = value > 0 && _data is not null ? Math.Clamp(value, (int)least, (int)most) : value; // values of an unknown kind stay as saved
        }

        JsonNode? At(int place) => list.ElementAtOrDefault(place);
    }
}
