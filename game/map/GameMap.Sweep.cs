using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// A layer that is cleared while he does something else.
public sealed partial class GameMap
{
    /// <summary>Gives him what lies and stands here, block by block, as far as a share of it goes. False if his bag was full before that.</summary>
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
                hero.DidFight(FightResult.Won, block.Monster, host: block.Kind is eBFTypeMonsterDoor or eBFTypeMonsterBoss);
            }
            else if (block.Kind == eBFTypeMoneyBag)
                TakePurse(hero);
            else if (block.Kind == eBFTypeDropThing)
                Break(hero);
            else if (block.Rune == 0) // brooms mind no curse
                hero.OnDropTable(Config.ChestDrop(block.Chest), "chest");
        }
        return true;
    }

    /// <summary>Gives him what the leader on a block would have left, without a fight.</summary>
    static void Defeat(Player hero, GameMapBlock block)
    {
        var foe = DataManager.Instance().GetMonsterData(block.Monster)!;
        hero.OnKillTarget(new Monster(foe));
        hero.DidKill(block.Kind, foe);
    }
}
