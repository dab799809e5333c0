namespace Gloamhold;

public sealed class MonsterData(CsvRow row)
{
    public const int _maxMonsterSkill = 3;

    public readonly uint _id = row.Uint(0);
    public readonly uint _idView = row.Uint(1); // shared by all variants of a creature
    public readonly uint _idNameTxt = row.Uint(2);
    public readonly uint _idDescTxt = row.Uint(3);
    public readonly uint _uType = row.Uint(4); // 0 normal, 1 elite, 2 boss
    public readonly int _nHpBarCount = row.Int(5);
    public readonly string _prefab = row.Text(6);
    public readonly string _icon = row.Text(7);
    public readonly uint[] _arrTeamMemberMonsterID = row.UintColumns(8, CommonDefine._maxMonsterTeamMember); // the other members of the monster's group; 0 for an empty place
    public readonly float _fMapScale = row.Float(12) is not 0 and var scale ? scale : .5f;
    public readonly uint _uLevel = row.Uint(15);
    public readonly uint _uKillExpMin = row.Uint(16);
    public readonly uint _uKillExpMax = row.Uint(17); // exclusive upper limit
    public readonly uint _idDropTable = row.Uint(20);
    public readonly uint _uDropChipID = row.PairOr0(21, ';').First; // the shard of the monster's card
    public readonly uint _uDropRate = row.PairOr0(21, ';').Second; // chance of that shard, in ten-thousandths
    public readonly uint _uSpawnLoopTime = row.Uint(23); // seconds until a dead monster can return
    public readonly uint _uSpawnFixTimeEveryDayBegin = row.Uint(24), _uSpawnFixTimeEveryDayEnd = row.Uint(25); // seconds of the day between which the monster is present; both 0 for always
    public readonly eMonsterAIType[] _arrAISkillConditionType = [(eMonsterAIType)row.Uint(26), (eMonsterAIType)row.Uint(29), (eMonsterAIType)row.Uint(32)];
    public readonly float[] _arrAISkillConditionData = [row.Float(27), row.Float(30), row.Float(33)]; // a share of health or seconds, depending on the type
    public readonly uint[] _arrSkillID = row.UintColumns(28, _maxMonsterSkill, step: 3);
    public readonly RoleAttr _attr = RoleAttr.Read(row, 35);
    public readonly uint[] _tricks = row.Uints(94); // ids of the monster's usual tricks; some fights give it others

    public bool IsBoss => _uType == 2;

    public static bool Load(List<MonsterData> list)
    {
        bool found = Records.Load("@monster", list, row => new(row));
        list.SortBy(monster => monster._id);
        return found;
    }

    public string getName() => Records.Text(_idNameTxt);

    public string getDesc() => Records.Text(_idDescTxt);
}
