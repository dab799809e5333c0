namespace Gloamhold;

/// <summary>Shows the three stars of a race with their chests in a window.</summary>
static class RacePrizes
{
    public static void Show(IReadOnlyList<Widget> places, SpecialLevelData race)
    {
        var game = GameApplication.Instance;
        var hero = game.GetPlayer()!;
        int stars = race.GetStar(hero.GetRaceRecord(race));
        for (int i = 0; i < places.Count; i++)
        {
            var (place, chest) = (places[i], i);
            (bool taken, bool waits) = (hero.HasTakenPrize(race, i), hero.CanTakePrize(race, i));
            (place["star"].Grey, place["star"].Alpha) = (stars <= i, stars > i ? 1 : .5f);
            place["txt"].Text = Race.FormatResult(race._uTartget[i]);
            (place["done"].Active, place["new"].Active, place["chest"].Alpha) = (taken, waits, taken ? .5f : 1);
            place.Skin = waits ? "gold" : "card";
            place.Clicked = () => Open(race, chest);
        }
    }

    static void Open(SpecialLevelData race, int chest)
    {
        var game = GameApplication.Instance;
        if (game.GetPlayer()!.TakePrize(race, chest) is not { Count: > 0 } prizes)
        {
            game.Windows.Of<uiRacePrize>().ShowChest(race, chest);
            return;
        }
        game.Windows.Of<uiGetTips>().ShowRewards(prizes);
    }
}
