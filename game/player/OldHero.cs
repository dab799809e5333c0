using System.Globalization;
using System.Numerics;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>Converts hero data from the formats of older builds into today's, so that no other code has to know them.</summary>
public static class OldHero
{
    const int OldBagSize = 50, AddedBagSlots = 20; // slots; the storage lies behind the bag, so it moved when the bag grew
    const uint OldClockOffset = 8 * Calendar.Hour; // seconds; older builds saved the last sign-in in UTC+8

    /// <summary>Lists that had a key for each record: new key, old length key, old record prefix, old property names in today's order (none if the records are the same).</summary>
    static readonly (string Key, string Length, string Record, string[] Names)[] _oldLists =
    [
        ("maillist", "_ListMailStatus_C", "_ListMailStatus_v", ["uMailID", "nType", "nHaveGet", "uGetTime"]),
        ("BuyRecord", "_ListBuyRecord_C", "_ListBuyRecord_v", ["_fAmount", "_Time", "_strProduct", "_nResend"]),
        ("GetEventRewardRecord", "_ListGetEventRewardRecord_C", "_ListGetEventRewardRecord_v", []),
        ("DropExchageRecord", "_ListDropExchageRecord_C", "_ListDropExchageRecord_v", ["_uEventID", "_nIndex", "_nNum", "_Time"]),
        ("eventshoplist", "_ListEventShopRecord_C", "_LESRecord_v", []),
        ("AannouceRecord", "_ListAannouceRecord_C", "_ListAannouceRecord_v", ["_uID", "_uHaveShowTime", "_uEndTime"]),
    ];

    static readonly string[] _duelProperties = ["_idpalyer", "_keyvalue", "_combat", "_name", "_strPFKey", "_win", "_time", "_level"];
    static readonly string[] _mineProperties =
    [
        "_uLevel", "_uLevelUpgradeFinishTime", "_uWokers", "_uProductValue", "_uLastProductAddTime",
        "_lLastGetTime", "_strSNSEmploy", "_fEmployAddRate", "_uMineFieldAmount",
    ];
    static readonly string[] _shopKeys = ["gemshop", "moneyshop", "equipshop"];
    static readonly string[] _mailProperties = ["_uID", "_nType", "_uPlayerID", "_uTitleID", "_strTitle", "_uContentID", "_strContent", "_uGetTime", "_uPutTime", "_nHaveGet", "_nCanDel"];
    static readonly string[] _giftProperties = ["_uItemID", "_nItemNum"];
    static readonly string[] _runProperties = ["_strDate", "_nExp", "_nLevel", "_nGold"], _encounterPrefixes = ["MONSTER", "CHEST", "RUNE"];

    /// <param name="level">The hero's level.</param>
    public static void Convert(JsonObject own, uint level)
    {
        if (own["itempackage"] is JsonObject things)
            ConvertItems(own, things);
        foreach (var (key, length, record, names) in _oldLists)
            if (own[length] is not null)
                own[key] = new JsonArray([.. own.Entries(length, record).Select(one => RecordToList(one, names)), .. key == "eventshoplist" ? CopyList(own, key) : []]);
        ConvertEvents(own);
        foreach (string shop in _shopKeys)
            if (own[shop] is JsonObject shelf && shelf["_cnt"] is not null)
                shelf["shop"] = new JsonArray([.. IndexesOf(shelf, "id").Select(i => new JsonArray(shelf[$"id{i}"]?.DeepClone(), shelf[$"cnt{i}"]?.DeepClone(), ItemToList(shelf[$"item{i}"])))]);
        if (own["RD"] is JsonObject signs && signs["LV0"] is not null)
            (signs["st"], signs["lv"]) = (CollectNumbered(signs, "ST", "STF"), CollectNumbered(signs, "LV", "E"));
        if (own["PVPRD"] is JsonObject duels)
            own["pvprd"] = new JsonArray([.. IndexesOf(duels, "RD", _duelProperties[0]).Select(i => RecordToList(duels, [.. _duelProperties.Select(name => $"RD{i}{name}")]))]);
        if (own["RKID0"] is not null)
            own["killMonster"] ??= new JsonArray([.. CollectNumbered(own, "RKID", "RKLT").Chunk(2).Where(static kill => kill[0].As(0u) != 0)
                .SelectMany(static kill => kill.Select(static one => one?.DeepClone()))]);
        if (own["ITEMCOOL0"] is not null)
            own["itemcool"] ??= CollectNumbered(own, "ITEMCOOL");
        if (own["_arrMine0"] is not null)
            own["mines"] ??= new JsonArray([.. CollectNumbered(own, "_arrMine").Select(ConvertMine)]);
        if (own["mcardlist"] is JsonArray cards)
            own["mcardlist"] = new JsonArray([.. cards.Select(ConvertCard)]);
        if (own["gblevelinfo"] is JsonArray and [not JsonArray, ..] sizes)
            own["gblevelinfo"] = new JsonArray([.. sizes.Chunk(2).Select(static size => new JsonArray([.. size.Select(static one => one?.DeepClone()), 0]))]); // the time of the last check is new
        if (own["gamelog"] is { } log)
            own["runlog"] ??= new JsonArray([.. log.Entries("nGameResultLogCnt", "log").Select(ConvertLoggedRun)]);
        if (own["_currentGameResult"] is { } current)
            ConvertCurrentRun(own, RunToList(current), level);
        if (own["quarters"] is null && own["_uLoginDaysRewardLastGetTime"].As(0u) is > OldClockOffset and var last)
            own["quarters"] = Player.ConvertSignInStreak(Calendar.DayOf(last - OldClockOffset), own["_uContinueLoginDays"].As(0u), own["_uContinueLoginDaysRewardStep"].As(0u));
        ConvertTotals(own);
    }

    /// <summary>Returns the hero's mails, which older builds kept in the cache.</summary>
    public static IEnumerable<CMailData> Mails(JsonObject cache) => cache.Entries("_ListMailData_C", "_ListMailData_v").Select(ConvertMail).Select(CMailData.Unpack).OfType<CMailData>();

    /// <summary>Converts the items, which had a property for each slot. In the oldest saves the storage began earlier.</summary>
    static void ConvertItems(JsonObject own, JsonObject things)
    {
        var list = new JsonArray();
        foreach (var (name, thing) in things)
            if (name.StartsWith("slot", StringComparison.Ordinal) && int.TryParse(name.AsSpan(4), out int place) && thing is not null)
            {
                var saved = ItemToList(thing);
                if (saved.Count > 0)
                    saved[0] = (place < OldBagSize || own["_uLoginDays"] is not null ? place : place + AddedBagSlots).ToJsonText();
                list.Add(saved);
            }
        own["normalitems"] = list;
        own.Remove("tempitems");
    }

    /// <summary>Converts the gifts taken from events, once texts such as "1023+2", and adds purchases on event markets to the other trades.</summary>
    static void ConvertEvents(JsonObject own)
    {
        if (own["GetEventRewardRecord"] is JsonArray steps)
        {
            var taken = new Dictionary<string, BigInteger>();
            foreach (var step in steps)
                if (step.Text().Split('+') is [var id, var index] && byte.TryParse(index, out byte place))
                    taken[id] = taken.GetValueOrDefault(id) | BigInteger.One << place;
            own["eventsteps"] = new JsonArray([.. taken.SelectMany(static of => new[] { JsonValue.Create(of.Key), of.Value.ToJsonText() })]);
        }
        if (own["eventshoplist"] is JsonArray goods)
            own["DropExchageRecord"] = new JsonArray([.. CopyList(own, "DropExchageRecord"),
                .. goods.OfType<JsonObject>().Select(static ware => new JsonArray(ware["_uEventID"]?.DeepClone(), ware["_nIndex"]?.DeepClone(), 1, ware["_Time"]?.DeepClone()))]);
    }

    static void ConvertTotals(JsonObject own)
    {
        if (own["_uCostObsidian"] is not null || own["_uObsidianTotal"] is not null)
            (own["_uUseObsidian"], own["_uTotalObsidian"]) = (0, (own["_uTotalObsidian"] ?? own["_nObsidian"])?.DeepClone());
        own["_nRideCoinTotal"] ??= own["_nRideCoin"]?.DeepClone();
        own["_nRideGemTotal"] ??= own["_nRideGem"]?.DeepClone();
        if (own["_uCostVoucher"].As(0L) == 0 && own["_uTotalVoucher"].As(0L) - own["_uVoucher"].As(0L) is > 0 and var spent)
            own["_uCostVoucher"] = spent;
        if (own["_uCost"].As(1L) == 0)
            own["_uCost"] = (uint)CopyList(own, "BuyRecord").Select(CBuyRecord.Unpack).OfType<CBuyRecord>().Where(static record => record._nResend == 0).Sum(static record => record._fAmount);
        own["rungained"] ??= own["_uTotalMoney"]?.DeepClone(); // a run in progress counts its gold from here on
        own["freshman"] ??= ulong.MaxValue.ToJsonText(); // a hero from before the tutorial doesn't need it
        if (own["_uExtMoney"].As(0L) is not 0 and var more && own["mines"] is JsonArray and [JsonArray { Count: > Mine.StoreIndex } gold, ..])
            gold[Mine.StoreIndex] = (gold[Mine.StoreIndex].As(0L) + more).ToJsonText(); // gold from outside the mine was saved apart
    }

    /// <summary>Converts a logged run. Old logs don't tell its layer.</summary>
    static JsonNode ConvertLoggedRun(JsonNode? saved)
    {
        var run = RunToList(saved);
        uint time = DateTimeOffset.TryParse(run[0].Text(), CultureInfo.CurrentCulture, DateTimeStyles.AssumeLocal, out var day) ? (uint)Math.Max(0, day.ToUnixTimeSeconds()) : 0;
        return new GameResult(time, 0, run[1].As(0L), run[2].As(0u), run[3].As(0L), [.. Finds(run)]).PackJsonData();
    }

    /// <summary>Converts the run in progress. Old saves hold what it has brought, today's hold the hero's level, experience and gold at its start.</summary>
    static void ConvertCurrentRun(JsonObject own, JsonArray run, uint level)
    {
        uint start = level - Math.Min(level - 1, run[2].As(0u));
        long exp = own["_uExp"].As(0L) - run[1].As(0L);
        for (uint passed = start; passed < level; passed++)
            exp += DataManager.Instance().GetUpgradeNeedExp(passed);
        (own["runlevel"], own["runexp"], own["rungained"]) = (start.ToJsonText(), exp.ToJsonText(), (own["_uTotalMoney"].As(0L) - run[3].As(0L)).ToJsonText());
        foreach (var (i, key) in new[] { "runkills", "runchests", "runrunes" }.Index())
            own[key] = new JsonArray([.. (run[4] as JsonArray ?? []).Select(kind => (kind as JsonArray)?.ElementAtOrDefault(i)?.DeepClone())]);
        own["runfinds"] = new JsonArray([.. Finds(run).SelectMany(static find => new JsonNode[] { find.Id.ToJsonText(), find.Count.ToJsonText() })]);
    }

    /// <summary>Returns a run as a list: date, experience, levels, gold, encounters by kind, items. The oldest saves have a named property for each.</summary>
    static JsonArray RunToList(JsonNode? saved) => saved is JsonArray { Count: > 5 } run ? run :
    [
        .. _runProperties.Select(name => (saved as JsonObject)?[name]?.DeepClone()),
        new JsonArray([.. Enumerable.Range(0, Player.CountedKinds).Select(i => new JsonArray([.. _encounterPrefixes.Select(name => (saved as JsonObject)?[$"{name}{i}"]?.DeepClone())]))]),
        new JsonArray([.. saved is not JsonObject named ? [] : named["_itemCnt"] is null ? CopyList(named, "items") : named.Entries("_itemCnt", "_item").Select(static one => one?.DeepClone())]),
    ];

    static IEnumerable<(uint Id, uint Count)> Finds(JsonArray run)
    {
        var things = new List<Item>();
        foreach (var saved in (run[5] as JsonArray ?? []).OfType<JsonNode>())
        {
            things.Add(new());
            things[^1].UnpackFromJsonData(saved, null);
        }
        return things.Where(static thing => !thing.IsEmpty).GroupBy(static thing => thing._idData).Select(static same => (same.Key, (uint)same.Sum(static thing => thing._uOverlayCnt)));
    }

    static JsonNode? ConvertMine(JsonNode? mine)
    {
        var form = RecordToList(mine, _mineProperties);
        if (mine is JsonObject)
            foreach (var vein in CollectNumbered(mine, "_arrMineFieldLevel"))
                form!.AsArray().Add(vein?.DeepClone());
        return form;
    }

    static JsonNode? ConvertMail(JsonNode? mail)
    {
        var form = RecordToList(mail, _mailProperties);
        if (mail is JsonObject)
            form!.AsArray().Add(new JsonArray([.. mail.Entries("_ListReward_C", "_ListReward_v").Select(static gift => RecordToList(gift, _giftProperties))]));
        return form;
    }

    /// <summary>Converts a monster card, whose state was once saved as two flags.</summary>
    static JsonNode? ConvertCard(JsonNode? card) => card is JsonArray and [var chip, var chips, var known, var got] && chip.IsText()
        ? new JsonArray(1, chip.Text(), chips.Text(), (int)(got.As(0) == 1 ? _eMonsterCardStatus.GET : known.As(0) == 1 ? _eMonsterCardStatus.UNLOCK : _eMonsterCardStatus.LOCK))
        : card?.DeepClone();

    /// <summary>Returns an item as the list that today's saves hold.</summary>
    static JsonArray ItemToList(JsonNode? thing) => thing is JsonArray form ? (JsonArray)form.DeepClone() : Item.ConvertOldestSave(thing);

    static JsonNode? RecordToList(JsonNode? record, string[] names) => record is JsonObject && names.Length > 0
        ? new JsonArray([.. names.Select(name => record[name]?.DeepClone())])
        : record?.DeepClone();

    /// <summary>Collects the values of numbered properties, such as LV0, LV1 and LV2.</summary>
    static JsonArray CollectNumbered(JsonNode own, params string[] names) =>
        [.. IndexesOf(own, names[0]).SelectMany(i => names.Select(name => own[$"{name}{i}"]?.DeepClone()))];

    static IEnumerable<int> IndexesOf(JsonNode own, string before, string after = "") => Enumerable.Range(0, int.MaxValue).TakeWhile(i => own[$"{before}{i}{after}"] is not null);

    static IEnumerable<JsonNode?> CopyList(JsonObject own, string key) => (own[key] as JsonArray ?? []).Select(static one => one?.DeepClone());
}
