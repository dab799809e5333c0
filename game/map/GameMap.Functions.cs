using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// What happens where the hero comes.
public sealed partial class GameMap
{
    const uint MostRunes = 5;

    /// <summary>Somebody stands in his way: the fight is on.</summary>
    public event Action<GameMapBlock>? Attacked;

    /// <summary>He stands at the way down.</summary>
    public event Action? PortalReached;

    /// <summary>He is somewhere else now.</summary>
    public event Action<int, int>? Carried;

    static uiManager Windows => GameApplication.Instance.Windows;

    /// <summary>He has come to a block, or bumped into it.</summary>
    /// <param name="hero">Who comes.</param>
    /// <param name="block">Where.</param>
    /// <param name="bRealEnter">He stands on it now.</param>
    public void OnEnter(Player hero, GameMapBlock block, bool bRealEnter)
    {
        if (bRealEnter)
            See(block.X, block.Y);
        if (!block.IsGuarded && GetFuncMainBlock(block.X, block.Y) is { } guard && bRealEnter)
            block = guard;
        Activate(hero, block);
    }

    /// <summary>He goes on from a block.</summary>
    public void OnLeave(GameMapBlock block)
    {
        if (block.Kind == eBFTypeMonsterLeaveSpawn)
        {
            block.IsOpen = false; // it has waited for that
            Changed?.Invoke(block);
        }
        else if (block.Kind == eBFTypeLeaveDeleteBlock)
        {
            Clear(block);
            block.IsOpen = false;
            _blocks[block.X * Size + block.Y] = null;
            Changed?.Invoke(block);
        }
    }

    /// <summary>Those who stood there are beaten.</summary>
    public void OnBeaten(Player hero, GameMapBlock block)
    {
        if (block.Kind == eBFTypeMonsterKey)
        {
            hero._uLockDoorKey.data = 1;
            Tell("@gotKey");
        }
        if (block.Kind == eBFTypeMonsterDoor)
            IsWayOpen = true;
        Clear(block);
    }

    /// <summary>Nobody guards the way down any more.</summary>
    public bool IsWayOpen
    {
        get => field || !Blocks.Any(static block => block.Kind == eBFTypeMonsterDoor);
        private set;
    }

    void Activate(Player hero, GameMapBlock block)
    {
        switch (block.Kind)
        {
            case eBFTypeTransformPort:
                if (IsWayOpen)
                    PortalReached?.Invoke();
                else
                    Tell("80225", bad: true);
                break;
            case eBFTypeMoneyBag:
                hero.OnDropTable(Config.MoneyBagDrop, "moneybag");
                Sound("getcoin", block);
                Clear(block);
                break;
            case eBFTypeDropThing when !block.IsCleared:
                hero.PlayAnim("ATTACK1");
                hero.OnDropTable(Config.BreakableDrop, "break");
                Sound("breakthing2", block);
                Clear(block);
                break;
            case eBFTypeChest or eBFTypeSNSChest when !block.IsCleared:
                Sound("breakthing2", block);
                hero.OnDropTable(Config.ChestDrop(block.Chest), "chest");
                Clear(block);
                break;
            case eBFTypeStatusFlag:
                Bless(hero, block);
                break;
            case eBFTypeTrap:
                long hurt = (long)(hero.GetMaxHp() * hero.GetRoleRight().Effect((uint)(Config.TrapDamage * 100), eAddonEffectType.eAETReduceTrapPercent) / 100.0);
                hero.AddHp(-Math.Min(hurt, hero.GetHp() - 1)); // a trap hurts; it doesn't end a run by itself
                hero.PlayAnim("BEAT");
                Sound("playerdead", block);
                break;
            case eBFTypeLockDoor when hero._uLockDoorKey.data > 0:
                hero._uLockDoorKey.data = 0;
                Sound("opendoor", block);
                Clear(block);
                See(block.X, block.Y);
                break;
            case eBFTypeLockDoor:
                Tell("1068", bad: true);
                break;
            case eBFTypeOpenHiddenArea:
                Clear(block);
                OpenHiddenArea();
                Sound("foundhiddenarea", block);
                Tell("1084");
                See(block.X, block.Y);
                break;
            case eBFTypeMagicPool when !block.IsCleared:
                hero.AddMp((int)(hero.GetMaxMp() * Config.PoolMana));
                Sound("spell_recoveryhp02", block);
                Clear(block);
                break;
            case >= eBFTypeTransport0 and <= eBFTypeTransport9:
                Carry(block.Kind + (eBFTypeTransTargetPoint0 - eBFTypeTransport0));
                break;
            case var kind when GameMapBlock.IsMonster(kind) && block.IsGuarded:
                Attacked?.Invoke(block);
                break;
        }
    }

    void Bless(Player hero, GameMapBlock block)
    {
        var status = hero.GetRoleStatus();
        if (status.GetStatusOverlayAmount(block.Rune) < MostRunes)
        {
            long before = hero.GetFightVaule();
            status.AddStatus(block.Rune, 0, false, null);
            hero.CalaculatePlayerAttr();
            if (Windows.IsOpen<uiNotify>())
                Windows.Of<uiNotify>().ShowFightValueChange(before, hero.GetFightVaule());
        }
        Sound("getbuffer", block);
        Clear(block);
    }

    void Carry(eBlockFuncType target)
    {
        if (Blocks.FirstOrDefault(block => block.Kind == target) is not { } there)
            return;
        See(there.X, there.Y);
        Carried?.Invoke(there.X, there.Y);
    }

    static void Tell(string text, bool bad = false)
    {
        if (Windows.IsOpen<uiNotify>())
            Windows.HintText(text, bad);
    }

    static void Sound(string name, GameMapBlock block) => GameApplication.Instance.Sound.Effects.Play(name, GetBlockPosition(block.X, block.Y));
}
