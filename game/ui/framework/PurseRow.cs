namespace Gloamhold;

/// <summary>The row with the hero's energy, gold, gems and bag, above prizes that can be claimed.</summary>
static class PurseRow
{
    public static void Show(Widget purses, Player hero)
    {
        purses["energy/txt"].Text = $"{hero.GetEnergy()}/{hero.GetEnergyMax()}";
        purses["gold/txt"].Text = GameApplication.GetKMBTxt(hero.GetMoney());
        purses["gems/txt"].Text = GameApplication.GetKMBTxt(hero.GetGem());
        bool away = GameApplication.Instance.IsInGame; // in the town things go into the storage
        purses["bag"].Children.OfType<Widget>().First().Icon = away ? "bag" : "storage";
        purses["bag/txt"].Text = away ? $"{hero.GetItemPackage().GetFillItemSlotAmount(bItemPackage: true, bIncludeConsumeType: true)}/{hero.GetPackageSize()}" : $"{hero.StorageSlotsUsed}/{hero.GetStorePackageSize()}";
    }

    /// <summary>Lets a claimed prize fly to the part of the row that counts it.</summary>
    public static void FlyPrize(Widget purses, Widget from, uint id, long count)
    {
        string purse = id switch { Resource.Energy => "energy", Resource.Gold => "gold", Resource.Gems => "gems", _ => "bag" };
        FlyingPrizes.Fly(from, purses[purse], DataManager.Instance().GetItemData(id)!._icon, count);
    }
}
