using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// What blocks do when the hero comes to them.
public sealed partial class GameMap
{
    const int MaxEqualRunes = 5;

    /// <summary>The monsters that have left their loot: their block, the id of their leader, and their index in its group.</summary>
    readonly HashSet<(int Block, uint Leader, int Member)> _lootedMonsters = [];

    /// <summary>Raised when the hero runs into monsters and has to fight.</summary>
    public event Action<GameMapBlock>? Attacked;

    /// <summary>Raised when the hero comes to the open way down.</summary>
    public event Action? PortalReached;

    /// <summary>Raised when the hero comes to the way down while it is still guarded.</summary>
    public event Action? PortalGuarded;

    /// <summary>Raised when the hero is teleported to another block, given by its x and y.</summary>
    public event Action<int, int>? Teleported;

    /// <summary>Raised when the hero takes a rune, with the status that it gives.</summary>
    public event Action<StatusData>? RuneTaken;

    /// <summary>Called when the hero has come to a block, or has bumped into it.</summary>
    /// <param name="bRealEnter">True if the hero stands on the block, false if he has only bumped into it.</param>
    public void OnEnter(Player hero, GameMapBlock block, bool bRealEnter)
    {
        if (bRealEnter)
            RevealAround(block.X, block.Y);
        if (!block.IsGuarded && GetStoppingGuard(block.X, block.Y) is { } guard && bRealEnter)
            block = guard;
        Activate(hero, block);
    }

    /// <summary>Opens a locked door from any distance, if the hero sees it and has the key.</summary>
    public void OpenDoor(Player hero, (int X, int Y) at)
    {
        if (!IsBlockMask(at.X, at.Y) && GetGameMapBlock(at.X, at.Y) is { Kind: eBFTypeLockDoor, IsHidden: false } door && hero._uLockDoorKey.data > 0)
            Unlock(hero, door);
    }

    /// <summary>Called when the hero leaves a block. Loose floor falls, and some monsters appear behind him.</summary>
    public void OnLeave(GameMapBlock block)
    {
        if (block.Kind == eBFTypeMonsterLeaveSpawn)
        {
            block.IsOpen = false; // the monster appears
            Changed?.Invoke(block);
        }
        else if (block.Kind == eBFTypeLeaveDeleteBlock)
        {
            _blocks[block.X * Size + block.Y] = null;
            Changed?.Invoke(block);
        }
    }

    public void OnBeaten(Player hero, GameMapBlock block)
    {
        if (block.Kind == eBFTypeEvent)
        {
            OnMeetingFightWon(block);
            return;
        }
        if (block.Kind == eBFTypeMonsterKey)
        {
            hero._uLockDoorKey.data = 1;
            ShowHint("@gotKey");
        }
        if (block.Kind == eBFTypeMonsterDoor)
            IsWayDownFree = hero.OnGatekeeperBeaten(Layer);
        if (block.Kind == eBFTypeMineMonster)
            hero.WinMine(Layer, Config.Mine);
        if (!block.IsCleared) // a chest is cleared before the monster in it wakes
            Clear(block);
    }

    /// <summary>True if the hero has already got the loot of a monster. If he flees from its companions, it fights again when he returns, but it has nothing left.</summary>
    /// <param name="member">The monster's index in the group on the block.</param>
    public bool HasLeftLoot(GameMapBlock block, int member) => _lootedMonsters.Contains((block.X * Size + block.Y, block.Monster, member));

    public void RememberLoot(GameMapBlock block, int member) => _lootedMonsters.Add((block.X * Size + block.Y, block.Monster, member));

    public bool IsWayOpen => !HasGatekeeper;

    /// <summary>True if the way down costs no energy, because the hero has just opened it for the first time.</summary>
    public bool IsWayDownFree { get; private set; }

    public bool HasGatekeeper => Gatekeeper is not null;

    /// <summary>The block of the gatekeeper; null once he is beaten, or if the layer has none.</summary>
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
                TakeMoneyBag(hero);
                PlaySound("getcoin", block);
                Clear(block);
                break;
            case eBFTypeDropThing when !block.IsCleared:
                LootBreakable(hero);
                PlaySound("breakthing2", block);
                Clear(block);
                break;
            case eBFTypeChest or eBFTypeSNSChest when !block.IsCleared:
                OpenChest(hero, block);
                break;
            case eBFTypeStatusFlag or eBFTypeSpeedTool:
                TakeRune(hero, block);
                break;
            case eBFTypeResourcePacket or eBFTypeSuperResource:
                Race?.Take(hero, block);
                break;
            case eBFTypeTrap:
                SpringTrap(hero, block);
                break;
            case eBFTypeLockDoor when hero._uLockDoorKey.data > 0:
                Unlock(hero, block);
                RevealAround(block.X, block.Y);
                break;
            case eBFTypeLockDoor:
                ShowHint("1068", bad: true);
                break;
            case eBFTypeOpenHiddenArea:
                PullLever(hero, block);
                break;
            case eBFTypeHiddenArea:
                ShowHint("@crackedWall", bad: true);
                break;
            case eBFTypeMagicPool when !block.IsCleared:
                Drink(hero, block);
                break;
            case eBFTypeEvent:
                PlaySound("getbuffer", block);
                OnActiveLayerEvent(block);
                break;
            case var _ when block.IsTransport:
                if (GetTransportEnd(block) is { } end)
                    Teleport(end, "chuansong");
                break;
            case var kind when GameMapBlock.IsMonster(kind) && block.IsGuarded:
                Attacked?.Invoke(block);
                break;
        }
    }

    public GameMapBlock? GetTransportEnd(GameMapBlock transport) => Blocks.FirstOrDefault(there => there.Kind == transport.Kind + (eBFTypeTransTargetPoint0 - eBFTypeTransport0));

    void TakeMoneyBag(Player hero)
    {
        long gold = hero.GetMoney();
        hero.OnDropTable(Config.MoneyBagDrop, "moneybag");
        hero.DidFindMoneyBag(hero.GetMoney() - gold);
    }

    void LootBreakable(Player hero)
    {
        hero.OnDropTable(Config.BreakableDrop, "break");
        hero.Did(Deed.BrokeThing);
    }

    void SpringTrap(Player hero, GameMapBlock trap)
    {
        hero.AddHp(-(long)((double)hero.GetMaxHp() * hero.GetRoleRight().Effect(Config.TrapDamage, eAddonEffectType.eAETReduceTrapPercent)));
        if (hero.GetHp() > 0)
            hero.PlayAnim("BEAT");
        PlaySound("trap", trap);
    }

    void Unlock(Player hero, GameMapBlock door)
    {
        hero._uLockDoorKey.data = 0;
        hero.Did(Deed.OpenedDoor);
        PlaySound("opendoor", door);
        Clear(door);
    }

    void PullLever(Player hero, GameMapBlock lever)
    {
        Clear(lever);
        var area = Blocks.Where(static block => block.IsHidden || block.Kind == eBFTypeHiddenArea).ToArray();
        OpenHiddenArea();
        foreach (var block in area)
            Discover(block.X, block.Y); // the player sees on the map where the hidden area is
        hero.Did(Deed.OpenedHiddenRoom);
        PlaySound("foundhiddenarea", lever);
        ShowHint("1084");
        RevealAround(lever.X, lever.Y);
    }

    void Drink(Player hero, GameMapBlock pool)
    {
        int mana = hero.GetMp();
        hero.AddMp((int)(hero.GetMaxMp() * Config.PoolMana));
        if (hero.GetMp() > mana)
            hero.ShowFloatingText(Player.TextWithNumber(1123, "魔法+", hero.GetMp() - mana), "mana");
        PlaySound("spell_recoveryhp02", pool);
        Clear(pool);
    }

    void OpenChest(Player hero, GameMapBlock chest)
    {
        PlaySound(chest.IsTrappedChest ? "breakthing2" : "openchest", chest);
        hero.DidOpen(chest);
        hero.FindOfferInChest();
        if (!chest.IsTrappedChest)
            hero.OnDropTable(Config.ChestDrop(chest.Chest), "chest");
        else if (chest.Rune != 0)
            Curse(hero, chest.Rune);
        Clear(chest);
        if (chest.Monster == 0)
            return;
        ShowHint("1049", bad: true);
        Attacked?.Invoke(chest);
    }

    static void Curse(Player hero, uint curse)
    {
        if (Dice.Whole(0, 100) >= hero.GetRoleRight().Effect(100f, eAddonEffectType.eAETReduceBadStatePercent))
        {
            ShowHint("42001");
            return;
        }
        hero.GetRoleStatus().AddStatus(curse, durationOverride: 0, unsaved: false, skillOwner: null);
        hero.CalaculatePlayerAttr();
        ShowHint("1048", bad: true);
    }

    void TakeRune(Player hero, GameMapBlock block)
    {
        var status = hero.GetRoleStatus();
        if (status.GetStatusAmount(block.Rune) < MaxEqualRunes)
        {
            long before = hero.GetFightVaule();
            status.AddStatus(block.Rune, durationOverride: 0, unsaved: false, skillOwner: null);
            hero.CalaculatePlayerAttr();
            GameApplication.Instance.PowerChanged?.Invoke(before);
            if (DataManager.Instance().GetStatusData(block.Rune) is { } rune)
                RuneTaken?.Invoke(rune);
        }
        else
            ShowHint(GameApplication.Instance.Texts.Format("8034", DataManager.Instance().GetStatusData(block.Rune)?.getName()), bad: true);
        PlaySound("getbuffer", block);
        if (block.Kind == eBFTypeStatusFlag)
            hero.Did(Deed.FoundRune);
        Clear(block);
    }

    void Teleport(GameMapBlock there, string sound)
    {
        RevealAround(there.X, there.Y);
        PlaySound(sound, there);
        Teleported?.Invoke(there.X, there.Y);
    }

    static void ShowHint(string text, bool bad = false) => uiManager.Instance.HintText(text, bad);

    static void PlaySound(string name, GameMapBlock block) => GameApplication.Instance.Sound.Effects.Play(name, GetBlockPosition(block.X, block.Y));
}
