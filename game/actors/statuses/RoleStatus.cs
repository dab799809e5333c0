namespace Gloamhold;

/// <summary>All statuses of one actor, the oldest first.</summary>
/// <remarks>The effect of a status can add and remove others, so each loop over the list must check its length again.</remarks>
public sealed partial class RoleStatus(IRole owner)
{
    const int AllCopies = -1;
    const int MaxDelayedPerStep = 32; // delayed statuses in one step; without a limit, two that add each other would never end

    readonly List<Status> _arrStatusList = [];
    readonly List<(uint Id, IRole? SkillOwner)> _delayStatus = [];
    readonly Dictionary<uint, Effect> _dicEffect = [];
    readonly HashSet<uint> _arrRemoveID = [];
    bool _isGlowOutdated; // true if the glow of the weapon must be updated

    /// <summary>Adds a status at once.</summary>
    /// <param name="durationOverride">Duration in seconds; 0 for that in the row.</param>
    /// <param name="unsaved">True if the status isn't saved, because its source adds it again.</param>
    /// <param name="skillOwner">The caster; null if nobody cast it.</param>
    /// <returns>Null if the id is unknown, or the actor has a stronger status of the same kind.</returns>
    public Status? AddStatus(uint id, float durationOverride, bool unsaved, IRole? skillOwner)
    {
        if (DataManager.Instance().GetStatusData(id) is not { } data || data._bReplaceable && !RemoveWeaker(data))
            return null;
        bool wasAlive = owner.GetHp() > 0;
        int copies = GetStatusAmount(id);
        if ((data._nOverlay >= 0 || data._uType == eStatusType.eStatusTypeAddStatus) && copies > Math.Max(0, data._nOverlay))
            RemoveStatus(id, copies - Math.Max(0, data._nOverlay));
        var status = new Status(owner, skillOwner) { _templeStatus = unsaved };
        status.Create(id, GetDamageBase(data, skillOwner ?? owner), durationOverride);
        foreach (var (group, count) in status._data._szClearGroup)
            RemoveStatusByGroup(group, count);
        _arrStatusList.Add(status);
        OnListChanged();
        if (wasAlive && owner.GetHp() <= 0)
            RemoveStatusByCondition(eStatusRemoveCondition.eSRCDead); // the new status has just killed its owner
        return status;
    }

    /// <summary>Adds a status at the end of the step, because the list must not grow in the middle of it.</summary>
    public void AddStatusDelay(uint id, IRole? skillOwner) => _delayStatus.Add((id, skillOwner));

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
        for (int i = 0; i < MaxDelayedPerStep && _delayStatus.Count > 0; i++)
        {
            var (id, skillOwner) = _delayStatus[0];
            _delayStatus.RemoveAt(0);
            AddStatus(id, durationOverride: 0, unsaved: false, skillOwner);
        }
        if (_isGlowOutdated)
            ShowWeaponEffect();
        _isGlowOutdated = false;
    }

    /// <summary>Removes up to <paramref name="count"/> copies of a status, the newest first; -1 removes all.</summary>
    public void RemoveStatus(uint id, int count)
    {
        if (count is 0 or < AllCopies)
            return;
        bool removed = false;
        for (int i = _arrStatusList.Count - 1; i >= 0 && count != 0; i--)
            if (i < _arrStatusList.Count && _arrStatusList[i]._id == id)
            {
                RemoveAt(i);
                removed = true;
                count--;
            }
        if (count < 0)
            _delayStatus.RemoveAll(waiting => waiting.Id == id);
        if (removed && DataManager.Instance().GetStatusData(id) is { _uType: eStatusType.eStatusTypeAddStatus } giver)
            RemoveStatus(giver._uEffectData, AllCopies);
    }

    public bool RemoveStatusByIndex(int index)
    {
        if ((uint)index >= (uint)_arrStatusList.Count)
            return false;
        var data = _arrStatusList[index]._data;
        RemoveAt(index);
        if (data._uType == eStatusType.eStatusTypeAddStatus)
            RemoveStatus(data._uEffectData, AllCopies);
        return true;
    }

    /// <summary>Removes up to <paramref name="count"/> statuses of a group, the oldest first.</summary>
    public void RemoveStatusByGroup(uint group, int count)
    {
        for (int i = 0; group != 0 && count > 0 && i < _arrStatusList.Count;)
            if (_arrStatusList[i]._data._uGroup.Contains(group))
            {
                RemoveAt(i);
                count--;
            }
            else
                i++;
    }

    /// <summary>Removes the statuses that an event ends, such as the end of a fight.</summary>
    public void RemoveStatusByCondition(eStatusRemoveCondition con)
    {
        for (int i = _arrStatusList.Count - 1; i >= 0; i--)
            if (i < _arrStatusList.Count && (_arrStatusList[i]._data._uRemoveConditionFlag & con) != 0)
                RemoveAt(i);
    }

    /// <summary>Removes the statuses that the server has withdrawn, each id only once.</summary>
    public void RemoveUseless(uint[] withdrawn)
    {
        foreach (uint id in withdrawn)
            if (_arrRemoveID.Add(id))
                RemoveStatus(id, AllCopies);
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

    /// <summary>The body colour of the newest status that has one; white if there is none.</summary>
    public Colour GetStatusBodyColor()
    {
        for (int i = _arrStatusList.Count - 1; i >= 0; i--)
            if (_arrStatusList[i]._data._bodyColor is var colour && colour != Colour.White)
                return colour;
        return Colour.White;
    }

    /// <summary>The factor for the actor's walking speed; 1 is normal.</summary>
    public float GetMoveSpeedAdd() => Math.Max(0, 1 + Sum(static data => data._speedAdd));

    /// <summary>Shows the weapon glow of the newest status that has one.</summary>
    public void ShowWeaponEffect()
    {
        if (owner is IPlayer { _showSkin: true })
            return;
        for (int i = _arrStatusList.Count - 1; i >= 0; i--)
            if (_arrStatusList[i].ShowWeaponEffect())
                return;
    }

    /// <summary>Replaces the effect that a status shows on the actor; null only removes it.</summary>
    internal void ShowEffect(uint id, Effect? effect)
    {
        if (_dicEffect.Remove(id, out var old) && old)
            old.Stop();
        if (effect is not null)
            _dicEffect[id] = effect;
    }

    /// <summary>Removes the statuses of the same kind that are not stronger. Returns false if a stronger one is left, so that the new one must not be added.</summary>
    bool RemoveWeaker(StatusData data)
    {
        bool free = true;
        for (int i = _arrStatusList.Count - 1; i >= 0; i--)
            if (i < _arrStatusList.Count && _arrStatusList[i]._data is var other && other._uGroundID == data._uGroundID)
                if (other._uGroundLevel > data._uGroundLevel)
                    free = false;
                else
                    RemoveAt(i);
        return free;
    }

    void RemoveAt(int index)
    {
        var status = _arrStatusList[index];
        _arrStatusList.RemoveAt(index);
        status.OnRemoved();
        OnListChanged();
    }

    void OnListChanged()
    {
        _isGlowOutdated = true;
        owner.SetAttrNeedCalculate();
        owner.SetBodyColor(GetStatusBodyColor());
        owner.SetMoveSpeedAdd(GetMoveSpeedAdd());
    }

    /// <summary>The caster's current attribute on which damage over time is based; 0 for other statuses.</summary>
    internal static uint GetDamageBase(StatusData data, IRole caster) => data._uType switch
    {
        eStatusType.eStatusTypeContineDecHpByAttack => (uint)caster.GetAttr().GetVal(eRoleAttr.eRAAttackMaxVal),
        eStatusType.eStatusTypeContinueDecHpByToxic => (uint)caster.GetAttr().GetVal(eRoleAttr.eRAToxicDamage),
        _ => 0,
    };
}
