namespace Gloamhold;

// What the mountain and his guards leave him.
public sealed partial class Player
{
    /// <summary>He gets what a guard left, once the world has confirmed that it is beaten.</summary>
    public IReadOnlyList<Item> TakeGuardLoot(MonsterData guard)
    {
        _dropItems.Clear();
        OnDropTable(guard._idDropTable, "monster");
        OnDropMonsterChip(guard);
        DataManager.Instance().SaveUserData();
        return [.. _dropItems];
    }

    /// <summary>He gets what a fight against somebody whom all share was worth.</summary>
    /// <returns>The step that he has reached, from 0; -1 for none.</returns>
    public int TakeFightPrize(FightPrizes prizes, long damage)
    {
        int step = prizes.For(damage);
        if (step >= 0)
            TakePrizes(prizes.Steps[step].Items, nameof(TakeFightPrize));
        return step;
    }

    /// <summary>He gets all of these, whatever his bag holds.</summary>
    internal void TakePrizes(IEnumerable<CItemInfo> prizes, string source)
    {
        foreach (var prize in prizes)
            GetReward(prize._uItemID, prize._nItemNum, source, GainKind.Promised, shows: false);
        DataManager.Instance().SaveUserData();
    }
}
