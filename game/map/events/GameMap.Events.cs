using System.Text.Json.Nodes;
using static Gloamhold.eBlockFuncType;

namespace Gloamhold;

// Meetings: a stranger who stands on the layer and talks to the hero.
public sealed partial class GameMap
{
    static readonly (int X, int Y)[] _ringSteps = [(-1, -1), (0, -1), (1, -1), (1, 0), (1, 1), (0, 1), (-1, 1), (-1, 0)];

    readonly HashSet<(uint Page, int Choice)> _layerEventSelect = []; // answers that have given or taken something
    uint _layerEventID;
    bool _isFirstEvent, _closeLayerEvent; // whether the meeting comes only once in the game, and whether it is over
    LayerEventItemGroup? _layerEventItemGroup;
    int _layerEventTriggerTimes = 1; // how often the meeting can still be finished
    uint _layerEventSerialID, _layerEventSerialIDRecord; // the current page, and the one to return to after a lost fight or a break
    GameMapBlock? _layerEventBlock;

    public event Action<LayerEventItem>? StrangerSpoke;

    static Player Hero => GameApplication.Instance.GetPlayer()!;

    /// <summary>True if a stranger with something to say stands on the layer.</summary>
    public bool HasLayerEvent() => _layerEventItemGroup is not null && !_closeLayerEvent;

    /// <summary>The page that the stranger says now; null if there is no stranger.</summary>
    public LayerEventItem? LayerEventPage => HasLayerEvent() ? _layerEventItemGroup!.dicGroup.GetValueOrDefault(_layerEventSerialID) : null;

    public string StrangerModel => _layerEventItemGroup?.dicGroup[0].model ?? "";

    /// <summary>Called when the hero comes to the stranger's block. Shows the current page.</summary>
    public void OnActiveLayerEvent(GameMapBlock block)
    {
        if (Hero.GetHp() < 1 || LayerEventPage is not { } page || _layerEventTriggerTimes < 0)
            return;
        if (_isFirstEvent && !Hero._ListLayerEvent.Contains(_layerEventID))
            Hero._ListLayerEvent.Add(_layerEventID); // at once, so that the event can't happen again if the game is killed
        _layerEventBlock = block;
        StrangerSpoke?.Invoke(page);
    }

    /// <summary>Replaces the meeting on this layer with another one, to try it out.</summary>
    public void TestLayerEvent(uint id, uint page = 0)
    {
        if (_layerEventBlock is { Kind: eBFTypeEvent } before)
            Clear(before);
        (_layerEventID, _isFirstEvent, _closeLayerEvent, _layerEventSerialIDRecord) = (id, false, false, page);
        _layerEventSelect.Clear();
        LoadMeeting();
        if (_layerEventItemGroup is null || FindPlace() is not { } place)
            return;
        SetLayerEventType(place);
        OnActiveLayerEvent(place);
    }

    /// <summary>Chooses the meeting for this layer, and its place if none is given.</summary>
    public void ChooseMeeting(GameMapBlock? place = null)
    {
        PreloadLayerEvent();
        if (HasLayerEvent() && (place ?? FindPlace()) is { } free)
            SetLayerEventType(free);
        else
            _layerEventItemGroup = null;
    }

    void PreloadLayerEvent()
    {
        if (!GameSwitch._bRandEvent || _closeLayerEvent || GameApplication.Instance.GetPlayer() is not { } hero
            || DataManager.Instance()._layerEventDic.GetValueOrDefault(Layer) is not { } events)
            return;
        if (_layerEventID == 0 || GameSwitch._ListRandEventID.Contains(_layerEventID))
        {
            _layerEventID = events._arrFirst.FirstOrDefault(id => !hero._ListLayerEvent.Contains(id) && !GameSwitch._ListRandEventID.Contains(id));
            _isFirstEvent = _layerEventID != 0;
            if (!_isFirstEvent)
                _layerEventID = events.GetRandomEvent();
            _layerEventSerialIDRecord = 0;
            _layerEventSelect.Clear();
        }
        LoadMeeting();
    }

    void LoadMeeting()
    {
        _layerEventItemGroup = _layerEventID == 0 ? null : LayerEventList.GetEventGroup(_layerEventID);
        _layerEventTriggerTimes = _layerEventItemGroup?.dicGroup[0].times ?? 0;
        if (_layerEventItemGroup?.dicGroup.ContainsKey(_layerEventSerialIDRecord) != true)
            _layerEventSerialIDRecord = 0; // the tables no longer have that page
        _layerEventSerialID = _layerEventSerialIDRecord;
    }

    /// <summary>Finds a place for the stranger that bars no way: the floor plan's own, or any that the hero can reach without a key.</summary>
    GameMapBlock? FindPlace()
    {
        var near = GetReachableBlocks();
        return Draw(near.Where(static block => block.Cell.Kind == eBFTypeEvent))
            ?? Draw(near.Where(block => block is { Kind: eBFTypeNone, IsOpen: true, Cell.IsRefuge: true } && (block.X, block.Y) != Start));

        GameMapBlock? Draw(IEnumerable<GameMapBlock> places)
        {
            var left = places.ToList();
            while (left.Count > 0)
            {
                int drawn = Dice.Whole(0, left.Count);
                if (KeepsWaysOpen(left[drawn]))
                    return left[drawn];
                left.RemoveAt(drawn);
            }
            return null;
        }
    }

    /// <summary>The blocks that the hero can reach from the start by beating monsters, but not through doors or walls.</summary>
    List<GameMapBlock> GetReachableBlocks()
    {
        var found = new List<GameMapBlock> { GetGameMapBlock(Start.X, Start.Y)! };
        var known = new HashSet<GameMapBlock>(found);
        for (int i = 0; i < found.Count; i++)
            foreach (var (x, y) in _sideSteps)
                if (GetGameMapBlock(found[i].X + x, found[i].Y + y) is { } next && (next.IsOpen || next.IsGuarded) && known.Add(next))
                    found.Add(next);
        return found;
    }

    /// <summary>True if a stranger on the block would bar no way: the hero still gets from each side of it to all others, and to all things beside it.</summary>
    bool KeepsWaysOpen(GameMapBlock block)
    {
        var ring = _ringSteps.Select(way => GetGameMapBlock(block.X + way.X, block.Y + way.Y)).ToArray();
        if (GetFuncMainBlock(block.X, block.Y) is not null
            || ring.Any(next => next is { IsHidden: true } || next is { Kind: not (eBFTypeNone or eBFTypeEvent) } && !IsReached(next)))
            return false;
        int sides = 0; // separate stretches of floor that touch a side of the block; sides have odd indices in the ring, corners even ones
        for (int i = 1; i < ring.Length; i += 2)
            if (IsFloor(i) && !(IsFloor(i + 1) && IsFloor(i + 2)))
                sides++;
        return sides <= 1 && _sideSteps.Any(way => IsBlockOpen(block.X + way.X, block.Y + way.Y));

        bool IsFloor(int i) => ring[i % ring.Length] is { IsOpen: true };

        bool IsReached(GameMapBlock thing) => GameMapBlock.StaysInWay(thing.Kind)
            && _sideSteps.Any(way => (thing.X + way.X, thing.Y + way.Y) != (block.X, block.Y) && IsBlockOpen(thing.X + way.X, thing.Y + way.Y));
    }

    void SetLayerEventType(GameMapBlock block)
    {
        (block.Kind, block.IsCleared, block.IsOpen) = (eBFTypeEvent, false, false);
        _layerEventBlock = block;
        Changed?.Invoke(block);
    }

    void PackEvent(JsonObject saved)
    {
        saved["_layerEventTriggerTimes"] = _layerEventTriggerTimes;
        saved["_closeLayerEvent"] = _closeLayerEvent ? 1 : 0;
        saved["_layerEventSerialIDRecord"] = _layerEventSerialIDRecord;
        saved["_layerEventItemGroup"] = _layerEventID;
        saved["_isFirstEvent"] = _isFirstEvent ? 1 : 0;
        if (_layerEventBlock is { Kind: eBFTypeEvent } block)
            saved["_posOfEventBlock"] = $"{block.X}|{block.Y}";
        if (_layerEventSelect.Count > 0)
            saved["_layerEventSelect"] = new JsonArray([.. _layerEventSelect.Select(static done => new JsonObject { ["serial"] = done.Page, ["select"] = done.Choice })]);
    }

    void UnpackEvent(JsonObject saved)
    {
        _layerEventTriggerTimes = saved["_layerEventTriggerTimes"].As(1);
        (_closeLayerEvent, _isFirstEvent) = (saved["_closeLayerEvent"].Text().StartsWith('1'), saved["_isFirstEvent"].Text().StartsWith('1'));
        (_layerEventSerialIDRecord, _layerEventID) = (saved["_layerEventSerialIDRecord"].As(0u), saved["_layerEventItemGroup"].As(0u));
        foreach (var done in (saved["_layerEventSelect"] as JsonArray ?? []).OfType<JsonObject>())
            _layerEventSelect.Add((done["serial"].As(0u), done["select"].As(0)));
        var place = ServerLists.Ids(saved["_posOfEventBlock"].Text(), '|') is [var x, var y] ? GetGameMapBlock((int)x, (int)y) : null;
        if (place is not null)
            TurnIntoFloor(place);
        if (_layerEventID != 0)
            ChooseMeeting(place);
    }
}
