using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// Clears a layer without the hero's walking there.
public sealed partial class GameMap
{
    /// <summary>Gives the hero the loot of a layer, or of a share of its blocks. False if his bag was full before the end.</summary>
    public bool Sweep(Player hero, double share)
    {
        var spoils = Blocks.Where(static block => block.Kind is eBFTypeMoneyBag or eBFTypeDropThing or eBFTypeChest or eBFTypeSNSChest
            || block.Monster != 0 && block.Kind is >= eBFTypeMonsterNormal and <= eBFTypeMonsterLeaveSpawn).ToArray();
        foreach (var block in spoils.Take((int)(share * spoils.Length)))
        {
            if (hero.GetItemPackage().GetEmptySlotAmount() == 0)
                return false;
            if (block.Chest != eChestType.eChestNone)
                hero.DidOpen(block);
            if (block.Monster != 0)
            {
                Defeat(hero, block);
                hero.DidFight(FightResult.Won, block.Monster, countsAsBoss: block.Kind is eBFTypeMonsterDoor or eBFTypeMonsterBoss);
            }
            else if (block.Kind == eBFTypeMoneyBag)
                TakeMoneyBag(hero);
            else if (block.Kind == eBFTypeDropThing)
                LootBreakable(hero);
            else if (block.Rune == 0) // cursed chests do nothing in a sweep
                hero.OnDropTable(Config.ChestDrop(block.Chest), "chest");
        }
        return true;
    }

    /// <summary>Gives the hero the loot of a block's leading monster, without a fight.</summary>
    static void Defeat(Player hero, GameMapBlock block)
    {
        var foe = DataManager.Instance().GetMonsterData(block.Monster)!;
        hero.OnKillTarget(new Monster(foe));
        hero.DidKill(block.Kind, foe);
    }
}
