/*
 * Fills one card per star of a race and wires its click. The stars come from comparing the hero's
 * record with the race's targets, while taken and openable come from the player object for each
 * chest. A click runs Open, which tries to take the prize and falls back to a preview of the
 * chest.
 */
namespace Gloamhold;

/// <summary>Shows the three stars of a race with their chests in a window.</summary>
static class RacePrizes
{
    public static void Show(IReadOnlyList<Widget> cards, SpecialLevelData race)
    {
        var game = GameApplication.Instance;
        var hero = game.GetPlayer()!;
        int stars = race.GetStar(hero.GetRaceRecord(race));
        for (int i = 0; i < cards.Count; i++)
        {
            // The copy in chest is fixed per turn; a click that captured i would see its final
            // value, cards.Count.
            var (card, chest) = (cards[i], i);
            (bool taken, bool canOpen) = (hero.HasTakenPrize(race, i), hero.CanTakePrize(race, i));
            (card["star"].Grey, card["star"].Alpha) = (stars <= i, stars > i ? 1 : .5f);
            card["txt"].Text = Race.FormatResult(race._uTartget[i]);
            (card["done"].Active, card["new"].Active, card["chest"].Alpha) = (taken, canOpen, taken ? .5f : 1);
            card.Skin = canOpen ? "gold" : "card";
            card.Clicked = () => Open(race, chest);
        }
    }

    static void Open(SpecialLevelData race, int chest)
    {
        var game = GameApplication.Instance;
        // Null and an empty list both mean that nothing was taken.
        if (game.GetPlayer()!.TakePrize(race, chest) is not { Count: > 0 } prizes)
        {
            game.Windows.Of<uiRacePrize>().ShowChest(race, chest);
            return;
        }
        game.Windows.Of<uiGetTips>().ShowRewards(prizes);
    }
}
