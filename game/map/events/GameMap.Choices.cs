using static Gloamhold._eLayerEventType;

namespace Gloamhold;

// What follows when the hero has chosen what to answer.
public sealed partial class GameMap
{
    const int AllChances = 10000;
    const uint OfThisLayer = 100; // lower numbers name one of the layer's own monsters

    bool _layerEventDelaySelect;
    uint _layerEventSerialIDRecord2; // where he comes back to once the fight is won

    /// <summary>What was said is behind him: he has chosen his answer.</summary>
    public event Action? Answered;

    /// <summary>Somebody has things for sale.</summary>
    public event Action? CartOpened;

    /// <summary>Somebody waits to open sockets in his gear.</summary>
    public event Action? SocketsPromised;

    /// <summary>So many sockets somebody has promised to open.</summary>
    public int SocketsToOpen { get; private set; }

    /// <summary>He has made this choice on this page before: it gives and takes no more.</summary>
    public bool HasPaid(int index) => _layerEventSelect.Contains((_layerEventSerialID, index));

    /// <summary>Does what the hero has chosen on this page, or tells him why that can't be; then nothing happens.</summary>
    public void OnLayerEventSelect(int index)
    {
        if (LayerEventPage?.select.ElementAtOrDefault(index) is not { } choice || _layerEventBlock is not { } block)
            return;
        CloseLayerEvent();
        uint page = _layerEventSerialID;
        bool isDone = HasPaid(index);
        if (!CanDo(choice, isDone))
            return;
        bool gave = false;
        foreach (var option in Draw(choice.Options))
        {
            bool gives = option.Type is COUNT or DROP;
            if (gives && isDone)
                continue;
            gave |= gives;
            Do(option, block);
        }
        if (gave && !_layerEventSelect.Any(done => done.Page == page))
            _layerEventSelect.Add((page, index));
        bool goesOn = _layerEventDelaySelect && block.Monster == 0;
        _layerEventDelaySelect = false;
        if (goesOn)
            OnActiveLayerEvent(block);
        DataManager.Instance().SaveUserData();
        if (block.Monster != 0)
            Attacked?.Invoke(block);
    }

    public void CloseLayerEvent() => Answered?.Invoke();

    /// <summary>Opens the sockets that he was promised in one piece of his gear. False if that can take none, or nobody has promised any.</summary>
    public bool OpenSockets(Item gear)
    {
        if (!Hero.AddSockets(gear, SocketsToOpen))
            return false;
        ForgetSockets();
        return true;
    }

    /// <summary>The sockets are open, or he doesn't want them.</summary>
    public void ForgetSockets()
    {
        SocketsToOpen = 0;
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Whom he fought in a talk is beaten: what was promised for it is his from now on.</summary>
    void WinTalk(GameMapBlock block)
    {
        if (_layerEventSerialIDRecord2 != 0)
            _layerEventSerialIDRecord = _layerEventSerialIDRecord2;
        (_layerEventSerialIDRecord2, block.Monster) = (0, 0);
    }

    /// <summary>A fight that began with a talk is over, and the talk goes on; after a lost one from where it was.</summary>
    internal void GoOnTalking(GameMapBlock block, bool won)
    {
        if (block.Kind != eBlockFuncType.eBFTypeEvent)
            return;
        if (won)
        {
            OnActiveLayerEvent(block);
            return;
        }
        _layerEventSerialID = _layerEventSerialIDRecord;
        (_layerEventSerialIDRecord2, block.Monster) = (0, 0);
    }

    static bool CanDo(LayerEventSelect choice, bool isDone)
    {
        if (isDone)
            return true;
        foreach (var (id, count) in choice.Costs)
            if (Hero.Lacks(id, count))
                return false;
        foreach (var option in choice.Options)
            if (option.Type == COUNT && Hero.Lacks(option.Param1, -(long)option.Param2)) // also if it is only drawn whether he loses it
                return false;
            else if (option.Type == DROP && Hero.GetItemPackage().GetEmptySlotAmount() <= 1 || option.Type == COUNT && !Hero.Fits(new CItemInfo(option.Param1, (int)option.Param2)))
                return Refuse("1216");
            else if (option.Type == GEMSLOT && !Hero.GearForSockets.Any())
                return Refuse("@noSocketFits");
        return true;

        static bool Refuse(string why)
        {
            Tell(why, bad: true);
            return false;
        }
    }

    /// <summary>Which of a choice's options come true this time.</summary>
    static IEnumerable<LayerEventOption> Draw(LayerEventOption[] all)
    {
        var chance = GameApplication.Instance.Chance;
        var lucky = all.Where(option => option.AbsoluteRate >= 0 && chance.Whole(0, AllChances) < option.AbsoluteRate).ToHashSet();
        var drawn = Lot.Draw(all, static option => Math.Max(0, option.RelativeRate), chance);
        return all.Where(option => option.Must || option == drawn || lucky.Contains(option));
    }

    void Do(LayerEventOption option, GameMapBlock block)
    {
        uint what = option.Param1;
        switch (option.Type)
        {
            case FINISH when what == 1 && --_layerEventTriggerTimes <= 0:
                Sound("chuansong", block);
                _closeLayerEvent = true;
                Clear(block);
                break;
            case SELECT:
                _layerEventSerialID = what;
                if ((int)option.Param2 == 1)
                    _layerEventSerialIDRecord = what;
                _layerEventDelaySelect = true;
                break;
            case COUNT:
                Hero.GetReward(what, (int)option.Param2, nameof(OnLayerEventSelect), GainKind.Promised);
                break;
            case DROP:
                Hero.OnDropTable(what, "");
                break;
            case HPMP:
                Heal(what, (float)option.Param2);
                break;
            case STATUS:
                Hero.GetRoleStatus().AddStatus(what, (float)option.Param2, false, null);
                Hero.CalaculatePlayerAttr();
                break;
            case SHOP:
                CartOpened?.Invoke();
                break;
            case MONSTER:
                _layerEventSerialID = (uint)option.Param2;
                _layerEventSerialIDRecord2 = option.Param3 == 1 ? _layerEventSerialID : 0;
                block.Monster = what < OfThisLayer ? Layer * OfThisLayer + what : what;
                break;
            case GEMSLOT:
                SocketsToOpen = Math.Max(1, (int)what);
                SocketsPromised?.Invoke();
                break;
        }
    }

    /// <summary>Health and mana, as a share of all that he can have or in points.</summary>
    static void Heal(uint what, float amount)
    {
        if (what is 0 or 2)
            Hero.AddHp((long)(what == 0 ? amount * Hero.GetMaxHp() : amount));
        else if (what is 1 or 3)
            Hero.AddMp((int)(what == 1 ? amount * Hero.GetMaxMp() : amount));
    }
}
