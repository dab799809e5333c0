using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A skill of an actor, with its cool-down.</summary>
public sealed partial class Skill(IRole owner)
{
    SkillData? p_data;
    uint _dataFlag;
    float _cdAddon;
    bool _enabled; // true while the owner has the statuses of the skill, if it is passive

    /// <summary>The number of hits until the skill turns into another one, drawn when a fight begins.</summary>
    int _CounterRamdon;

    /// <summary>The current follow-up of this skill, and, if this is a follow-up, the skill that it follows.</summary>
    Skill? _plusSkill, _ownSkill;

    int _chainIndex; // index of a follow-up in the chain, which can contain the same skill several times

    public uint _id { get; private set; }

    /// <summary>Seconds until the skill can be cast again.</summary>
    public float _fCoolLeaveTimeSec;

    /// <summary>True if the skill is removed when the fight ends.</summary>
    public bool _TempleSkill;

    /// <summary>The skill's row with the changes by the owner's talents.</summary>
    public SkillData _data
    {
        get
        {
            if (p_data is null || _dataFlag != owner._skillEffectFlag)
                RefreshStatusData();
            return p_data!;
        }
    }

    /// <summary>Sets the id. Returns false if it is unknown.</summary>
    public bool Create(uint id)
    {
        (_id, _fCoolLeaveTimeSec, p_data) = (id, 0, null);
        return DataManager.Instance().GetSkillData(id) is not null;
    }

    /// <summary>Renews <see cref="_data"/>, and with it the statuses that a passive skill gives its owner.</summary>
    public void RefreshStatusData()
    {
        var shared = DataManager.Instance().GetSkillData(_id)!;
        var data = shared;
        foreach (uint key in owner._skillEffectAddon)
            if (DataManager.Instance().GetSkillDataFix(key) is { } change && (change._id == _id || ReplacesLearnedSkill(change._id)))
            {
                if (data == shared)
                    data = shared.Copy();
                data.ApplyChanges(change, keepsSpecialEffects: change._id != _id);
            }
        var old = p_data;
        (p_data, _dataFlag) = (data, owner._skillEffectFlag);
        if (old is null || old == data || !_enabled)
            return;
        SetOwnerStatuses(old, on: false);
        SetOwnerStatuses(data, on: true);
    }

    /// <summary>True if this is a talent that replaces the given skill and the hero has learned that one.</summary>
    bool ReplacesLearnedSkill(uint id) => DataManager.Instance().GetSkillData(_id)!._giftReplaceSkillID is not 0 and var family && family == SkillData.GetGroundID(id)
        && owner is IPlayer hero && hero.GetPlayerSkill().GetCurrentPetSkill(id) is not null;

    public void OnEnable()
    {
        SetOwnerStatuses(_data, on: true);
        _enabled = true;
    }

    public void OnDisable()
    {
        SetOwnerStatuses(_data, on: false);
        _enabled = false;
    }

    public float GetCoolTime() =>
        Math.Max(0, owner.GetRoleRight().Effect(_data._fCoolTimeSecond, eAddonEffectType.eAETReduceSkillCDPercent) + _cdAddon + (_data._bPetSkill ? 0 : owner._fMainSkillCDAddon));

    public bool IsInCoolTime() => _fCoolLeaveTimeSec != 0;

    public void Update(float dt)
    {
        if (IsInCoolTime())
            _fCoolLeaveTimeSec = Math.Max(0, Math.Min(_fCoolLeaveTimeSec, GetCoolTime()) - dt);
        else if (_enabled && _dataFlag != owner._skillEffectFlag)
            RefreshStatusData(); // for a passive skill, nothing else does this
    }

    public bool IsForbit() => owner.IsSkillForbit(_id);

    public void OnEnterFight()
    {
        _fCoolLeaveTimeSec = 0;
        _cdAddon = _data._bPetSkill ? owner.GetRoleRight().GetAddVauleByType(eAddonEffectType.eAETPetSkillCD) : 0;
        RestartHitCount();
        if (_data._statusRecord > 0)
            owner._statusInterval = _data._statusRecord;
    }

    /// <summary>Draws the number of hits until the skill turns into another one.</summary>
    public void RestartHitCount()
    {
        if (_data._skillRandom is not [var least, > 0 and var most, ..])
            return;
        _CounterRamdon = GameApplication.Instance.Chance.Whole((int)least, (int)most + 1);
        owner.SetSkillBall(this, _CounterRamdon);
    }

    public void OnLeaveFight() => _fCoolLeaveTimeSec = 0;

    /// <summary>True if there were enough hits for the skill to turn into another one.</summary>
    public bool IsChangeToRandomSkill() => _CounterRamdon >= 1 && owner._SkillCounter >= _CounterRamdon && _data._skillRandom[2] != 0;

    public bool HasPlusSkill() => _plusSkill is not null;

    public void DropPlusSkill() => _plusSkill = null;

    /// <summary>Returns the skill that follows this one automatically; null if there is none.</summary>
    /// <param name="next">True for the skill after the current follow-up.</param>
    public Skill? GetPlusSkill(bool next)
    {
        uint[] chain = _data._skillPlus;
        if (!next && _plusSkill is not null)
            return _plusSkill;
        int place = 0;
        if (next && _plusSkill is { } now)
        {
            place = Array.IndexOf(chain, now._id, Math.Min(now._chainIndex, chain.Length)) + 1;
            if (place == 0)
                return null;
            _plusSkill = null;
        }
        if (place >= chain.Length || chain[place] == 0)
            return null;
        var skill = new Skill(owner) { _TempleSkill = true, _ownSkill = this, _chainIndex = place };
        if (!skill.Create(chain[place]))
            return null;
        skill.OnEnable();
        return _plusSkill = skill;
    }

    public JsonArray PackJsonData() => [_id.ToJsonText()];

    /// <summary>Reads a saved skill, in the old form or the new one. Returns false if the skill no longer exists.</summary>
    public bool UnpackFromJsonData(JsonNode? data)
    {
        var old = data as JsonObject;
        if (!Create((old is null ? (data as JsonArray)?.ElementAtOrDefault(0) : old["id"]).As(0u)))
            return false;
        _fCoolLeaveTimeSec = Math.Max(0, old?["Sec"].As(0f) ?? 0);
        return true;
    }

    /// <summary>Adds or removes the statuses that the owner has through this skill.</summary>
    void SetOwnerStatuses(SkillData data, bool on)
    {
        if (data._bUnactiveSkill)
            foreach (var (id, count) in data._idSelfStatus)
                SetStatus(id, count);
        foreach (uint id in data._unactiveSkill)
            SetStatus(id, copies: 1);

        void SetStatus(uint status, int copies)
        {
            if (!on)
                owner.GetRoleStatus().RemoveStatus(status, count: -1);
            for (int i = 0; on && i < copies; i++)
                owner.GetRoleStatus().AddStatus(status, durationOverride: 0, unsaved: true, skillOwner: null);
        }
    }
}
