namespace Gloamhold;

public enum _eMonsterCardStatus
{
    LOCK,
    UNLOCK,
    GET,
}
