namespace Gloamhold;

/// <summary>All that lies on one actor for a time, the oldest first.</summary>
/// <remarks>What a status does can add and remove others, so every walk through the list looks anew how long it is.</remarks>
public sealed partial class RoleStatus(IRole owner)
{
    const int All = -1;
    const int MostAtOnce = 32; // so many statuses can bring each other within one step

    readonly List<Status> _arrStatusList = [];
    readonly List<(uint Id, IRole? SkillOwner)> _delayStatus = [];
    readonly Dictionary<uint, Effect> _dicEffect = [];
    readonly HashSet<uint> _arrRemoveID = [];
    bool _changed; // the weapon's glow is looked at anew

    /// <summary>Adds a status at once.</summary>
    /// <param name="sec">How long; 0 for as long as its row says.</param>
    /// <param name="temple">What gives it gives it again, so it isn't saved.</param>
    /// <param name="skillOwner">Who cast it.</param>
    /// <returns>Null if there is no such status, or a stronger one of its kind lies there already.</returns>
    public Status? AddStatus(uint id, float sec, bool temple, IRole? skillOwner)
    {
        if (DataManager.Instance().GetStatusData(id) is not { } data || data._bReplaceable && !MakeWay(data))
            return null;
        bool lives = owner.GetHp() > 0;
        int copies = GetStatusAmount(id);
        if ((data._nOverlay >= 0 || data._uType == eStatusType.eStatusTypeAddStatus) && copies > Math.Max(0, data._nOverlay))
            RemoveStatus(id, copies - Math.Max(0, data._nOverlay));
        var status = new Status(owner, skillOwner) { _templeStatus = temple };
        status.Create(id, BaseOf(data, skillOwner ?? owner), sec);
        foreach (var (group, count) in status._data._szClearGroup)
            RemoveStatusByGroup(group, count);
        _arrStatusList.Add(status);
        Change();
        if (lives && owner.GetHp() <= 0)
            RemoveStatusByCondition(eStatusRemoveCondition.eSRCDead); // it has just killed its owner
        return status;
    }

    /// <summary>Adds a status at the end of the step: what happens in the middle of one must not add to the list.</summary>
    public void AddStatusDelay(uint id, IRole? skillOwner) => _delayStatus.Add((id, skillOwner));

    /// <summary>One fixed step.</summary>
    public void Update(float dt)
    {
        for (int i = 0; i < _arrStatusList.Count;)
        {
            var status = _arrStatusList[i];
            status.Update(dt);
            if (!status._bDestoryFlag)
                i++;
            else if (i < _arrStatusList.Count && _arrStatusList[i] == status)
                RemoveStatusByIndex(i);
        }
        for (int i = 0; i < MostAtOnce && _delayStatus.Count > 0; i++)
        {
            var (id, skillOwner) = _delayStatus[0];
            _delayStatus.RemoveAt(0);
            AddStatus(id, 0, false, skillOwner);
        }
        if (_changed)
            ShowWeaponEffect();
        _changed = false;
    }

    /// <summary>Removes so many copies, the newest first; -1 for all.</summary>
    public void RemoveStatus(uint id, int count)
    {
        if (count is 0 or < All)
            return;
        bool removed = false;
        for (int i = _arrStatusList.Count - 1; i >= 0 && count != 0; i--)
            if (i < _arrStatusList.Count && _arrStatusList[i]._id == id)
            {
                Take(i);
                removed = true;
                count--;
            }
        if (count < 0)
            _delayStatus.RemoveAll(waiting => waiting.Id == id);
        if (removed && DataManager.Instance().GetStatusData(id) is { _uType: eStatusType.eStatusTypeAddStatus } giver)
            RemoveStatus(giver._uEffectData, All);
    }

    public bool RemoveStatusByIndex(int index)
    {
        if ((uint)index >= (uint)_arrStatusList.Count)
            return false;
        var data = _arrStatusList[index]._data;
        Take(index);
        if (data._uType == eStatusType.eStatusTypeAddStatus)
            RemoveStatus(data._uEffectData, All);
        return true;
    }

    /// <summary>Removes so many statuses of a group, the oldest first.</summary>
    public void RemoveStatusByGroup(uint group, int count)
    {
        for (int i = 0; group != 0 && count > 0 && i < _arrStatusList.Count;)
            if (_arrStatusList[i]._data._uGroup.Contains(group))
            {
                Take(i);
                count--;
            }
            else
                i++;
    }

    /// <summary>Removes what an event ends, such as the end of a fight.</summary>
    public void RemoveStatusByCondition(eStatusRemoveCondition con)
    {
        for (int i = _arrStatusList.Count - 1; i >= 0; i--)
            if (i < _arrStatusList.Count && (_arrStatusList[i]._data._uRemoveConditionFlag & con) != 0)
                Take(i);
    }

    /// <summary>Removes what the server has withdrawn, each once.</summary>
    public void RemoveUseless(uint[] withdrawn)
    {
        foreach (uint id in withdrawn)
            if (_arrRemoveID.Add(id))
                RemoveStatus(id, All);
    }

    public int GetStatusAmount() => _arrStatusList.Count;

    public int GetStatusAmount(uint id)
    {
        int amount = 0;
        foreach (var status in _arrStatusList)
            amount += status._id == id ? 1 : 0;
        return amount;
    }

    public Status? GetStatusByIdx(int idx) => (uint)idx < (uint)_arrStatusList.Count ? _arrStatusList[idx] : null;

    public Status? GetStatusByStatusID(uint id)
    {
        foreach (var status in _arrStatusList)
            if (status._id == id)
                return status;
        return null;
    }

    public bool HasStatus(uint idStatus) => GetStatusByStatusID(idStatus) is not null;

    /// <summary>The tint of the newest status that has one.</summary>
    public Colour GetStatusBodyColor()
    {
        for (int i = _arrStatusList.Count - 1; i >= 0; i--)
            if (_arrStatusList[i]._data._bodyColor is var colour && colour != Colour.White)
                return colour;
        return Colour.White;
    }

    /// <summary>How fast the actor walks: 1 is as usual.</summary>
    public float GetMoveSpeedAdd() => Math.Max(0, 1 + Sum(static data => data._speedAdd));

    /// <summary>Lets the newest status with a glow show it on the weapon.</summary>
    public void ShowWeaponEffect()
    {
        if (owner is IPlayer { _showSkin: true })
            return;
        for (int i = _arrStatusList.Count - 1; i >= 0; i--)
            if (_arrStatusList[i].ShowWeaponEffect())
                return;
    }

    /// <summary>Keeps the one effect that a status shows on the actor.</summary>
    internal void ShowEffect(uint id, Effect? effect)
    {
        if (_dicEffect.Remove(id, out var old) && old)
            old.Stop();
        if (effect is not null)
            _dicEffect[id] = effect;
    }

    /// <summary>Of each kind only the strongest holds. Weaker ones go even if a stronger one keeps the new one out.</summary>
    bool MakeWay(StatusData data)
    {
        bool free = true;
        for (int i = _arrStatusList.Count - 1; i >= 0; i--)
            if (i < _arrStatusList.Count && _arrStatusList[i]._data is var other && other._uGroundID == data._uGroundID)
                if (other._uGroundLevel > data._uGroundLevel)
                    free = false;
                else
                    Take(i);
        return free;
    }

    void Take(int index)
    {
        var status = _arrStatusList[index];
        _arrStatusList.RemoveAt(index);
        status.OnRemoved();
        Change();
    }

    void Change()
    {
        _changed = true;
        owner.SetAttrNeedCalculate();
        owner.SetBodyColor(GetStatusBodyColor());
        owner.SetMoveSpeedAdd(GetMoveSpeedAdd());
    }

    /// <summary>What damage over time follows, as the caster has it now.</summary>
    internal static uint BaseOf(StatusData data, IRole caster) => data._uType switch
    {
        eStatusType.eStatusTypeContineDecHpByAttack => (uint)caster.GetAttr().GetVal(eRoleAttr.eRAAttackMaxVal),
        eStatusType.eStatusTypeContinueDecHpByToxic => (uint)caster.GetAttr().GetVal(eRoleAttr.eRAToxicDamage),
        _ => 0,
    };
}
