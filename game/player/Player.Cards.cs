namespace Gloamhold;

// The book of monsters, and the portraits and frames that he can show.
public sealed partial class Player
{
    public readonly List<CMonsterCardStatus> _ListMansterCardStatus = [];
    [Saved("_listheaderboard")] public readonly List<uint> _ListHaveHeaderBoard = [];

    public CMonsterCardStatus? GetMonsterCardStatusByChipID(uint uID) => _ListMansterCardStatus.Find(card => card._uChipID == uID);

    /// <summary>The card can be seen in the book from now on.</summary>
    public CMonsterCardStatus UnlockMonsterCard(uint uChipID)
    {
        if (GetMonsterCardStatusByChipID(uChipID) is not { } card)
            _ListMansterCardStatus.Add(card = new(this) { _uChipID = uChipID });
        card.Unlock();
        return card;
    }

    public void AddMonsterChip(uint uChipID, int uNum) => UnlockMonsterCard(uChipID)._nChipNum += uNum;

    /// <summary>Completes a card, which gives him its advantage for ever.</summary>
    public void ComponseMonster(uint uID) => GetMonsterCardStatusByChipID(uID)?.Get();

    /// <summary>There is a card with all its pieces that he has not completed yet.</summary>
    public bool HaveMonsterCardToGet() => _ListMansterCardStatus.Exists(static card => card.IsWhole && card._status != _eMonsterCardStatus.GET);

    /// <summary>False if he has it already.</summary>
    public bool AddHeaderFrame(uint uID)
    {
        if (HaveGetHeaderFrame(uID))
            return false;
        _ListHaveHeaderBoard.Add(uID);
        return true;
    }

    public bool HaveGetHeaderFrame(uint uID) => _ListHaveHeaderBoard.Contains(uID);

    /// <summary>A beaten monster may leave a piece of its card, as long as some are missing.</summary>
    void OnDropMonsterChip(MonsterData data)
    {
        if (data._uDropChipID == 0 || GetMaxMapLev() < DataManager.Instance().GetGameConfig()._uMonsterCardOpenLevel.data)
            return;
        var card = UnlockMonsterCard(data._uDropChipID);
        if (GameApplication.Instance.GetRandom().Whole(0, AllChances) >= data._uDropRate || card.IsWhole || card._status == _eMonsterCardStatus.GET)
            return;
        AddMonsterChip(data._uDropChipID, 1);
        AddDropItem(data._uDropChipID, 1);
    }
}
