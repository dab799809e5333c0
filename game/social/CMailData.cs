using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>A mail, and what lies in it. Whether the hero has taken that, his <see cref="CMailStatus"/> tells.</summary>
public sealed class CMailData : ISavedRecord<CMailData>
{
    public uint _uID, _uPlayerID;
    public int _nType;

    /// <summary>Texts of the game; 0 if the mail brings its own ones, in all languages.</summary>
    public uint _uTitleID, _uContentID;
    public string _strTitle = "", _strContent = "";

    public readonly List<CItemInfo> _ListReward = [];
    public RandomData._UINT _uPutTime, _uGetTime;
    public RandomData._INT _nHaveGet;
    public int _nCanDel = 1;

    public JsonArray PackJsonData()
    {
        var data = new JsonArray(_uID.Digits(), _nType.Digits(), _uPlayerID.Digits(), _uTitleID.Digits(), _strTitle, _uContentID.Digits(), _strContent,
            _uGetTime.data.Digits(), _uPutTime.data.Digits(), _nHaveGet.data.Digits(), _nCanDel.Digits());
        if (_ListReward.Count > 0)
            data.Add(new JsonArray([.. _ListReward.Select(static gift => new JsonArray(gift._uItemID.Digits(), gift._nItemNum.Digits()))]));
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
