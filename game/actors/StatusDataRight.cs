namespace Gloamhold;

/// <summary>What talents and other rights change in statuses. The id of such a record is that of the status.</summary>
public static class StatusDataRight
{
    public static bool LoadStatusDataFix(Dictionary<uint, StatusData> map) => Records.Load("@right_status", map, row => new StatusData(row, 1));
}
