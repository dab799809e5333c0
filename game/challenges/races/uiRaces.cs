/*
 * Lists the races by the layer that unlocks them. Refresh rebuilds _all and sets the number of
 * cells, and the list then calls Show with a race and a cell to fill. An open race gets its
 * record, chests and run button, a locked one only a hint at what opens it.
 */
namespace Gloamhold;

/// <summary>The list of the races against the clock, with the hero's records and the chests of each race.</summary>
public sealed class uiRaces : uiGameWnd
{
    readonly ListView _races = null!;
    readonly Widget _stars = null!;

    readonly List<SpecialLevelData> _all = [];

    public override void Show()
    {
        base.Show();
        // Checked at each opening, and skipped when there is no network.
        Game.Network?.CheckRaceReset();
    }

    public override void Refresh()
    {
        _all.Clear();
        _all.AddRange(Data._dicSpecialLevelData.Values.OrderBy(static race => race._uUnlockLevel));
        // The cells index into _all, so it has to be filled and sorted first.
        _races.Count = _all.Count;
        _stars.Text = $"{_all.Sum(static race => race.GetStar(Hero.GetRaceRecord(race)))}/{_all.Sum(static race => race._uTartget.Length)}";
    }

    protected override void OnLaidOut() => _races.FillCell = (index, cell) => Show(_all[index], cell);

    void Show(SpecialLevelData race, Widget cell)
    {
        bool open = Hero.CanEnterRace(race);
        uint best = Hero.GetRaceRecord(race);
        cell.Skin = open ? "card" : "carddim";
        cell["icon"].Icon = Data.GetItemData(Race.PrizeIdOf(race))?._icon;
        cell["icon"].Grey = !open;
        cell["name"].TextId = race._uLevelName.ToString();
        cell["hint"].TextId = race._uTargetNameID.ToString();
        (cell["best"].Active, cell["prizes"].Active, cell["run"].Active, cell["lock"].Active) = (open, open, open, !open);
        // Without a record, the line gives the time limit instead.
        cell["best"].Text = best > 0 ? Game.Texts.Format("@raceBest", Race.FormatResult(best)) : Game.Texts.Format("@raceSeconds", race._uLevelTime);
        string opens = Game.Texts.Format("1061008", race._uUnlockLevel);
        cell["lock/txt"].Text = opens;
        cell["lock"].Clicked = () => Windows.HintText(opens, bad: true);
        // The prizes and the run button of a locked race are already inactive, so they need no
        // filling.
        if (!open)
            return;
        RacePrizes.Show([.. cell["prizes"].Children.OfType<Widget>()], race);
        cell["run"].Clicked = () =>
        {
            Windows.CloseDialogs();
            Game.EnterRace(race);
        };
    }
}
