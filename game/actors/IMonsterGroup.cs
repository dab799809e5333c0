namespace Gloamhold;

/// <summary>Monsters that stand together: whoever owns them hears of each that has fallen.</summary>
public interface IMonsterGroup
{
    uint GetMonsterAmount();

    Monster GetMonsterByIdx(uint idx);

    /// <summary>Whom the hero turns to when one has fallen; null if none is left.</summary>
    Monster? GetNextMonsterTarget();

    /// <summary>A monster has fallen, and its clip has played out.</summary>
    void OnMonsterDead(Monster monster);
}
