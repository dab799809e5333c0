using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Gloamhold.Engine;

namespace Gloamhold;

// A thing as it is written: a list that begins with its place.
public sealed partial class Item
{
    const int DATAVERSION = 2;

    /// <summary>What it was when it was written last, and how that reads. Most things lie untouched, so a full storage is saved within a frame.</summary>
    uint[] _written = [];
    string _writing = "";

    /// <summary>The same as <see cref="PackJsonData"/>, made anew only if something about it has changed.</summary>
    public JsonValue Pack(int slot)
    {
        Span<uint> facts =
        [
            (uint)slot, _idData, _uOverlayCnt, (uint)_nEquitLock, _uGemSlotCnt, _uDisappearTime, (uint)_unlocked.data, _uRightId, _uInstanceID,
            .. stackalloc uint[Sockets + Properties * 4],
        ];
        int at = facts.Length - Sockets - Properties * 4;
        for (int i = 0; i < Sockets; i++)
            facts[at++] = _arrGem[i];
        for (int i = 0; i < Properties; i++)
        {
            facts[at++] = _arrRandomType[i];
            facts[at++] = _arrRandomFlashTimes[i];
            facts[at++] = BitConverter.SingleToUInt32Bits(_arrRandomVal[i]);
            facts[at++] = BitConverter.SingleToUInt32Bits(_arrRandomPercent[i]);
        }
        if (!facts.SequenceEqual(_written))
            (_written, _writing) = (facts.ToArray(), PackJsonData(slot).Write());
        return Json.Written(_writing);
    }

    /// <param name="slot">Where it lies.</param>
    public JsonArray PackJsonData(int slot)
    {
        var data = new JsonArray(slot.Digits(), DATAVERSION, _idData.Digits(), _uOverlayCnt.Digits(), _nEquitLock.Digits());
        bool gear = _itemData?.isEquipment() == true;
        if (gear)
        {
            data.Add(_uGemSlotCnt.Digits());
            for (int i = 0; i < Sockets; i++)
                data.Add(_arrGem[i].Digits());
            for (int i = 0; i < Properties; i++)
            {
                data.Add(_arrRandomType[i].Digits());
                data.Add(_arrRandomVal[i].ToString("0.0000", CultureInfo.InvariantCulture));
                data.Add(_arrRandomPercent[i].ToString("0.0000", CultureInfo.InvariantCulture));
            }
        }
        data.Add(_uDisappearTime.Digits());
        if (gear)
        {
            foreach (uint times in _arrRandomFlashTimes)
                data.Add(times.Digits());
            data.Add(_unlocked.data.Digits());
            data.Add(_uRightId.Digits());
            data.Add(_uInstanceID.Digits());
        }
        return data;
    }

    /// <summary>Reads a saved thing of this or any older form into this empty one. What no longer exists stays empty.</summary>
    public void UnpackFromJsonData(JsonNode saved, IPlayer? player)
    {
        var data = saved as JsonArray ?? Listed(saved);
        bool numbered = data.ElementAtOrDefault(1)?.GetValueKind() == JsonValueKind.Number;
        int form = numbered ? data[1].As(-1) : 0, at = numbered ? 2 : 1;
        if (form is < 0 or > DATAVERSION)
        {
            Log.Error($"Item版本解包出现问题，已超出可解析版本 version = {data[1].Text()}");
            return;
        }
        (_idData, _uOverlayCnt, _nEquitLock) = (Next().As(0u), Next().As(0u), Next().As(0));
        if (DataManager.Instance().GetItemData(_idData) is not { } row)
        {
            Log.Warn($"无效Item ID:{_idData}");
            Clear();
            return;
        }
        _itemData = row;
        bool gear = row.isEquipment();
        if (gear)
        {
            if (form < DATAVERSION)
            {
                at += 1 - form;
                (player as Player)?.OnOldDemonData(Next().As(0u), Next().As(0f), Next().As(0f)); // enchantments belong to his places now
            }
            _uGemSlotCnt = Next().As(0u);
            for (int i = 0; i < Sockets; i++)
                _arrGem[i] = Next().As(0u);
            at += form == 0 ? 1 : 0;
            for (int i = 0; i < Properties; i++)
                SetProperty(i, Next().As(0u), Next().As(0f), Next().As(0f));
        }
        _uDisappearTime = Next().As(0u);
        for (int i = 0; gear && i < Properties; i++)
            _arrRandomFlashTimes[i] = Next().As(0u);
        if (gear)
            (_unlocked.data, _uRightId, _uInstanceID) = (Next().As(0u), Next().As(0u), Next().As(0u));
        CheckRandomVal();
        if (_uOverlayCnt == 0 || _uOverlayCnt > Math.Max(1, row._uOverlayCnt))
            _uOverlayCnt = 1;
        ReCalaculateAttr(player);

        JsonNode? Next() => at < data.Count ? data[at++] : null;
    }

    /// <summary>The oldest saves give each value by its name.</summary>
    static JsonArray Listed(JsonNode saved)
    {
        string[] names = ["id", "Cnt", "LK", "DT", "DV", "DP", "GSCnt", "G0", "G1", "G2", .. Enumerable.Range(0, Properties).SelectMany(static i => new[] { $"RT{i}", $"RV{i}", $"RP{i}" })];
        return [null, 1, .. names.Select(name => (saved as JsonObject)?[name]?.DeepClone())];
    }

    // A kind of attribute that there is not would break every sum later.
    void SetProperty(int property, uint type, float value, float percent)
    {
        if (type < (uint)eRoleAttr.eRAMax && float.IsFinite(value) && float.IsFinite(percent))
            (_arrRandomType[property], _arrRandomVal[property], _arrRandomPercent[property]) = (type, value, percent);
    }
}
