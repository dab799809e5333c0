namespace Gloamhold;

/// <summary>What makes a monster cast a skill.</summary>
public enum eMonsterAIType
{
    eMAIEnterFighting,
    eMAIFightingTime,
    eMAIHPLess,
    eMAIKillTarget, // by time too: the skill with which a boss ends the fight
}
