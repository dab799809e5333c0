namespace Gloamhold;

// What a new layer brings, and what waits on the next ones.
public sealed partial class uiGame
{
    const float BagDelay = 2; // seconds after the arrival on a layer
    const float SecondsPerNewSlot = .05f;
    const float ShakeDelay = .5f, ShakeInterval = 15, ShakeSeconds = 1.5f;

    readonly Widget _firstPet = null!, _cards = null!, _film = null!, _box = null!, _opened = null!;

    UnlockReveal _unlockReveal = null!;
    GameMap? _lastFilmLayer;
    uint? _deepest;

    /// <summary>The button for the offer on this layer.</summary>
    public Widget GiftBox => _box;

    void ShowOfferButtons()
    {
        _firstPet.Active = !IsFighting && Hero.GetMaxMapLev() < UnlockReveal.FirstPetLayer && Hero._listPet.Count == 0;
        _cards.Active = !IsFighting && !_firstPet.Active;
        _film.Active = !IsFighting && Game.GetGameMap() is { } map && map != _lastFilmLayer && Hero.HasFilmOnLayer(map.Layer);
        _film["txt"].Text = $"+{Data.GetGameConfig()._uAdRewardGem.data}";
        var box = IsFighting || _film.Active || Game.GetGameMap() is not { Race: null } here ? null : Hero.GetLayerOffer(here.Layer);
        (_box.Active, _box["icon"].Icon) = (box is not null, box?._iconMain);
    }

    /// <summary>Shakes the offer on the layer that has the first one, so that the player notices it.</summary>
    void ShakeGiftBox() => _box["icon"].Shake(new(5, 0, 0), ShakeSeconds).Real();

    void OnClickOpenGiftBox()
    {
        if (Hero.GetLayerOffer(Game.GetGameMap()!.Layer) is { } box)
            Windows.Of<uiOffsale>().ShowGiftBox(box._id);
    }

    /// <summary>Shows the gear that waits on a layer ahead. Once the hero has been there, a click takes it.</summary>
    void ShowDepthGift()
    {
        var gift = IsFighting || Game.GetGameMap() is not { Layer: > 1 } ? null : Hero.NextDepthGift;
        _gift.Active = gift is not null;
        if (gift is not var (layer, item))
            return;
        bool ready = Hero.GetMaxMapLev() >= layer;
        _giftSlot.ShowOffered(Item.CreatePreview(item, leastProperties: Player.ColourOfDepthGift(item))); // the colour of gear is the number of its properties
        _giftSlot.Mark("select", ready);
        _giftWhen.Text = ready ? Game.Texts["40090046"] : Game.Texts.Format("40090047", layer);
        if (ready)
            _giftSlot.Clicked = TakeDepthGift;
    }

    void TakeDepthGift()
    {
        if (Hero.TakeDepthGift() is not { } gear)
            return;
        FlyingPrizes.Fly(_giftSlot, _bag, gear._itemData!._icon, 1);
        Windows.Notify?.AddNewItem(gear);
    }

    /// <summary>Announces a new layer by its name, with a monster that is new to the hero, and shows what opens at this depth.</summary>
    void AnnounceLayer(GameMap map)
    {
        _layerShown = map;
        if (Hero._uEnterLevelTimes.data > 1) // on the very first layer the player is told how to walk
            Windows.HintText(map.Race is null && Data.GetNewMonster(map.Layer) is { } newMonster && Hero.GetMonsterCardStatusByChipID(newMonster._uDropChipID) is null
                ? $"{map.Config.Name}\n{Game.Texts.Format("@newTenant", newMonster.getName())}" : map.Config.Name);
        if (_deepest is { } before)
            _unlockReveal.QueueUnlocks(before, Hero.GetMaxMapLev());
        _deepest = Hero.GetMaxMapLev();
        Root.Later("bag", BagDelay, GrowBag);
        _box.Cancel("shake");
        if (map.Layer == Player.FirstOfferLayer)
            _box.Repeat("shake", ShakeDelay, ShakeInterval, ShakeGiftBox);
    }

    /// <summary>Adds new slots to the bag, counted up one by one.</summary>
    void GrowBag()
    {
        uint size = Hero.GetPackageSize();
        bool busy = Game.Run?.Fight is not null || Windows.HasDialog();
        if (Game.Run is null || !busy && !Hero.OpenReachedSlots(bag: true))
            return;
        Root.Later("bag", BagDelay, GrowBag); // there may be more slots, or the hero was busy
        if (busy)
            return;
        Windows.HintText("8079");
        _bag.Repeat("count", 0, SecondsPerNewSlot, () =>
        {
            ShowBagSpace(++size);
            Game.Sound.Interface.Play("count");
            if (size >= Hero.GetPackageSize())
                _bag.Cancel("count");
        });
    }

    void OnClickFirstPet() => Windows.HintText("1164");

    void OnClickFilm()
    {
        _lastFilmLayer = Game.GetGameMap();
        Windows.Of<uiVideo>().Watch(static () => Hero.OnVideoReward(gem: true));
    }
}
