using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// What happens where the hero comes.
public sealed partial class GameMap
{
    const int MostRunes = 5;

    /// <summary>Somebody stands in his way: the fight is on.</summary>
    public event Action<GameMapBlock>? Attacked;

    /// <summary>He stands at the way down.</summary>
    public event Action? PortalReached;

    /// <summary>He stands there too, but somebody still guards it.</summary>
    public event Action? PortalGuarded;

    /// <summary>He is somewhere else now.</summary>
    public event Action<int, int>? Carried;

    /// <summary>He has found a rune.</summary>
    public event Action<StatusData>? Blessed;

    /// <summary>He has come to a block, or bumped into it.</summary>
    /// <param name="hero">Who comes.</param>
    /// <param name="block">Where.</param>
    /// <param name="bRealEnter">He stands on it now.</param>
    public void OnEnter(Player hero, GameMapBlock block, bool bRealEnter)
    {
        if (bRealEnter)
            See(block.X, block.Y);
        if (!block.IsGuarded && WhoStops(block.X, block.Y) is { } guard && bRealEnter)
            block = guard;
        Activate(hero, block);
    }

    /// <summary>A door that he sees opens to whoever has its key and points at it, however far he stands from it.</summary>
    public void OpenDoor(Player hero, (int X, int Y) at)
    {
        if (!IsBlockMask(at.X, at.Y) && GetGameMapBlock(at.X, at.Y) is { Kind: eBFTypeLockDoor, IsHidden: false } door && hero._uLockDoorKey.data > 0)
            Unlock(hero, door);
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
            _blocks[block.X * Size + block.Y] = null;
            Changed?.Invoke(block);
        }
    }

    /// <summary>Those who stood there are beaten.</summary>
    public void OnBeaten(Player hero, GameMapBlock block)
    {
        if (block.Kind == eBFTypeEvent)
        {
            WinTalk(block);
            return;
        }
        if (block.Kind == eBFTypeMonsterKey)
        {
            hero._uLockDoorKey.data = 1;
            Tell("@gotKey");
        }
        if (block.Kind == eBFTypeMonsterDoor)
            IsNextFree = hero.DidOpenWay(Layer);
        if (block.Kind == eBFTypeMineMonster)
            hero.WinMine(Layer, Config.Mine);
        if (!block.IsCleared) // as the chest is in which he slept
            Clear(block);
    }

    /// <summary>Nobody guards the way down any more.</summary>
    public bool IsWayOpen => !HasGatekeeper;

    /// <summary>Nothing is asked for the way down: he has just opened it for the first time.</summary>
    public bool IsNextFree { get; private set; }

    public bool HasGatekeeper => Gatekeeper is not null;

    /// <summary>Where he stands; null once he is beaten, or if nobody guards the way down.</summary>
    public GameMapBlock? Gatekeeper => Blocks.FirstOrDefault(static block => block.Kind == eBFTypeMonsterDoor);

    void Activate(Player hero, GameMapBlock block)
    {
        hero.FoundAt = GetBlockPosition(block.X, block.Y);
        switch (block.Kind)
        {
            case eBFTypeTransformPort when IsWayOpen:
                PortalReached?.Invoke();
                break;
            case eBFTypeTransformPort:
                PortalGuarded?.Invoke();
                break;
            case eBFTypeMoneyBag:
                TakePurse(hero);
                Sound("getcoin", block);
                Clear(block);
                break;
            case eBFTypeDropThing when !block.IsCleared:
                Break(hero);
                Sound("breakthing2", block);
                Clear(block);
                break;
            case eBFTypeChest or eBFTypeSNSChest when !block.IsCleared:
                Open(hero, block);
                break;
            case eBFTypeStatusFlag or eBFTypeSpeedTool:
                Bless(hero, block);
                break;
            case eBFTypeResourcePacket or eBFTypeSuperResource:
                Race?.Take(hero, block);
                break;
            case eBFTypeTrap:
                Hurt(hero, block);
                break;
            case eBFTypeLockDoor when hero._uLockDoorKey.data > 0:
                Unlock(hero, block);
                See(block.X, block.Y);
                break;
            case eBFTypeLockDoor:
                Tell("1068", bad: true);
                break;
            case eBFTypeOpenHiddenArea:
                Uncover(hero, block);
                break;
            case eBFTypeHiddenArea:
                Tell("@crackedWall", bad: true);
                break;
            case eBFTypeMagicPool when !block.IsCleared:
                Drink(hero, block);
                break;
            case eBFTypeEvent:
                Sound("getbuffer", block);
                OnActiveLayerEvent(block);
                break;
            case var _ when block.IsTransport:
                if (EndOf(block) is { } end)
                    Carry(end, "chuansong");
                break;
            case var kind when GameMapBlock.IsMonster(kind) && block.IsGuarded:
                Attacked?.Invoke(block);
                break;
        }
    }

    /// <summary>Where a transport leads.</summary>
    public GameMapBlock? EndOf(GameMapBlock transport) => Blocks.FirstOrDefault(there => there.Kind == transport.Kind + (eBFTypeTransTargetPoint0 - eBFTypeTransport0));

    void TakePurse(Player hero)
    {
        long gold = hero.GetMoney();
        hero.OnDropTable(Config.MoneyBagDrop, "moneybag");
        hero.DidFindPurse(hero.GetMoney() - gold);
    }

    void Break(Player hero)
    {
        hero.OnDropTable(Config.BreakableDrop, "break");
        hero.Did(Deed.BrokeThing);
    }

    void Hurt(Player hero, GameMapBlock trap)
    {
        hero.AddHp(-(long)((double)hero.GetMaxHp() * hero.GetRoleRight().Effect(Config.TrapDamage, eAddonEffectType.eAETReduceTrapPercent)));
        if (hero.GetHp() > 0)
            hero.PlayAnim("BEAT");
        Sound("trap", trap);
    }

    void Unlock(Player hero, GameMapBlock door)
    {
        hero._uLockDoorKey.data = 0;
        hero.Did(Deed.OpenedDoor);
        Sound("opendoor", door);
        Clear(door);
    }

    void Uncover(Player hero, GameMapBlock wall)
    {
        Clear(wall);
        var area = Blocks.Where(static block => block.IsHidden || block.Kind == eBFTypeHiddenArea).ToArray();
        OpenHiddenArea();
        foreach (var block in area)
            Discover(block.X, block.Y); // his map tells where it is
        hero.Did(Deed.OpenedHiddenRoom);
        Sound("foundhiddenarea", wall);
        Tell("1084");
        See(wall.X, wall.Y);
    }

    void Drink(Player hero, GameMapBlock pool)
    {
        int mana = hero.GetMp();
        hero.AddMp((int)(hero.GetMaxMp() * Config.PoolMana));
        if (hero.GetMp() > mana)
            hero.Tell(Player.Text(1123, "魔法+", hero.GetMp() - mana), "mana");
        Sound("spell_recoveryhp02", pool);
        Clear(pool);
    }

    void Open(Player hero, GameMapBlock chest)
    {
        Sound(chest.IsTrick ? "breakthing2" : "openchest", chest);
        hero.DidOpen(chest);
        hero.LookUnderLid();
        if (!chest.IsTrick)
            hero.OnDropTable(Config.ChestDrop(chest.Chest), "chest");
        else if (chest.Rune != 0)
            Curse(hero, chest.Rune);
        Clear(chest);
        if (chest.Monster == 0)
            return;
        Tell("1049", bad: true);
        Attacked?.Invoke(chest);
    }

    static void Curse(Player hero, uint curse)
    {
        if (Dice.Whole(0, 100) >= hero.GetRoleRight().Effect(100f, eAddonEffectType.eAETReduceBadStatePercent))
        {
            Tell("42001");
            return;
        }
        hero.GetRoleStatus().AddStatus(curse, 0, false, null);
        hero.CalaculatePlayerAttr();
        Tell("1048", bad: true);
    }

    void Bless(Player hero, GameMapBlock block)
    {
        var status = hero.GetRoleStatus();
        if (status.GetStatusAmount(block.Rune) < MostRunes)
        {
            long before = hero.GetFightVaule();
            status.AddStatus(block.Rune, 0, false, null);
            hero.CalaculatePlayerAttr();
            GameApplication.Instance.PowerChanged?.Invoke(before);
            if (DataManager.Instance().GetStatusData(block.Rune) is { } rune)
                Blessed?.Invoke(rune);
        }
        else
            Tell(GameApplication.Instance.Texts.Format("8034", DataManager.Instance().GetStatusData(block.Rune)?.getName()), bad: true);
        Sound("getbuffer", block);
        if (block.Kind == eBFTypeStatusFlag)
            hero.Did(Deed.FoundRune);
        Clear(block);
    }

    void Carry(GameMapBlock there, string sound)
    {
        See(there.X, there.Y);
        Sound(sound, there);
        Carried?.Invoke(there.X, there.Y);
    }

    static void Tell(string text, bool bad = false) => uiManager.Instance.HintText(text, bad);

    static void Sound(string name, GameMapBlock block) => GameApplication.Instance.Sound.Effects.Play(name, GetBlockPosition(block.X, block.Y));
}
