namespace Gloamhold;

// Who he is to the server.
public sealed partial class Player
{
    [Saved("accid")] public RandomData._UINT _accountID;

    /// <summary>The number of the last thing that was noted about what he gained and paid.</summary>
    [Saved] public ulong _nLogID;
}
