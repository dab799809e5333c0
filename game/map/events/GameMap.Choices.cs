using static Gloamhold._eLayerEventType;

namespace Gloamhold;

// What an answer does in a meeting on a layer.
public sealed partial class GameMap
{
    const int ChanceScale = 10000;
    const uint MonsterIdsPerLayer = 100; // smaller numbers mean a monster of this layer

    bool _layerEventDelaySelect; // the answer leads to another page, which is shown next
    uint _layerEventSerialIDRecord2; // becomes the page to return to if the fight is won; 0 for no change

    public event Action? Answered;

    public event Action? CartOpened;

    /// <summary>Raised when somebody offers to open sockets in the hero's gear.</summary>
    public event Action? SocketsPromised;

    public int SocketsToOpen { get; private set; }

    /// <summary>True if the player has chosen this answer on this page before: it then gives and takes nothing more.</summary>
    public bool HasChosenBefore(int index) => _layerEventSelect.Contains((_layerEventSerialID, index));

    /// <summary>Does what the player has chosen on the current page. If that is impossible, tells him why and changes nothing.</summary>
    public void OnLayerEventSelect(int index)
    {
        if (LayerEventPage?.select.ElementAtOrDefault(index) is not { } choice || _layerEventBlock is not { } block)
            return;
        CloseLayerEvent();
        uint page = _layerEventSerialID;
        bool isDone = HasChosenBefore(index);
        if (!CanDo(choice, isDone))
            return;
        bool gave = false;
        foreach (var option in Draw(choice.Options))
        {
            bool gives = option.Type is COUNT or DROP;
            if (gives && isDone)
                continue;
            gave |= gives;
            Apply(option, block);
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

    /// <summary>Opens the promised sockets in a piece of gear. False if it can take none, or none are promised.</summary>
    public bool OpenSockets(Item gear)
    {
        if (!Hero.AddSockets(gear, SocketsToOpen))
            return false;
        ForgetSockets();
        return true;
    }

    /// <summary>Ends the offer of sockets, because they are open or the player doesn't want them.</summary>
    public void ForgetSockets()
    {
        SocketsToOpen = 0;
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Called when the monster of a meeting is beaten. Saves the page after the fight, so that the promised reward can't be lost.</summary>
    void OnMeetingFightWon(GameMapBlock block)
    {
        if (_layerEventSerialIDRecord2 != 0)
            _layerEventSerialIDRecord = _layerEventSerialIDRecord2;
        (_layerEventSerialIDRecord2, block.Monster) = (0, 0);
    }

    /// <summary>Continues a meeting after its fight. If the hero has lost, the meeting goes back to the last saved page.</summary>
    internal void ContinueMeeting(GameMapBlock block, bool won)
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
            if (option.Type == COUNT && Hero.Lacks(option.Param1, -(long)option.Param2)) // the hero must own the price, even if he only loses it by chance
                return false;
            else if (option.Type == DROP && Hero.GetItemPackage().GetEmptySlotAmount() <= 1 || option.Type == COUNT && !Hero.Fits(new CItemInfo(option.Param1, (int)option.Param2)))
                return Refuse("1216");
            else if (option.Type == GEMSLOT && !Hero.GearForSockets.Any())
                return Refuse("@noSocketFits");
        return true;

        static bool Refuse(string why)
        {
            ShowHint(why, bad: true);
            return false;
        }
    }

    /// <summary>Draws which options of an answer take effect.</summary>
    static IEnumerable<LayerEventOption> Draw(LayerEventOption[] all)
    {
        var chance = GameApplication.Instance.Chance;
        var lucky = all.Where(option => option.AbsoluteRate >= 0 && chance.Whole(0, ChanceScale) < option.AbsoluteRate).ToHashSet();
        var drawn = WeightedChoice.Draw(all, static option => Math.Max(0, option.RelativeRate), chance);
        return all.Where(option => option.IsCertain || option == drawn || lucky.Contains(option));
    }

    void Apply(LayerEventOption option, GameMapBlock block)
    {
        uint what = option.Param1;
        switch (option.Type)
        {
            case FINISH when what == 1 && --_layerEventTriggerTimes <= 0:
                PlaySound("chuansong", block);
                _closeLayerEvent = true;
                Clear(block);
                break;
            case SELECT:
                _layerEventSerialID = what;
                if ((int)option.Param2 == 1) // the hero returns to this page after a break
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
                Hero.GetRoleStatus().AddStatus(what, (float)option.Param2, unsaved: false, skillOwner: null);
                Hero.CalaculatePlayerAttr();
                break;
            case SHOP:
                CartOpened?.Invoke();
                break;
            case MONSTER:
                _layerEventSerialID = (uint)option.Param2;
                _layerEventSerialIDRecord2 = option.Param3 == 1 ? _layerEventSerialID : 0;
                block.Monster = what < MonsterIdsPerLayer ? Layer * MonsterIdsPerLayer + what : what;
                break;
            case GEMSLOT:
                SocketsToOpen = Math.Max(1, (int)what);
                SocketsPromised?.Invoke();
                break;
        }
    }

    /// <summary>Changes health (0, 2) or mana (1, 3), by a share of the maximum (0, 1) or by points (2, 3).</summary>
    static void Heal(uint what, float amount)
    {
        if (what is 0 or 2)
            Hero.AddHp((long)(what == 0 ? amount * Hero.GetMaxHp() : amount));
        else if (what is 1 or 3)
            Hero.AddMp((int)(what == 1 ? amount * Hero.GetMaxMp() : amount));
    }
}
