using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A mail with its gifts. Its <see cref="CMailStatus"/> says whether the hero has taken them.</summary>
public sealed class CMailData : ISavedRecord<CMailData>
{
    const uint LastLocalId = 100;

    static readonly Dictionary<_eLocalMailID, string> _senderIcons = new()
    {
        [_eLocalMailID.Energy] = "wick",
        [_eLocalMailID.StrengthenReturn] = "berta",
        [_eLocalMailID.DemonReturn] = "berta",
        [_eLocalMailID.RuledExchange] = "nanaburr",
        [_eLocalMailID.SlotRefund] = "pim",
        [_eLocalMailID.WeekCardReturn] = "pim",
    };

    public uint _uID, _uPlayerID;
    public int _nType;

    /// <summary>The text ids of title and content; 0 if the mail contains the texts itself, in all languages.</summary>
    public uint _uTitleID, _uContentID;
    public string _strTitle = "", _strContent = "";

    public readonly List<CItemInfo> _ListReward = [];
    public RandomData._UINT _uPutTime, _uGetTime;
    public RandomData._INT _nHaveGet; // unused, and only kept for the save format
    public int _nCanDel = 1;

    /// <summary>True if the mail came from the server, which must then confirm its gifts. The game's own mails have lower ids.</summary>
    public bool IsFromServer => _uID > LastLocalId;

    public string SenderIcon => _senderIcons.GetValueOrDefault((_eLocalMailID)_uID) ?? DataManager.Instance()._arrLetter.Find(letter => letter._title == _uTitleID)?._from switch
    {
        { Length: > 0 } writer => writer,
        _ => "postsnail",
    };

    /// <summary>The store product in the mail, whose name and description replace the mail's own texts; null if there is none.</summary>
    GiftBoxData? Product => _ListReward.Select(Player.ProductOf).FirstOrDefault(static product => product is not null);

    public string GetTitle() => Product is { } product ? product.GetName() : _uTitleID != 0 ? Records.Text(_uTitleID) : DataManager.Instance().GetGameTextByStr(_strTitle, "");

    public string GetContent() => Product is { } product ? product.Description : _uContentID != 0 ? Records.Text(_uContentID) : DataManager.Instance().GetGameTextByStr(_strContent, "");

    public static CMailData Read(JsonObject sent)
    {
        var mail = new CMailData
        {
            _uID = sent["id"].As(0u),
            _nType = sent["type"].As(0),
            _uPlayerID = sent["playerid"].As(0u),
            _uTitleID = sent["titleid"].As(0u),
            _strTitle = sent["strtitle"].Text(),
            _uContentID = sent["contentid"].As(0u),
            _strContent = sent["strcontent"].Text(),
            _uPutTime = sent["puttime"].As(0u).Guarded(),
            _uGetTime = sent["gettime"].As(0u).Guarded(),
        };
        mail.UpdateMailReward(sent["reward"].Text());
        return mail;
    }

    /// <summary>Replaces the gifts of the mail by a list of ids with counts, such as "1_50;2_300".</summary>
    public void UpdateMailReward(string gifts)
    {
        _ListReward.Clear();
        foreach (string gift in gifts.Split(';'))
            if (gift.Split('_') is [var id, var count] && uint.TryParse(id, out uint thing) && int.TryParse(count, out int amount) && amount > 0)
                _ListReward.Add(new(thing, amount));
    }

    public JsonArray PackJsonData()
    {
        var data = new JsonArray(_uID.ToJsonText(), _nType.ToJsonText(), _uPlayerID.ToJsonText(), _uTitleID.ToJsonText(), _strTitle, _uContentID.ToJsonText(), _strContent,
            _uGetTime.data.ToJsonText(), _uPutTime.data.ToJsonText(), _nHaveGet.data.ToJsonText(), _nCanDel.ToJsonText());
        if (_ListReward.Count > 0)
            data.Add(new JsonArray([.. _ListReward.Select(static gift => new JsonArray(gift._uItemID.ToJsonText(), gift._nItemNum.ToJsonText()))]));
        return data;
    }

    public static CMailData? Unpack(JsonNode? data)
    {
        if (data is not JsonArray { Count: > 10 } cells)
            return null;
        var mail = new CMailData
        {
            _uID = cells[0].As(0u),
            _nType = cells[1].As(0),
            _uPlayerID = cells[2].As(0u),
            _uTitleID = cells[3].As(0u),
            _strTitle = cells[4].Text(),
            _uContentID = cells[5].As(0u),
            _strContent = cells[6].Text(),
            _uGetTime = cells[7].As(0u).Guarded(),
            _uPutTime = cells[8].As(0u).Guarded(),
            _nHaveGet = cells[9].As(0).Guarded(),
            _nCanDel = cells[10].As(1),
        };
        foreach (var gift in cells.ElementAtOrDefault(11) as JsonArray ?? [])
            if (gift is JsonArray and [var thing, var count])
                mail._ListReward.Add(new(thing.As(0u), count.As(0)));
        return mail;
    }
}
