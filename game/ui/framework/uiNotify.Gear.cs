namespace Gloamhold;

// New gear that is better than what the hero wears: it is offered, and the player can wear it at once.
public sealed partial class uiNotify
{
    const float OfferSeconds = 10, OfferReadSeconds = .6f;
    const float OfferAtEdge = -12, OfferBesidePad = -244; // units from the right

    readonly Widget _uiNewGetItem = null!;
    readonly Slot _newItem = null!;

    readonly List<Item> _waitingGear = [];
    Item? _offered, _lastOffered; // the gear on offer, and the one that was there just before
    float _offerSecondsLeft;

    /// <summary>Offers new gear, if it is better than what the hero wears.</summary>
    public void AddNewItem(Item it)
    {
        if (it._itemData is not { } data || data._uUseLimitLevel > Hero.GetLevel() || !ItemSlots.IsBetter(it))
            return;
        _waitingGear.Add(it.Clone(Hero)); // a copy, because the item itself may be moved, as into the storage
        if (_offered is null)
            OfferNext();
    }

    void UpdateOffer(bool hadDialog, bool hasDialog)
    {
        _uiNewGetItem.Active = _offered is not null && !IsFighting && !hasDialog && !Windows.Of<uiHelp>().IsAboutOther(_uiNewGetItem);
        _uiNewGetItem.Position = _uiNewGetItem.Position with { X = Game.Run is not null && Hero.Control == HeroControl.FixedPad ? OfferBesidePad : OfferAtEdge };
        if (_uiNewGetItem.Active && ((_offerSecondsLeft -= Scene.Clock.RealDelta) <= 0 || hadDialog && FindBetter(_offered) is null))
            PostponeOffer();
    }

    /// <summary>Returns an item from the bag if it is still there and better than what the hero wears; null if not.</summary>
    static Item? FindBetter(Item? found) => found is not null && ItemSlots.IsBetter(found) && Hero.GetItemPackage() is var bag && bag.FindSameItemSlot(found) is >= 0 and var place ? bag.GetItemByIdx(place) : null;

    /// <summary>Puts the gear that the player hasn't answered behind all others.</summary>
    void PostponeOffer()
    {
        _waitingGear.Add(_offered!);
        _lastOffered = _offered;
        OfferNext();
        if (_offered is null || _offered == _lastOffered)
            _lastOffered = null;
    }

    /// <summary>Returns the gear that a click is meant for. Right after a change that is the one that was there before.</summary>
    Item? GetAnsweredGear() => _lastOffered is not null && _offerSecondsLeft > OfferSeconds - OfferReadSeconds ? _lastOffered : _offered;

    void OfferNext()
    {
        _offered = null;
        while (_offered is null && _waitingGear.Count > 0)
        {
            _offered = FindBetter(_waitingGear[0]) is null ? null : _waitingGear[0];
            _waitingGear.RemoveAt(0);
        }
        if (_offered is null)
            return;
        _newItem.Show(_offered);
        _newItem.Clicked = ShowOfferedGear;
        _offerSecondsLeft = OfferSeconds;
    }

    /// <summary>Opens the details of the gear on offer, with all that can be done with items in the bag.</summary>
    void ShowOfferedGear()
    {
        if (FindBetter(GetAnsweredGear()) is { } gear)
            Windows.ShowItemDescInfo(gear);
    }

    void OnClickEquip()
    {
        var meant = GetAnsweredGear();
        if (FindBetter(meant) is { } gear)
            Hero.Wear(gear);
        EndOffer(meant);
    }

    void OnClickSkip() => EndOffer(GetAnsweredGear());

    /// <summary>Ends the offer that the player has answered. One that he hasn't seen yet stays.</summary>
    void EndOffer(Item? answered)
    {
        if (answered == _offered || FindBetter(_offered) is null)
            OfferNext();
        else
            _waitingGear.Remove(answered!);
        _lastOffered = null;
    }
}
