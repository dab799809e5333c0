namespace Gloamhold;

/// <summary>One level of a skill. Its id consists of tree, family and level: tree × 100000 + family × 100 + level.</summary>
/// <param name="at">The column in which the skill begins.</param>
public sealed partial class SkillData(CsvRow row, int at = 0)
{
    public readonly uint _id = row.Uint(at);
    public readonly uint _idNameTxt = row.Uint(at + 1);
    public readonly uint _idDescTxt = row.Uint(at + 2);
    public readonly string _icon = row.Text(at + 3);
    public readonly float _fStartTimeForMonster = row.Float(at + 4); // seconds into the fight before which a monster never casts the skill
    public readonly bool _bUnactiveSkill = row.Uint(at + 7) != 0; // passive
    public readonly bool _bAOESkill = row.Uint(at + 8) != 0;
    public readonly uint _idLearnNoSkill = row.Uint(at + 20); // the alternative to this skill: a hero can only learn one of them
    public readonly uint _uLearnLimitLevel = row.Uint(at + 21);
    public readonly uint _uLearnPrePoints = row.Uint(at + 22);
    public readonly string _selfFX = row.Text(at + 23);
    public readonly string _skillAnim = row.Text(at + 24);
    public readonly string _targetFX = row.Text(at + 25);
    public readonly string _castAudioName = row.Text(at + 26);
    public readonly uint _uAIPriority = row.Uint(at + 28); // a rival casts the skill with the highest number
    public readonly bool _bPetSkill = row.Uint(at + 29) != 0;
    public readonly (int X, int Y) giftPos = ReadPosition(row, at + 30); // row and column in the talent tree
    public readonly (uint Kind, uint Value) _giftLearn = row.PairOr0(at + 31); // condition for a talent: 1 a number of levels in its tree, 2 the id of another talent
    public readonly uint _giftReplaceSkillID = row.UintOr0(at + 32); // the family that a talent replaces
    public readonly bool _copyLastSkill = row.Flag(at + 36); // repeats the last skill
    public readonly uint[] _skillRandom = row.Uints(at + 37, '_') is { Length: >= 3 } counter ? counter : [0, 0, 0]; // the least and most hits after which the skill turns into another one, and the family of that one
    public readonly float _statusRecord = row.FloatOr0(at + 38); // by how many seconds health and mana are set back
    public readonly string _weaponEffect = row.Text(at + 39);

    // Values that talents and other advantages can change.
    public float _fCoolTimeSecond { get; private set; } = row.Float(at + 5);
    public int _nMpConsume { get; private set; } = row.Int(at + 6); // multiplied by the caster's level
    public int _nHpDamage { get; private set; } = row.Int(at + 9); // added to the damage by an element or by the attack
    public float _fHpRecoveryByMagicPercent { get; private set; } = row.Float(at + 10) / 100;
    public float _fDamageRecoveryPercent { get; private set; } = row.Float(at + 11) / 100;
    public float _fAttackAddonPercent { get; private set; } = row.Float(at + 12) / 100; // share of the caster's attack that is dealt as physical damage
    public float _fFireDamagePercent { get; private set; } = row.Float(at + 13) / 100;
    public float _fIceDamagePercent { get; private set; } = row.Float(at + 14) / 100;
    public float _fThunderDamagePercent { get; private set; } = row.Float(at + 15) / 100;
    public float _fToxicDamagePercent { get; private set; } = row.Float(at + 16) / 100;
    public Dictionary<uint, int> _idSelfStatus { get; private set; } = row.Counts(at + 17); // ids of the caster's statuses, with their numbers of copies
    public uint _uMagicProtectedByWhat { get; private set; } = ReadBarrier(row, at + 18).Kind; // what the barrier depends on: 1 magic, 2 attack, 3 maximum health, 4 maximum mana
    public float _fMagicProtectedByPercent { get; private set; } = ReadBarrier(row, at + 18).Share;
    public Dictionary<uint, int> _idTargetStatus { get; private set; } = row.Counts(at + 19);
    public float _fAIConditionLowHP { get; private set; } = row.Float(at + 27); // a rival only casts the skill at this share of health or less; 0 for always
    public float _hpDamageByOwnerHpRate { get; private set; } = row.FloatOr0(at + 33); // damage as a share of the caster's maximum health, for a skill without element and attack
    public float _mpShieldRate { get; private set; } = row.FloatOr0(at + 34); // mana that the skill's shield costs for each point of damage
    public int _dunt { get; private set; } = row.IntOr0(at + 35); // from 1 on, the hit is always critical
    public float _mpLimitForbit { get; private set; } = row.FloatOr0(at + 40); // a share of health despite the name: below it, or below the next one, the skill can't be cast
    public float _hpLimitForbit { get; private set; } = row.FloatOr0(at + 41);
    public Dictionary<uint, int> _szClearGroup { get; private set; } = row.Counts(at + 42); // how many of the caster's statuses the skill removes, by group
    public bool _CantPause { get; private set; } = row.Flag(at + 43);
    public uint[] _skillPlus { get; private set; } = row.UintsUnless0(at + 44); // ids of the skills that follow automatically
    public uint _uTransformType { get; private set; } = row.PairOr0(at + 45).First; // 1 for everything but health, 2 for name and looks only, 3 for everything, with full health
    public uint _uTransformID { get; private set; } = row.PairOr0(at + 45).Second; // the monster that the caster turns into
    public RandomStatus[] _randomStatus { get; private set; } = RandomStatus.Read(row, at + 46); // one of them is drawn
    public uint[] _unactiveSkill { get; private set; } = row.Uints(at + 47); // more statuses that the owner has while the skill is enabled
    public float _fAttackAsElement { get; private set; } = row.FloatOr0(at + 48) / 100; // share of the caster's attack that is dealt as damage of the skill's element

    /// <summary>Loads the changes that talents and other advantages make to skills. Each row has the id of the skill that it changes.</summary>
    public static bool LoadChanges(Dictionary<uint, SkillData> map) => Records.Load("@right_skill", map, row => new(row, 1));

    public static bool Load(List<SkillData> list) => Records.Load("@skill", list, row => new(row));

    public string getName() => Records.Text(_idNameTxt);

    public string getDesc() => Records.Text(_idDescTxt);

    public int GetConsumeMP(int lev) => lev * _nMpConsume;

    static (int, int) ReadPosition(CsvRow row, int column) =>
        row.List(column) is [var x, var y, ..] ? (CsvRow.Number<int>(x) ?? throw row.BadCellAt(column), CsvRow.Number<int>(y) ?? throw row.BadCellAt(column)) : (0, 0);

    // "3;50" means 50 % of the maximum health; "50" alone means 50 % of the magic.
    static (uint Kind, float Share) ReadBarrier(CsvRow row, int column) => row.List(column) switch
    {
        [] => (0, 0),
        [var percent] => (1, (CsvRow.Number<float>(percent) ?? throw row.BadCellAt(column)) / 100),
        [var kind, var percent, ..] => (CsvRow.Number<uint>(kind) ?? throw row.BadCellAt(column), (CsvRow.Number<float>(percent) ?? throw row.BadCellAt(column)) / 100),
    };
}
