namespace Gloamhold;

/// <summary>An advantage that an actor has, and the event that ends it.</summary>
public sealed class Right(uint id, RightData data, _eRightEvent removeCondition)
{
    public uint _id => id;

    public RightData _data => data;

    public _eRightEvent _removeCondition => removeCondition;

    public float GetEffect(eAddonEffectType type) => data._type == type ? data._value : 0;
}
