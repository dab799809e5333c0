namespace Gloamhold;

// His book of monsters.
public sealed partial class Player
{
    public readonly List<CMonsterCardStatus> _ListMansterCardStatus = [];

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

    /// <summary>Those who live behind the gate are in the book from the start.</summary>
    public void UnlockFirstCards()
    {
        foreach (var card in DataManager.Instance()._ListMonsterCardData.Where(static card => card._uUnLockLevel == 1))
            UnlockMonsterCard(card._uMonstChipID);
    }

    /// <summary>Makes a card of its pieces, which gives him its advantage for ever, and today's share of it at once. False if some are missing, or he has it.</summary>
    public bool ComponseMonster(uint uChipID)
    {
        if (GetMonsterCardStatusByChipID(uChipID) is not { CanGet: true } card)
            return false;
        card._nChipNum -= card._data!._nMonstChipNum.data;
        WithAllowances(card.Get);
        DataManager.Instance().SaveUserData();
        return true;
    }

    /// <summary>There is a card with all its pieces that he has not completed yet.</summary>
    public bool HaveMonsterCardToGet() => _ListMansterCardStatus.Exists(static card => card.CanGet);

    /// <summary>A beaten monster may leave a piece of its card, as long as some are missing.</summary>
    void OnDropMonsterChip(MonsterData data)
    {
        if (data._uDropChipID == 0 || GetMaxMapLev() < DataManager.Instance().GetGameConfig()._uMonsterCardOpenLevel.data)
            return;
        var card = UnlockMonsterCard(data._uDropChipID);
        if (GameApplication.Instance.GetRandom().Whole(0, AllChances) >= data._uDropRate || !card.IsMissingPieces)
            return;
        AddMonsterChip(data._uDropChipID, 1);
        AddDropItem(data._uDropChipID, 1);
    }
}
