/*
 * Fills the lower half of the event window. Show(CEventData) calls ShowLowerHalf, which picks
 * steps, race or packets by the event's type; its result decides whether coming events may be
 * listed instead. Races and packets also change between refreshes, through a network callback and
 * a delayed opening. Both keep their outcome in fields and then call Windows.Changed, so that the
 * page can be drawn from that state.
 */
using static Gloamhold.eEventType;

namespace Gloamhold;

// The event pages that have their own lower half: steps to reach, races and red packets.
public sealed partial class uiEvent
{
    const float ShakeSeconds = .4f, ShrinkSeconds = .35f, ShrinkFromScale = 1.6f;

    readonly Widget _reached = null!, _race = null!, _me = null!, _nobody = null!, _packets = null!, _unfilled = null!;
    readonly Widget[] _packs = null!;
    readonly ListView _steps = null!, _racers = null!, _draws = null!;
    readonly Countdown _filled = null!;
    readonly Button _allSteps = null!;

    /// <summary>
    /// An index stays in here from a successful OpenPacket until the shaking ends. Meanwhile,
    /// ShowPackets draws that packet as closed and holds back its draw.
    /// </summary>
    readonly HashSet<int> _openingPacks = []; // the red packets that are just opening
    List<PlayerInfo> _ranking = [];
    uint _requestedRace; // the race whose ranking was requested last
    bool _isOffline;

    /// <summary>Shows the lower half of a page if the event's type has its own. Returns false if not.</summary>
    bool ShowLowerHalf(CEventData data)
    {
        var kind = data._eEventType;
        (_reached.Active, _race.Active, _packets.Active) = (kind is eEventNewYear or eEventRecharge, data.IsRace, kind == eEventRedPack);
        if (_reached.Active)
        {
            TargetLine.ShowSteps(_steps, data);
            _allSteps.EnableIf(Hero.HaveEventRewardToGet(kind));
            _allSteps.Clicked = () => Windows.Of<uiGetTips>().ShowRewards(Hero.TakeEventRewards(data));
        }
        else if (_race.Active)
            ShowRace(data);
        else if (_packets.Active)
            ShowPackets(data);
        return _reached.Active || _race.Active || _packets.Active;
    }

    void ShowRace(CEventData data)
    {
        // Asks once per race, so that a refresh after the callback below doesn't send the request
        // again. Hide and a click on a tab set _requestedRace to 0 to allow a new one.
        if (_requestedRace != data._uID)
        {
            (_requestedRace, _isOffline) = (data._uID, Game.Network is null);
            Game.Network?.RequestEventRanking(data._uID, data._eEventType == eEventRideRank, () =>
            {
                _isOffline = true;
                Windows.Changed();
            });
        }
        _ranking = Data._dicRace.GetValueOrDefault(data._uID).Standing ?? [];
        _racers.FillCell = (index, line) => ShowRacer(line, data, _ranking[index], (uint)index + 1);
        _racers.Count = _ranking.Count;
        // An empty ranking alone isn't enough: while the answer is still awaited, the message
        // stays hidden.
        _nobody.Active = _isOffline && _ranking.Count == 0;
        var own = RankLines.MakeHeroEntry(Hero);
        own._keyvalue = data._eEventType == eEventRideRank ? Hero.GetAllRideFight() : Hero.GetMaxMapLev();
        // FindIndex gives -1 for a hero outside the ranking; as uint that is 4294967295, and
        // adding 1 wraps to place 0. Index 4 gives place 5. This needs unchecked arithmetic.
        ShowRacer(_me, data, own, (uint)_ranking.FindIndex(RankLines.IsHero) + 1);
    }

    static void ShowRacer(Widget line, CEventData data, PlayerInfo racer, uint place)
    {
        bool rides = data._eEventType == eEventRideRank;
        RankLines.Show(line, racer, place, rides ? GameApplication.GetWholeTxt(racer._keyvalue) : Phrases.Layer(racer._keyvalue));
        line["sign"].Icon = rides ? "rides" : "map";
        PrizeLines.Show(line["prizes"], data.GetPrizes(place));
    }

    void ShowPackets(CEventData data)
    {
        var packs = Hero.GetRedPacks(data);
        // Packets that still shake have been drawn already. Their draws are taken to be the last
        // ones and cut off before the list is reversed: A, B, C with one packet shaking gives B,
        // A.
        var draws = packs.Draws.SkipLast(_openingPacks.Count).Reverse().ToArray();
        var layer = packs.ContentsFor(data);
        foreach (var (i, pack) in _packs.Index())
        {
            var gift = _openingPacks.Contains(i) ? null : packs.Opened[i];
            (pack["closed"].Active, pack["open"].Active) = (gift is null, gift is not null);
            bool waits = gift is null && layer is not null;
            pack.Skin = waits ? "gold" : "card";
            pack.Clicked = waits ? () => OpenPacket(pack, data, i) : null;
            if (gift is null)
                continue;
            pack.Get<Slot>("open/slot").Show(gift);
            pack["open/txt"].Text = Luck(gift);
        }
        // HasPage lets a red packet event through only with _redPackData. The countdown needs a
        // layer's contents and a coming filling. The message shows without contents, or when no
        // filling comes and no packet is left to open. With no filling and a closed packet left,
        // neither shows.
        uint next = data._redPackData!.NextTime();
        (_filled.Active, _unfilled.Active) = (layer is not null && next > 0, layer is null || next == 0 && !packs.Opened.Contains(null));
        if (_filled.Active)
            _filled.Remaining = next - Game.GetServerTime();
        _unfilled.Text = layer is null ? Game.Texts.Format("40090051", data._redPackData._Layers.FirstOrDefault()?._minLayer ?? 0) : Game.Texts["40090038"];
        _draws.FillCell = (index, line) =>
        {
            var (time, gift) = draws[index];
            line.Get<Slot>("slot").Show(gift);
            line["name"].Text = Data.GetItemData(gift._uItemID)?.getName() ?? "";
            line["luck"].Text = Luck(gift);
            line["time"].Text = uiManager.GetDateTime(time);
        };
        _draws.Count = draws.Length;

        string Luck(CItemInfo gift) => Game.Texts.Find($"@packLuck{layer?.GetItemOrder(gift._uItemID, gift._nItemNum) ?? 0}") ?? ""; // only the first draws have a name
    }

    /// <summary>Opens a packet. The hero gets its contents at once; the player sees them after the packet has shaken.</summary>
    void OpenPacket(Widget pack, CEventData data, int index)
    {
        Game.Sound.Interface.Play("uiclick");
        if (!Hero.OpenRedPack(data, index))
            return;
        _openingPacks.Add(index);
        pack["closed"].Shake(new(8, 0, 0), ShakeSeconds).Real();
        // The index must leave the set before Windows.Changed, or ShowPackets would still draw the
        // packet as closed. The open half then starts at 1.6 times its size and shrinks to normal.
        pack.Later("open", ShakeSeconds, () =>
        {
            _openingPacks.Remove(index);
            Windows.Changed();
            Game.Sound.Interface.Play("uiDemon");
            pack["open"].Scale = new(ShrinkFromScale);
            pack["open"].ScaleTo(1, ShrinkSeconds).Real().JumpIfHidden();
        }, real: true);
    }
}
