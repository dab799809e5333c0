using System.Globalization;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>How far a hero has come with a card of the monster book.</summary>
public sealed class CMonsterCardStatus(IPlayer owner)
{
    const int DATAVERSION = 1;

    RandomData._INT _chips;

    public uint _uChipID { get; init; }

    public int _nChipNum
    {
        get => _chips.data;
        set => _chips.data = value;
    }

    public _eMonsterCardStatus _status { get; private set; }

    public CMonsterCardData? _data => DataManager.Instance().GetMonsterCardDataByChipID(_uChipID);

    /// <summary>All its pieces are there.</summary>
    public bool IsWhole => _data is { } card && _nChipNum >= card._nMonstChipNum.data;

    /// <summary>Pieces of it are still of use: beaten monsters leave some, and films bring them.</summary>
    public bool IsMissingPieces => _status != _eMonsterCardStatus.GET && !IsWhole;

    /// <summary>It waits to be completed.</summary>
    public bool CanGet => IsWhole && _status != _eMonsterCardStatus.GET;

    public void Unlock()
    {
        if (_status == _eMonsterCardStatus.LOCK)
            _status = _eMonsterCardStatus.UNLOCK;
    }

    /// <summary>Completes it, which gives its owner an advantage for ever.</summary>
    public void Get()
    {
        if (_status == _eMonsterCardStatus.GET)
            return;
        _status = _eMonsterCardStatus.GET;
        owner.GetRoleRight().AddRight(_data?._uRightID ?? 0, _eRightEvent.Ever);
    }

    public JsonArray PackJsonData() =>
        [DATAVERSION, _uChipID.ToString(CultureInfo.InvariantCulture), _chips.ToString(), ((int)_status).ToString(CultureInfo.InvariantCulture)];

    /// <summary>Null for one whom he hasn't met: the first builds listed them too.</summary>
    public static CMonsterCardStatus? UnpackFromJsonData(JsonNode? data, IPlayer owner)
    {
        var saved = data as JsonArray ?? [];
        var card = new CMonsterCardStatus(owner) { _uChipID = saved.ElementAtOrDefault(1).As(0u), _nChipNum = saved.ElementAtOrDefault(2).As(0) };
        var status = (_eMonsterCardStatus)saved.ElementAtOrDefault(3).As(0);
        if (status == _eMonsterCardStatus.LOCK && card._nChipNum == 0)
            return null;
        if (status == _eMonsterCardStatus.GET)
            card.Get();
        else
            card.Unlock();
        return card;
    }
}
