namespace Gloamhold;

public sealed partial class Player
{
    [Saved("accid")] public RandomData._UINT _accountID;

    /// <summary>The number of the last log entry about what the hero got or paid.</summary>
    [Saved] public ulong _nLogID;
}
