/*
 * Builds an event from one JSON object. Read fills the plain fields first, because ReadEventValues
 * and ReadTier choose by _eEventType how to split the remaining strings, and the expiry of drops
 * also needs _uEndTime. Most formats are checked by their number of parts; where that doesn't
 * match, the defaults of CEventData stay.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using static Gloamhold.eEventType;

namespace Gloamhold;

// Events as the server sends them: groups separated by ";", whose parts are separated by "_".
public sealed partial class CEventData
{
    const int MaxTiers = 15;

    /// <exception cref="JsonException">The data isn't an event.</exception>
    public static CEventData Read(JsonNode? sent)
    {
        // Null fails this test too, so a missing event throws like a malformed one.
        if (sent is not JsonObject)
            throw new JsonException("An event is an object.");
        var data = new CEventData
        {
            _uID = sent["_uID"].As(0u),
            _eEventType = (eEventType)sent["_eEventType"].As(0),
            _uTitleID1 = sent["_uTitleID1"].As(0u),
            _uTitleID2 = sent["_uTitleID2"].As(0u),
            _strTitleID1 = sent["_strTitleID1"].Text(),
            _strTitleID2 = sent["_strTitleID2"].Text(),
            _strICON = sent["strICON"].Text(),
            _uOpenLevel = sent["_uOpenLevel"].As(0u),
            _uEndLevel = sent["_uEndLevel"].As(0u),
            _uStartTime = sent["_uStartTime"].As(0u),
            _uEndTime = sent["_uEndTime"].As(0u),
        };
        // An empty string is skipped, since splitting it would still give one part and add server
        // 0. With no servers listed, IsOpenTo refuses every hero.
        if (sent["strSeverID"].Text() is { Length: > 0 } servers)
            data._ListServerID.AddRange(servers.Split(';').Select(RecordCells.NumberOr0<uint>));
        // Split gives at least one part, so this matches even without data. "0.5;1" sets the
        // factor 0.5 and counts layers from the hero's start; "0.5" alone leaves that off.
        if (sent["activeRecharge"].Text().Split(';') is [var amount, .. var offset])
            (data._activeRecharge, data._layerOffset) = (RecordCells.NumberOr0<float>(amount).Guarded(), offset is [var counts, ..] && RecordCells.NumberOr0<int>(counts) != 0);
        data.ReadEventValues(sent["strDropItem"].Text().Split(';'));
        // Empty tiers are skipped but keep their number, which matters to the types that treat
        // tier 1 or 2 specially.
        for (int tier = 1; tier <= MaxTiers; tier++)
            if (sent[$"strAmout{tier}"].Text() is { Length: > 0 } text)
                data.ReadTier(tier, text);
        return data;
    }

    /// <summary>Reads what applies to the whole event, such as drop rates and multipliers.</summary>
    void ReadEventValues(string[] parts)
    {
        switch (_eEventType)
        {
            case eEventDropItem when parts is [var table, var boss, var elite, var normal, var perishes]:
                _DropItemInfo._uDropTableID = RecordCells.NumberOr0<uint>(table).Guarded();
                _DropItemInfo._uBossDropRate = RecordCells.NumberOr0<uint>(boss).Guarded();
                _DropItemInfo._uElitDropRate = RecordCells.NumberOr0<uint>(elite).Guarded();
                _DropItemInfo._uNormalDropRate = RecordCells.NumberOr0<uint>(normal).Guarded();
                // The later of both times, so drops last at least until the event ends; a sent 0
                // gives _uEndTime.
                _DropItemInfo._uDisappearTime = Math.Max(RecordCells.NumberOr0<uint>(perishes), _uEndTime).Guarded();
                break;
            // Loot comes before experience: "200;101" doubles both.
            case eEventMulti or eEventAllDayMulti when parts is [var loot, var exp]:
                (_nMulitDropItem, _nMutliExp) = (RecordCells.NumberOr0<int>(loot).Guarded(), RecordCells.NumberOr0<int>(exp).Guarded());
                break;
            case eEventStoreMulti when parts is [{ Length: > 0 } percent]:
                // Whole division drops the rest, so 250 gives 2. An empty text doesn't match and
                // leaves the factor at 1.
                _nStoreMutli = (RecordCells.NumberOr0<int>(percent) / 100).Guarded();
                break;
        }
    }

    void ReadTier(int tier, string text)
    {
        string[] groups = text.Split(';');
        switch (_eEventType)
        {
            case eEventRecharge or eEventNewYear or eEventNewPlayer:
                _ListEventReward.Add(ReadReward(groups));
                break;
            case eEventLifeLong when tier == 1:
                // Tier 1 holds all steps at once: "5;1_60|10;1_120" gives two, with the targets 5
                // and 10.
                _ListEventReward.AddRange(text.Split('|').Select(static part => ReadReward(part.Split(';'))));
                break;
            // "3;7_20;1_500" offers 500 of item 1 for 20 of item 7, three times. At least one
            // reward is needed, and an unreadable price becomes an empty item, not null.
            case eEventDropItem when groups is [var times, var price, .. { Length: > 0 } things]:
                var offer = new CEventDropItemReward { _nExChangeNum = RecordCells.NumberOr0<int>(times).Guarded(), _RequireItemInfo = ReadItems([price]).FirstOrDefault() ?? new() };
                offer._ListItemInfo.AddRange(ReadItems(things));
                _ListDropEventReward.Add(offer);
                break;
            // Each matching tier overwrites the pair, so the last one counts.
            case eEventMulti or eEventAllDayMulti when groups is [var interval, var seconds]:
                (_nMultiIntervalTime, _nMultiGetTime) = (RecordCells.NumberOr0<int>(interval).Guarded(), RecordCells.NumberOr0<int>(seconds).Guarded());
                break;
            case eEventStoreMulti when tier == 1:
                _ListIAPItemID.AddRange(groups.Select(RecordCells.NumberOr0<uint>));
                break;
            case eEventShop when groups is [var ware, var price, _, var now]: // the third group says how the price changes; only the server needs it
                _ListShop.Add(ReadShopItem(ware, price, now));
                break;
            case eEventRedPack:
                ReadRedPacks(tier, groups);
                break;
            // Types whose guarded cases failed above are left out here, so their malformed text is
            // dropped instead of being kept as a step. A new type with a guarded case has to join
            // this list. Races land here, and GetPrizes splits their text later.
            case not (eEventLifeLong or eEventStoreMulti or eEventDropItem or eEventMulti or eEventAllDayMulti or eEventShop):
                _eventAmout.Add(text);
                break;
        }
    }

    void ReadRedPacks(int tier, string[] groups)
    {
        // Tiers share one object: tier 1 adds hours, tier 2 server times, and each later tier a
        // range of layers with its draws. "1;50;1_30_7_5" means layers 1 to 50 and draw 1 with
        // weight 30 for 5 of item 7.
        _redPackData ??= new();
        if (tier <= 2)
            (tier == 1 ? _redPackData._Clocks : _redPackData._TimeStamps).AddRange(groups.Select(RecordCells.NumberOr0<uint>));
        else if (groups is [var least, var most, .. { Length: > 0 } orders])
            _redPackData._Layers.Add(new(RecordCells.NumberOr0<uint>(least), RecordCells.NumberOr0<uint>(most),
                [.. orders.Select(static order => order.Split('_')).Where(static order => order.Length > 1).Select(Order)]));

        // The caller lets through only draws with two parts or more, so both indexes exist.
        // Without further parts the draw has no items, and Draw returns null for it.
        static CRedPackData.CRedPackLayer.CRedPackOrder Order(string[] parts) =>
            new(RecordCells.NumberOr0<uint>(parts[0]), RecordCells.NumberOr0<uint>(parts[1]), ServerLists.Items(parts[2..]));
    }

    static CEventReward ReadReward(string[] groups)
    {
        string[] amounts = groups[0].Split('_');
        // "30_5" is a target of 30, seen after 5 dollars; "30" alone leaves 0, which shows the
        // step always.
        var reward = new CEventReward { fAmout = RecordCells.NumberOr0<float>(amounts[0]).Guarded(), fAmoutTotal = RecordCells.NumberOr0<float>(amounts.ElementAtOrDefault(1) ?? "").Guarded() };
        reward._ListItemInfo.AddRange(ReadItems(groups[1..]));
        return reward;
    }

    static CEventShop ReadShopItem(string ware, string price, string now)
    {
        var shop = new CEventShop { _ItemInfo = ReadItems([ware]).FirstOrDefault() ?? new() };
        // Needs exactly four parts, and the current price below exactly three. Otherwise the usual
        // price stays 0, or the percentage 100.
        if (price.Split('_') is [var cost, var kind, _, _])
            (shop._uPrice, shop._ePriceType) = (RecordCells.NumberOr0<int>(cost).Guarded(), RecordCells.NumberOr0<uint>(kind).Guarded());
        if (now.Split('_') is [var current, var fell, _])
            (shop._nCurPricePer, shop._bDown) = (RecordCells.NumberOr0<int>(current).Guarded(), RecordCells.NumberOr0<int>(fell) > 0);
        return shop;
    }

    /// <summary>
    /// Keeps only groups of exactly two parts, id and count, so empty texts and longer groups
    /// vanish without an error.
    /// </summary>
    static IEnumerable<CItemInfo> ReadItems(IEnumerable<string> groups) =>
        groups.Select(static group => group.Split('_')).Where(static pair => pair.Length == 2).SelectMany(ServerLists.Items);
}
