/*
 * Previews one chest of a race. ShowChest stores the race and the chest before it shows the
 * window, because both Refresh and the cells read them.
 */
namespace Gloamhold;

/// <summary>Shows the prizes in a star's chest, and the result that the star requires.</summary>
public sealed class uiRacePrize : uiGameWnd
{
    readonly Widget _need = null!;
    readonly ListView _items = null!;

    SpecialLevelData _race = null!;
    int _chest;

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => ShowChest(Data._dicSpecialLevelData.Values.First(), 2))];

    public void ShowChest(SpecialLevelData race, int chest)
    {
        (_race, _chest) = (race, chest);
        Windows.Show(this);
    }

    public override void Refresh()
    {
        _need.Text = Game.Texts.Format(Hero.HasTakenPrize(_race, _chest) ? "@racePrizeTaken" : "@racePrizeNeeds", Race.FormatResult(_race._uTartget[_chest]));
        _items.Count = _race._dicItemInfo[_chest].Count;
    }

    /// <summary>
    /// The delegate is set once but reads both fields at each call, so it serves whichever chest
    /// was chosen last.
    /// </summary>
    protected override void OnLaidOut() => _items.FillCell = (index, cell) => ((Slot)cell).Show(_race._dicItemInfo[_chest][index]);
}
