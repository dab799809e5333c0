namespace Gloamhold;

/// <summary>A mission, as its table tells it.</summary>
public sealed class TaskData(CsvRow row)
{
    const int Rewards = 2;

    public readonly uint _id = row.Uint(0);
    public readonly uint _line = row.Uint(1); // of each line one is under way
    public readonly uint _outMaxExploreLev = row.Uint(2); // who has been so deep isn't asked any more; 0 for always
    public readonly uint _idNameTxt = row.Uint(3);
    public readonly uint _idDescTxt = row.Uint(4);
    public readonly uint _idShortDescTxt = row.Uint(5);
    public readonly eTaskType _type = (eTaskType)row.Uint(6);
    public readonly uint _data1 = row.Uint(7); // whom to beat, what to get …
    public readonly RandomData._UINT _tagData = row.Uint(8).Guarded();
    public readonly RandomData._UINT _uMoney = row.Uint(9).Guarded();
    public readonly ArrayTemplate_UINT _arrItemID = row.GuardedBlock(10, Rewards, 2); // 0 for none
    public readonly ArrayTemplate_UINT _arrItemCnt = row.GuardedBlock(11, Rewards, 2);
    public readonly string _icon = row.Text(14);

    public static bool Load(List<TaskData> list) => Records.Load("@task", list, row => new(row));

    public string getName() => Records.Text(_idNameTxt);

    public string getDesc() => Records.Text(_idDescTxt);

    public string getShortDesc() => Records.Text(_idShortDescTxt);

    /// <summary>What it brings beside gold.</summary>
    public (uint Id, uint Count)[] Items => [.. Enumerable.Range(0, Rewards).Where(i => _arrItemID[i] != 0).Select(i => (_arrItemID[i], _arrItemCnt[i]))];

    /// <summary>The same, so many times over.</summary>
    public CItemInfo[] GetItems(int times) => [.. Items.Select(item => new CItemInfo(item.Id, (int)item.Count * times))];
}
