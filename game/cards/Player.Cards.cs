namespace Gloamhold;

public sealed partial class Player
{
    public readonly List<CMonsterCardStatus> _ListMansterCardStatus = [];

    public CMonsterCardStatus? GetMonsterCardStatusByChipID(uint uID) => _ListMansterCardStatus.Find(card => card._uChipID == uID);

    /// <summary>Adds a card to the hero's monster book, if it isn't there yet.</summary>
    public CMonsterCardStatus UnlockMonsterCard(uint uChipID)
    {
        if (GetMonsterCardStatusByChipID(uChipID) is not { } card)
            _ListMansterCardStatus.Add(card = new(this) { _uChipID = uChipID });
        card.Unlock();
        return card;
    }

    public void AddMonsterChip(uint uChipID, int uNum) => UnlockMonsterCard(uChipID)._nChipNum += uNum;

    /// <summary>Unlocks the cards of the monsters on the first layer, which are in the book from the start.</summary>
    public void UnlockFirstCards()
    {
        foreach (var card in DataManager.Instance()._ListMonsterCardData.Where(static card => card._uUnLockLevel == 1))
            UnlockMonsterCard(card._uMonstChipID);
    }

    /// <summary>Completes a card: its advantage counts at once and for good. Returns false if pieces are missing or the card is complete already.</summary>
    public bool ComponseMonster(uint uChipID)
    {
        if (GetMonsterCardStatusByChipID(uChipID) is not { CanGet: true } card)
            return false;
        card._nChipNum -= card._data!._nMonstChipNum.data;
        GainWithAllowances(card.Get);
        DataManager.Instance().SaveUserData();
        return true;
    }

    public bool HaveMonsterCardToGet() => _ListMansterCardStatus.Exists(static card => card.CanGet);

    /// <summary>Unlocks the card of a beaten monster, and gives a piece of it by chance if the hero still needs some.</summary>
    void OnDropMonsterChip(MonsterData data)
    {
        if (data._uDropChipID == 0 || GetMaxMapLev() < DataManager.Instance().GetGameConfig()._uMonsterCardOpenLevel.data)
            return;
        var card = UnlockMonsterCard(data._uDropChipID);
        if (GameApplication.Instance.GetRandom().Whole(0, ChanceScale) >= data._uDropRate || !card.IsMissingPieces)
            return;
        AddMonsterChip(data._uDropChipID, 1);
        AddDropItem(data._uDropChipID, 1);
    }
}
