using static Gloamhold.eStatusType;

namespace Gloamhold;

/// <summary>Something that holds for a time on whoever fights: a poison, a barrier, a blessing. Arrays of four go by ice, fire, thunder and poison.</summary>
/// <param name="at">The column in which it begins.</param>
public sealed partial class StatusData(CsvRow row, int at = 0)
{
    public readonly uint _id = row.Uint(at);
    public readonly uint _idNameTxt = row.Uint(at + 1);
    public readonly uint _idDescTxt = row.Uint(at + 2);
    public readonly string _icon = row.Text(at + 3);
    public readonly string _startFX = row.Text(at + 4);
    public readonly string _continueFX = row.Text(at + 5); // each time that it works
    public readonly string _fxLinkPoint = row.Text(at + 6); // where on the model both are seen
    public readonly Colour _bodyColor = new(Part(row, at + 7), Part(row, at + 8), Part(row, at + 9));
    public readonly uint _uGroundID = row.Uint(at + 10); // of these only the strongest holds …
    public readonly uint _uGroundLevel = row.Uint(at + 11); // … by this level …
    public readonly bool _bReplaceable = row.Uint(at + 12) != 0; // … if this is set
    public readonly int _nOverlay = row.IntOr0(at + 13); // so many more copies at once; below 0 without end
    public readonly eStatusType _uType = Kind(row, at);
    public readonly uint _triggerTarget = row.UintOr0(at + 16); // 1: what it triggers falls on its owner, 2: on his target
    public readonly float _delayEffect = row.FloatOr0(at + 17); // seconds
    public readonly eStatusRemoveCondition _uRemoveConditionFlag = Ends(row, at + 18);
    public readonly bool _hideFromUI = row.Flag(at + 25);
    public readonly uint[] _elementDamageEffect = Effects(row, at + 96); // 1 more damage, 2 and 3 a share of it as health or mana, 4 an instant kill
    public readonly uint _baseAttrAddonEffectType = row.PairOr0(at + 109).First; // both caps grow with 1 strength, 2 agility, 3 vitality, 4 intellect …
    public readonly string _weaponEffect = row.Text(at + 118);
    public readonly bool _noFightVal = row.Flag(at + 119); // it doesn't count as power

    // What talents and other rights change.
    public uint[] _triggerSkill { get; private set; } = Triggers(row, at); // the skills that count; 0 for all of them
    public float _triggerRate { get; private set; } = row.FloatOr0(at + 15);
    public int _triggerInterval { get; private set; } = IsTrigger(row, at) ? row.IntOr0(at + 27) : 0; // hits from one try to the next
    public float _uContinueSecond { get; private set; } = row.Float(at + 26);
    public float _nEffectLoopSecond { get; private set; } = IsTrigger(row, at) ? 1 : row.Float(at + 27); // 0: it works once
    public float _fEffectData { get; private set; } = Says(row, at) ? 0 : row.FloatOr0(at + 28);
    public uint _uEffectData { get; private set; } = Kind(row, at) == eStatusTypeAddStatus ? row.Uint(at + 28) : 0; // the status that comes along
    public string _strEffectData { get; private set; } = Says(row, at) ? row.Text(at + 28) : "";
    public uint[] EffectIds { get; private set; } = Names(row, at); // the same as ids, of statuses that it triggers or skills that it forbids
    public uint[] _uGroup { get; private set; } = row.UintsUnless0(at + 29); // it can be cleared with these
    public Dictionary<uint, int> _szClearGroup { get; private set; } = row.Counts(at + 30); // its coming clears so many of these
    public float _fHurtBack { get; private set; } = row.Float(at + 31);
    public uint _uNatureFihish { get; private set; } = Finish(row, at + 32).Kind; // what comes when its time is up …
    public string _strNatrueFinish { get; private set; } = Finish(row, at + 32).Value;
    public uint _uUnnatureFihish { get; private set; } = Finish(row, at + 33).Kind; // … and when its barrier is broken
    public string _strUnnatrueFinish { get; private set; } = Finish(row, at + 33).Value;
    public RoleAttr _attr { get; private set; } = RoleAttr.Read(row, at + 34);
    public float[] _elementDamageAddonRate { get; private set; } = row.FloatsOr0(at + 92, Elements);
    public float[] _elementDamageEffectRate { get; private set; } = Rates(row, at + 96);
    public float[] _ignoreElementEscapeHurtRate { get; private set; } = row.FloatsOr0(at + 100, Elements);
    public float[] _elementEscapeHurtLimit { get; private set; } = row.FloatsOr0(at + 104, Elements);
    public float _duntHurtLimitRate { get; private set; } = row.FloatOr0(at + 108);
    public int _baseAttrAddonEffectLimit { get; private set; } = (int)row.PairOr0(at + 109).Second; // … up to so much of it
    public float _removeStatusByMpCondition { get; private set; } = row.FloatOr0(at + 114); // it ends below this share of mana
    public int _allDunt { get; private set; } = row.IntOr0(at + 115); // 1 no hit is critical, 2 every one is
    public float _hitRate { get; private set; } = row.FloatOr0(at + 116); // more damage dealt
    public float _damageRate { get; private set; } = row.FloatOr0(at + 117); // less damage taken
    public float _speedAdd { get; private set; } = row.FloatOr0(at + 120);
    public float _damageToHp { get; private set; } = row.FloatOr0(at + 121);
    public float _duntLimit { get; private set; } = row.FloatOr0(at + 122);
    public (float Step, float Rate) _hpPerToDamPer { get; private set; } = Steps(row, at + 123); // for each such share of lost health so much more damage
    public float[] _elementHurtAddon { get; private set; } = row.FloatsOr0(at + 124, Elements);
    public float _hurtAddonNormal { get; private set; } = row.FloatOr0(at + 128);
    public float _hurtAddonDunt { get; private set; } = row.FloatOr0(at + 129);
    public bool _disableHPRecover { get; private set; } = row.Flag(at + 130);
    public float[] _elementAddon { get; private set; } = row.FloatsOr0(at + 131, Elements);
    public float _addonNormal { get; private set; } = row.FloatOr0(at + 135);
    public float _addonDunt { get; private set; } = row.FloatOr0(at + 136);
    public float _recoverHpPer { get; private set; } = row.FloatOr0(at + 137);
    public float _recoverMpPer { get; private set; } = row.FloatOr0(at + 138);
    public float _duntRandomLimit { get; private set; } = row.FloatOr0(at + 139);
    public float _scaleObject { get; private set; } = row.FloatOr0(at + 140);

    /// <summary>What talents and other rights change in statuses. The id of such a record is that of the status.</summary>
    public static bool LoadFixes(Dictionary<uint, StatusData> map) => Records.Load("@right_status", map, row => new(row, 1));

    public static bool LoadStatusData(List<StatusData> list) => Records.Load("@status", list, row => new(row));

    /// <summary>How often it counts for a hero with so many points, if it grows with one of them.</summary>
    public long TimesFor(long strength, long agility, long vitality, long intellect) => _baseAttrAddonEffectType switch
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
