namespace Gloamhold;

// The portrait and the frame that others see beside his name.
public sealed partial class Player
{
    /// <summary>What he has got of those that must be owned first.</summary>
    [Saved("_listheaderboard")] public readonly List<uint> _ListHaveHeaderBoard = [];

    public CHeaderBoard? Face => DataManager.Instance().GetHeaderBoard(_uFace, true);

    public CHeaderBoard? Frame => DataManager.Instance().GetHeaderBoard(_uFrame, false);

    /// <summary>Some must be owned first.</summary>
    public bool CanShow(CHeaderBoard board) => board._uInitLockStatus != CHeaderBoard.Locked || HaveGetHeaderFrame(board._uID);

    /// <summary>False if he has it already.</summary>
    public bool AddHeaderFrame(uint uID)
    {
        if (HaveGetHeaderFrame(uID))
            return false;
        _ListHaveHeaderBoard.Add(uID);
        return true;
    }

    public bool HaveGetHeaderFrame(uint uID) => _ListHaveHeaderBoard.Contains(uID);

    /// <summary>From now on he shows himself with this portrait or frame. False if he doesn't own it.</summary>
    public bool Show(CHeaderBoard board)
    {
        if (!CanShow(board))
            return false;
        if (board._eType == eHeaderType.eHTFrame)
            _uFrame = board._uID;
        else
            _uFace = board._uID;
        DataManager.Instance().SaveUserData();
        return true;
    }
}
