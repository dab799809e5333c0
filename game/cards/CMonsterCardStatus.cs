using System.Globalization;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The progress of a hero with a card of the monster book.</summary>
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

    /// <summary>True if there are enough pieces for the card.</summary>
    public bool IsWhole => _data is { } card && _nChipNum >= card._nMonstChipNum.data;

    /// <summary>True if the hero still needs pieces, which monsters and films give.</summary>
    public bool IsMissingPieces => _status != _eMonsterCardStatus.GET && !IsWhole;

    /// <summary>True if there are enough pieces, but the card isn't completed yet.</summary>
    public bool CanGet => IsWhole && _status != _eMonsterCardStatus.GET;

    public void Unlock()
    {
        if (_status == _eMonsterCardStatus.LOCK)
            _status = _eMonsterCardStatus.UNLOCK;
    }

    /// <summary>Completes the card, which gives its owner an advantage for good.</summary>
    public void Get()
    {
        if (_status == _eMonsterCardStatus.GET)
            return;
        _status = _eMonsterCardStatus.GET;
        owner.GetRoleRight().AddRight(_data?._uRightID ?? 0, _eRightEvent.Ever);
    }

    public JsonArray PackJsonData() =>
        [DATAVERSION, _uChipID.ToString(CultureInfo.InvariantCulture), _chips.ToString(), ((int)_status).ToString(CultureInfo.InvariantCulture)];

    /// <summary>Reads a saved card. Returns null if the hero hasn't met the monster: the first builds saved those cards too.</summary>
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
