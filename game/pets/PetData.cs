namespace Gloamhold;

/// <summary>A row of the pet table: one grade of a pet.</summary>
public sealed class PetData(CsvRow row)
{
    public const int TRAIN_MAX = 10;
    public const int TRAIN_MAX_SLOT = 6;
    public const int QualityCount = 7; // a training value has a quality from 0 to 6

    public readonly uint _id = row.Uint(0);
    public readonly uint _uStarLev = row.Uint(1); // 0 only for a pet's first grade
    public readonly string _strPrefab = row.Text(2);
    public readonly uint _idNameTxt = row.Uint(3);
    public readonly uint _idDescTxt = row.Uint(4);
    public readonly uint _uChipNum = row.PairOr0(6).First; // price in shards while the pet is on offer
    public readonly uint _uOrder = row.UintOr0(7);
    public readonly string _strIcon = row.Text(8);
    public readonly uint _uGetTips = row.UintOr0(9);
    public readonly uint _uStarLevUpgradeNeedPower = row.Uint(10); // power of the slots for the next grade; 0 if there is none
    public readonly uint _idSkill = row.Uint(11);
    public readonly uint[] _idRight = row.Uints(12) is { Length: > 0 } rights ? rights : throw row.BadCellAt(12);
    public readonly RandomData._UINT _uTrainConsume = row.Uint(13).Guarded(); // food for a training
    public readonly RandomData._UINT _uUpgradeColorConsume = row.Uint(14).Guarded(); // pearls for the next grade
    public readonly RandomData._UINT _uHP = row.Uint(15).Guarded();
    public readonly RandomData._UINT _uMP = row.Uint(16).Guarded();
    public readonly RandomData._UINT _uAtk = row.Uint(17).Guarded();
    public readonly RandomData._UINT _uDef = row.Uint(18).Guarded();
    public readonly RandomData._UINT _uTrainBaseHP = row.Uint(19).Guarded(); // health for each training point
    public readonly RandomData._UINT _uTrainBaseMP = row.Uint(20).Guarded();
    public readonly RandomData._UINT _uTrainBaseAtk = row.Uint(21).Guarded();
    public readonly RandomData._UINT _uTrainBaseDef = row.Uint(22).Guarded();
    public readonly ArrayTemplate_UINT _arrTrainBaseMul = row.GuardedColumns(23, TRAIN_MAX, step: 2); // training points, by how often the slot was trained before
    public readonly ArrayTemplate_UINT _arrTrainRndMul = row.GuardedColumns(24, TRAIN_MAX, step: 2); // random extra points, always fewer than this
    public readonly RandomData._UINT _uResetGetFoods = row.Uint(43).Guarded(); // food that counts as spent if a save doesn't contain the amount
    public readonly RandomData._UINT _uResetGetBall = row.Uint(44).Guarded();
    public readonly uint[] _unlock = row.Uints(45) is { Length: TRAIN_MAX_SLOT } prices ? prices : []; // prices of the training slots in shards
    public readonly uint[] _followStatus = row.Uints(46); // the statuses that the owner has while the pet accompanies him

    public static bool Load(List<PetData> list) => Records.Load("@pet", list, row => new(row));

    /// <summary>Returns the attributes of a pet at this grade, plus those from earlier grades.</summary>
    public RoleAttr GetRoleAttr(uint health = 0, uint mana = 0, uint attack = 0, uint defence = 0)
    {
        var attr = new RoleAttr();
        attr._arrAttrVal[(int)eRoleAttr.eRAHpVal] = _uHP.data + health;
        attr._arrAttrVal[(int)eRoleAttr.eRAMpVal] = _uMP.data + mana;
        attr._arrAttrVal[(int)eRoleAttr.eRAAttackVal] = _uAtk.data + attack;
        attr._arrAttrVal[(int)eRoleAttr.eRADefenseVal] = _uDef.data + defence;
        return attr;
    }

    public string getName() => Records.Text(_idNameTxt);

    public string getDesc() => Records.Text(_idDescTxt);
}
