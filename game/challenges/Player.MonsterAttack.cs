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

    /// <summary>He gets what a fight against the mountain was worth.</summary>
    /// <returns>The step that he has reached, from 0; -1 for none.</returns>
    public int TakeMountainPrize(MonsterAttackInfo state, long damage)
    {
        int step = state.PrizeFor(damage);
        if (step < 0)
            return step;
        foreach (var prize in state.Prizes[step].Items)
            GetReward(prize._uItemID, prize._nItemNum, nameof(TakeMountainPrize), GainKind.Promised, shows: false);
        DataManager.Instance().SaveUserData();
        return step;
    }
}
