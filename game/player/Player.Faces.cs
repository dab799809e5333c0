namespace Gloamhold;

// The portrait and the frame that others see beside the hero's name.
public sealed partial class Player
{
    /// <summary>The ids of the portraits and frames that the hero has unlocked.</summary>
    [Saved("_listheaderboard")] public readonly List<uint> _ListHaveHeaderBoard = [];

    public CHeaderBoard? Face => DataManager.Instance().GetHeaderBoard(_uFace, isFace: true);

    public CHeaderBoard? Frame => DataManager.Instance().GetHeaderBoard(_uFrame, isFace: false);

    /// <summary>True if the hero may use a portrait or frame: it is free for all, or he has unlocked it.</summary>
    public bool CanShow(CHeaderBoard board) => board._uInitLockStatus != CHeaderBoard.Locked || HaveGetHeaderFrame(board._uID);

    /// <summary>Unlocks a portrait or frame. Returns false if the hero has it already.</summary>
    public bool AddHeaderFrame(uint uID)
    {
        if (HaveGetHeaderFrame(uID))
            return false;
        _ListHaveHeaderBoard.Add(uID);
        return true;
    }

    public bool HaveGetHeaderFrame(uint uID) => _ListHaveHeaderBoard.Contains(uID);

    /// <summary>Makes the hero use a portrait or frame. Returns false if he hasn't unlocked it.</summary>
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
