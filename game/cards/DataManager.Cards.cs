namespace Gloamhold;

public sealed partial class DataManager
{
    public readonly KeyedList<uint, CMonsterCardData> _ListMonsterCardData = new(static card => card._uMonstID);

    public CMonsterCardData? GetMonsterCardDataByChipID(uint uID) => _ListMonsterCardData.Find(card => card._uMonstChipID == uID);

    public bool IsMonsterChip(uint uID) => GetMonsterCardDataByChipID(uID) is not null;

    /// <summary>Gives the hero pieces of a card. Does nothing if no card has this piece.</summary>
    public void AddMonsterChip(uint uChipID, int uNum)
    {
        if (IsMonsterChip(uChipID))
            Hero?.AddMonsterChip(uChipID, uNum);
    }

    [Loads(38, "@monstercard", "LoadMonsterCardData failed!")]
    bool LoadMonsterCards() => CMonsterCardData.Load(_ListMonsterCardData);
}
