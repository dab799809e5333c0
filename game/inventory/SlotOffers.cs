namespace Gloamhold;

/// <summary>Offers more slots for the bag and the storage.</summary>
static class SlotOffers
{
    /// <summary>Fills a button of the template "moreplaces". It is hidden once the hero has all slots.</summary>
    /// <param name="bag">True for the bag, false for the storage.</param>
    public static void OfferMoreSlots(this Button line, bool bag)
    {
        var (hero, texts) = (GameApplication.Instance.GetPlayer()!, GameApplication.Instance.Texts);
        var next = hero.GetNextSlots(bag);
        line.Active = next is not null;
        if (next is not var (layer, price))
            return;
        // Items wait for room where new ones go: in the dungeon for the bag, at home for the storage.
        line["txt"].Text = hero.SlotsMissing is > 0 and var waitingItems && bag == GameApplication.Instance.IsInGame ? texts.Format(bag ? "@waitAtHome" : "@thingsWait", waitingItems, Player.SlotsPerStep)
            : layer > 0 ? texts.Format("@placesLater", Player.SlotsPerStep, layer) : texts.Format("@placesNow", Player.SlotsPerStep);
        line["price"].ShowPrice(Resource.Gems, price);
        line.Clicked = () => AskToBuySlots(bag);
    }

    /// <summary>Shows a slot that the player can buy.</summary>
    public static void OfferSlot(this Slot slot, bool bag)
    {
        slot.Mark("slotlock");
        slot.Clicked = () => AskToBuySlots(bag);
    }

    static void AskToBuySlots(bool bag)
    {
        var (windows, hero) = (uiManager.Instance, GameApplication.Instance.GetPlayer()!);
        if (hero.GetNextSlots(bag) is not var (layer, price))
            return;
        var question = new TipLook(bag ? "1191001" : "1191000", layer > 0 ? "8075" : "@morePlaces", TipAnswer.Price);
        windows.Of<uiTip>().Ask(question, () =>
        {
            if (hero.BuyPlaces(bag))
                windows.HintText(bag ? "8079" : "8078");
        }, price: price, words: [layer, price]);
    }
}
