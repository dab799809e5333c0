namespace Gloamhold;

/// <summary>Offers more slots for the bag and the storage.</summary>
static class MorePlaces
{
    /// <summary>Fills a button of the template "moreplaces". It is hidden once the hero has all slots.</summary>
    /// <param name="bag">True for the bag, false for the storage.</param>
    public static void OfferPlaces(this Button line, bool bag)
    {
        var (hero, texts) = (GameApplication.Instance.GetPlayer()!, GameApplication.Instance.Texts);
        var next = hero.GetNextPlaces(bag);
        line.Active = next is not null;
        if (next is not var (layer, price))
            return;
        line["txt"].Text = hero.Homeless is > 0 and var things && bag == GameApplication.Instance.IsInGame ? texts.Format(bag ? "@waitAtHome" : "@thingsWait", things, Player.PlacesAtOnce)
            : layer > 0 ? texts.Format("@placesLater", Player.PlacesAtOnce, layer) : texts.Format("@placesNow", Player.PlacesAtOnce);
        line["price"].ShowPrice(Resource.Gems, price);
        line.Clicked = () => Ask(bag);
    }

    /// <summary>Shows a slot that the player can buy.</summary>
    public static void OfferPlace(this Slot slot, bool bag)
    {
        slot.Mark("slotlock");
        slot.Clicked = () => Ask(bag);
    }

    static void Ask(bool bag)
    {
        var (windows, hero) = (uiManager.Instance, GameApplication.Instance.GetPlayer()!);
        if (hero.GetNextPlaces(bag) is not var (layer, price))
            return;
        var question = new TipLook(bag ? "1191001" : "1191000", layer > 0 ? "8075" : "@morePlaces", TipAnswer.Price);
        windows.Of<uiTip>().Ask(question, () =>
        {
            if (hero.BuyPlaces(bag))
                windows.HintText(bag ? "8079" : "8078");
        }, price: price, words: [layer, price]);
    }
}
