using static Gloamhold.eStatusType;

namespace Gloamhold;

/// <summary>The row of a status, such as a poison, a barrier or a blessing. Arrays of four hold values for ice, fire, thunder and poison, in this order.</summary>
/// <param name="at">The column in which the status begins.</param>
public sealed partial class StatusData(CsvRow row, int at = 0)
{
    public readonly uint _id = row.Uint(at);
    public readonly uint _idNameTxt = row.Uint(at + 1);
    public readonly uint _idDescTxt = row.Uint(at + 2);
    public readonly string _icon = row.Text(at + 3);
    public readonly string _startFX = row.Text(at + 4);
    public readonly string _continueFX = row.Text(at + 5); // played each time the status takes effect
    public readonly string _fxLinkPoint = row.Text(at + 6); // the node of the model for both effects
    public readonly Colour _bodyColor = new(ReadColourPart(row, at + 7), ReadColourPart(row, at + 8), ReadColourPart(row, at + 9));
    public readonly uint _uGroundID = row.Uint(at + 10); // the kind of the status
    public readonly uint _uGroundLevel = row.Uint(at + 11); // only the status with the highest number of its kind stays
    public readonly bool _bReplaceable = row.Uint(at + 12) != 0; // whether statuses of the same kind replace each other
    public readonly int _nOverlay = row.IntOr0(at + 13); // how many more copies an actor can have; below 0 for any number
    public readonly eStatusType _uType = ReadType(row, at);
    public readonly uint _triggerTarget = row.UintOr0(at + 16); // who gets the triggered statuses: 1 the owner, 2 the owner's target
    public readonly float _delayEffect = row.FloatOr0(at + 17); // seconds
    public readonly eStatusRemoveCondition _uRemoveConditionFlag = ReadRemoveConditions(row, at + 18);
    public readonly bool _hideFromUI = row.Flag(at + 25);
    public readonly uint[] _elementDamageEffect = ReadElementEffects(row, at + 96); // what else the owner's elements do: 1 more damage, 2 drain health, 3 drain mana, 4 kill at once
    public readonly uint _baseAttrAddonEffectType = row.PairOr0(at + 109).First; // the attribute whose points multiply the status: 1 strength, 2 agility, 3 vitality, 4 intellect, 0 none
    public readonly string _weaponEffect = row.Text(at + 118);
    public readonly bool _noFightVal = row.Flag(at + 119); // the status's attributes don't count as power

    // Values that talents and other advantages can change.
    public uint[] _triggerSkill { get; private set; } = ReadTriggerSkills(row, at); // ids of the skills that can trigger statuses; 0 for all
    public float _triggerRate { get; private set; } = row.FloatOr0(at + 15);
    public int _triggerInterval { get; private set; } = IsTrigger(row, at) ? row.IntOr0(at + 27) : 0; // hits between two rolls of the trigger chance
    public float _uContinueSecond { get; private set; } = row.Float(at + 26);
    public float _nEffectLoopSecond { get; private set; } = IsTrigger(row, at) ? 1 : row.Float(at + 27); // seconds between two effects; 0 for a single effect
    public float _fEffectData { get; private set; } = HasTextEffect(row, at) ? 0 : row.FloatOr0(at + 28);
    public uint _uEffectData { get; private set; } = ReadType(row, at) == eStatusTypeAddStatus ? row.Uint(at + 28) : 0; // id of the status that this one adds
    public string _strEffectData { get; private set; } = HasTextEffect(row, at) ? row.Text(at + 28) : "";
    public uint[] EffectIds { get; private set; } = ReadEffectIds(row, at); // ids of the statuses to trigger, or of the skills to forbid
    public uint[] _uGroup { get; private set; } = row.UintsUnless0(at + 29); // groups by which the status can be removed
    public Dictionary<uint, int> _szClearGroup { get; private set; } = row.Counts(at + 30); // how many statuses of which groups this one removes when it is added
    public float _fHurtBack { get; private set; } = row.Float(at + 31);
    public uint _uNatureFihish { get; private set; } = ReadFinish(row, at + 32).Kind; // effect when the time is up: 1 health for the owner, 2 health for the target, 3 a status for the owner, 4 a status for the target
    public string _strNatrueFinish { get; private set; } = ReadFinish(row, at + 32).Value;
    public uint _uUnnatureFihish { get; private set; } = ReadFinish(row, at + 33).Kind; // effect when the barrier breaks, with the same numbers as the effect when the time is up
    public string _strUnnatrueFinish { get; private set; } = ReadFinish(row, at + 33).Value;
    public RoleAttr _attr { get; private set; } = RoleAttr.Read(row, at + 34);
    public float[] _elementDamageAddonRate { get; private set; } = row.FloatsOr0(at + 92, Elements); // ten-thousandths of a blow that each point of the element adds to it
    public float[] _elementDamageEffectRate { get; private set; } = ReadElementRates(row, at + 96);
    public float[] _ignoreElementEscapeHurtRate { get; private set; } = row.FloatsOr0(at + 100, Elements);
    public float[] _elementEscapeHurtLimit { get; private set; } = row.FloatsOr0(at + 104, Elements);
    public float _duntHurtLimitRate { get; private set; } = row.FloatOr0(at + 108); // raises the maximum damage factor of critical hits
    public int _baseAttrAddonEffectLimit { get; private set; } = (int)row.PairOr0(at + 109).Second; // the most points that count
    public float _removeStatusByMpCondition { get; private set; } = row.FloatOr0(at + 114); // the status ends below this share of mana
    public int _allDunt { get; private set; } = row.IntOr0(at + 115); // whether the owner's hits are critical: 1 never, 2 always
    public float _hitRate { get; private set; } = row.FloatOr0(at + 116); // added share of dealt damage
    public float _damageRate { get; private set; } = row.FloatOr0(at + 117); // removed share of taken damage
    public float _speedAdd { get; private set; } = row.FloatOr0(at + 120);
    public float _damageToHp { get; private set; } = row.FloatOr0(at + 121);
    public float _duntLimit { get; private set; } = row.FloatOr0(at + 122); // replaces the maximum damage factor of critical hits; 0 for none
    public (float Step, float Rate) _hpPerToDamPer { get; private set; } = ReadDamageSteps(row, at + 123); // how much more damage the owner deals for each step of lost health, both as shares
    public float[] _elementHurtAddon { get; private set; } = row.FloatsOr0(at + 124, Elements);
    public float _hurtAddonNormal { get; private set; } = row.FloatOr0(at + 128); // added share of damage that the owner takes from normal hits
    public float _hurtAddonDunt { get; private set; } = row.FloatOr0(at + 129); // added share of damage that the owner takes from critical hits
    public bool _disableHPRecover { get; private set; } = row.Flag(at + 130);
    public float[] _elementAddon { get; private set; } = row.FloatsOr0(at + 131, Elements);
    public float _addonNormal { get; private set; } = row.FloatOr0(at + 135); // added share of damage that the owner deals with normal hits
    public float _addonDunt { get; private set; } = row.FloatOr0(at + 136); // added share of damage that the owner deals with critical hits
    public float _recoverHpPer { get; private set; } = row.FloatOr0(at + 137);
    public float _recoverMpPer { get; private set; } = row.FloatOr0(at + 138);
    public float _duntRandomLimit { get; private set; } = row.FloatOr0(at + 139); // raises the maximum chance of critical hits
    public float _scaleObject { get; private set; } = row.FloatOr0(at + 140);

    /// <summary>Loads the changes that talents and other advantages make to statuses. Each row has the id of the status that it changes.</summary>
    public static bool LoadChanges(Dictionary<uint, StatusData> map) => Records.Load("@right_status", map, row => new(row, 1));

    public static bool LoadStatusData(List<StatusData> list) => Records.Load("@status", list, row => new(row));

    /// <summary>Returns how many times the status counts for a hero with these points; 1 if it depends on none of them.</summary>
    public long GetMultiplier(long strength, long agility, long vitality, long intellect) => _baseAttrAddonEffectType switch
    {
        1 => Math.Min(strength, _baseAttrAddonEffectLimit),
        2 => Math.Min(agility, _baseAttrAddonEffectLimit),
        3 => Math.Min(vitality, _baseAttrAddonEffectLimit),
        4 => Math.Min(intellect, _baseAttrAddonEffectLimit),
        _ => 1,
    };

    public string getName() => Records.Text(_idNameTxt);

    public string getDesc() => Records.Text(_idDescTxt);
}
