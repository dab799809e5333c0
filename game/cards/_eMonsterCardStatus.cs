namespace Gloamhold;

/// <summary>Whether the hero has met the monster of a card (UNLOCK) and completed the card (GET).</summary>
public enum _eMonsterCardStatus
{
    LOCK,
    UNLOCK,
    GET,
}
