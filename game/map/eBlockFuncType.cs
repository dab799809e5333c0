namespace Gloamhold;

/// <summary>What a block does when the hero reaches it. Floor plans use these numbers.</summary>
public enum eBlockFuncType
{
    eBFTypeNone = 0,
    eBFTypeSpawnPoint = 1,
    eBFTypeTransformPort = 2, // the portal, which is the way down
    eBFTypeMoneyBag = 3,
    eBFTypeDropThing = 4, // a jar or the like that the hero can break
    eBFTypeChest = 5,
    eBFTypeSNSChest = 9, // a friends' chest
    eBFTypeStatusFlag = 10, // a rune
    eBFTypeTrap = 11,
    eBFTypeLockDoor = 12,
    eBFTypeHiddenArea = 13, // a cracked wall
    eBFTypeOpenHiddenArea = 14, // the lever that opens the cracked walls
    eBFTypeTransportNearEnter = 15, // where a stone takes the hero near the layer's start
    eBFTypeLeaveDeleteBlock = 16, // loose floor, which falls when the hero leaves it
    eBFTypeMagicPool = 17,
    eBFTypeEvent = 18, // a stranger to talk to
    eBFTypeResourcePacket = 19, // a packet in a race
    eBFTypeSpeedTool = 21, // a rune that makes the hero faster
    eBFTypeSuperResource = 22, // the treasure of a race
    eBFTypeTransport0 = 50,
    eBFTypeTransport9 = 59,
    eBFTypeTransTargetPoint0 = 60, // where transport 0 leads
    eBFTypeTransTargetPoint19 = 79,
    eBFTypeMonsterNormal = 80,
    eBFTypeMonsterElite = 81,
    eBFTypeMonsterRare = 82, // a gilded monster
    eBFTypeMonsterBoss = 83,
    eBFTypeMonsterKey = 84, // the monster with the key to the locked door
    eBFTypeMonsterDoor = 85, // the gatekeeper, who guards the way down
    eBFTypeMonsterLeaveSpawn = 86, // a monster that appears behind the hero
    eBFTypeMineMonster = 100, // a monster that guards an ore vein
    eBFTypeSpecailBuild = 111, // a pillar or another object without a function
    eBFTypeSpawnPointEXBegin = 250, // where the hero arrives in the second round through the floor plans
    eBFTypeSpawnPointEXEnd = 259,
}
