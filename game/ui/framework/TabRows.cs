namespace Gloamhold;

/// <summary>Windows that share a row of tabs. Only one of them is open at a time.</summary>
static class TabRows
{
    /// <summary>The first window of each row is the one to which doors lead.</summary>
    static readonly Type[][] _rows =
    [
        [typeof(uiPlayerInfo), typeof(uiSkill), typeof(uiTalent), typeof(uiBackPackage)],
        [typeof(uiMission), typeof(uiAchievement), typeof(uiExplore)],
    ];

    public static bool AreInSameRow(Type one, Type other) => one != other && Array.Exists(_rows, row => row.Contains(one) && row.Contains(other));

    /// <summary>Returns the windows behind the first one of a row; none for any other window.</summary>
    public static IEnumerable<Type> TabsBehind(Type first) => Array.Find(_rows, row => row[0] == first)?.Skip(1) ?? [];
}
