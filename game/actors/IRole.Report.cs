using static Gloamhold.eRoleAttr;

namespace Gloamhold;

// Data about the hero's fights, by which the server checks whether they are plausible.
public abstract partial class IRole
{
    /// <summary>Records a loss of health: the hero's as his target's damage, and that of anybody else as the hero's damage.</summary>
    internal void ReportDamage(long change) => (this is Player ? DataManager.Instance()._tarDamageList : DataManager.Instance()._myDamageList).Add(change);

    static void ReportTarget(IRole? before, IRole? target)
    {
        var data = DataManager.Instance();
        if (target is not null)
        {
            (data._targetMonsterID, data._targetPlayerID) = ((target as Monster)?._data._id ?? 0, (target as IPlayer)?._idPlayer ?? 0);
            (data._tarDefense, data._tarPiercing) = (target._roleAttr.GetVal(eRADefenseVal), target._roleAttr.GetVal(eRAPiercingForce));
            data._targetHpBegin = target.GetHp();
        }
        else if (before is not null)
            data._targetHpEnd = before.GetHp();
    }
}
