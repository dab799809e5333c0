using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The row of what he has, over what he can claim. What he claims flies there.</summary>
static class Purses
{
    public static void Show(Widget purses, Player hero)
    {
        purses["row/energy/txt"].Text = $"{hero.GetEnergy()}/{hero.GetEnergyMax()}";
        purses["row/gold/txt"].Text = GameApplication.GetKMBTxt(hero.GetMoney());
        purses["row/gems/txt"].Text = GameApplication.GetKMBTxt(hero.GetGem());
    }

    /// <summary>Lets something fly from its place to where he keeps it.</summary>
    public static void Take(Widget purses, Widget from, uint id, long count) =>
        Prizes.Fly(from, purses[id switch { Resource.Energy => "row/energy", Resource.Gold => "row/gold", Resource.Gems => "row/gems", _ => "bag" }], DataManager.Instance().GetItemData(id)!._icon, count);
}
