/*
 * Shows one race's ranking and lets the player step through the open races. Open, Show and the two
 * arrows all lead to ShowRanking, which stores the race, requests a ranking if the stored one has
 * expired, and reports a change. Refresh then takes the list from DataManager into _best, from
 * which the podium, the lines below it and their places are all drawn.
 */
namespace Gloamhold;

/// <summary>This week's ranking of a race, with the hero's own place.</summary>
[Window(eUIGameWndType.eDialogSpecialLevelRank)]
public sealed class uiRaceRank : uiGameWnd
{
    readonly Widget _name = null!, _me = null!, _nobody = null!;
    readonly Widget[] _podium = null!;
    readonly ListView _lines = null!;
    readonly Countdown _left = null!;

    SpecialLevelData? _race;
    List<PlayerInfo> _best = []; // the heroes in the list; the data may be newer by now

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => Example(8)),
        ("nobody", () => Example(0)),
    ];

    /// <summary>
    /// Built at first access and then kept, since a field initialiser could not read _podium.
    /// </summary>
    Podium Podium => field ??= new(_podium);

    /// <summary>The races open to the hero, ordered by the layer that opens them. The first race is always included.</summary>
    static SpecialLevelData[] OpenRaces => [.. Data._dicSpecialLevelData.Values.OrderBy(static race => race._uUnlockLevel).Where(static (race, i) => i == 0 || Hero.CanEnterRace(race))];

    public override void Show()
    {
        base.Show();
        // Keeps the race chosen last while the hero may enter it, otherwise takes the open race
        // with the highest unlock layer.
        ShowRanking(_race is not null && Hero.CanEnterRace(_race) ? _race : OpenRaces[^1]);
    }

    public void Open(SpecialLevelData race)
    {
        _race = race;
        Windows.Show(this);
    }

    void OnClickPrevious() => SwitchRace(-1);

    void OnClickNext() => SwitchRace(1);

    void SwitchRace(int by)
    {
        var races = OpenRaces;
        // Adding the length keeps the step back from the first race positive: with 4 races, (0 - 1
        // + 4) % 4 = 3, the last one.
        ShowRanking(races[(Array.IndexOf(races, _race) + by + races.Length) % races.Length]);
    }

    /// <summary>Shows the ranking of a race, and requests a new one if it is too old.</summary>
    void ShowRanking(SpecialLevelData race)
    {
        _race = race;
        _lines.ScrollPosition = 0;
        AskServer((network, failed) =>
        {
            if (!Network.IsStillValid(Data._dicRaceRankUntil.GetValueOrDefault(race._id)))
                network.RequestRaceRank(race, failed);
        });
        Windows.Changed();
    }

    public override void Refresh()
    {
        if (_race is not { } race)
            return;
        // The list is held here so that the number of lines and their contents come from the same
        // ranking.
        _best = Data._dicSpecialLevelPlayInfo.GetValueOrDefault(race._id, []);
        _name.TextId = race._uLevelName.ToString();
        Podium.Show(_best, static one => Race.FormatResult(one._keyvalue));
        _lines.Count = Math.Max(0, _best.Count - RankLines.PodiumPlaces);
        var record = Hero.GetSpecialRecordInfo(race._id);
        uint now = Game.GetServerTime(), score = record?._curBestRecord.data ?? 0;
        _nobody.Say(IsServerSilent ? "@ranksNobody" : "@raceNobody");
        // An empty list proves nothing while an answer is awaited, so the message needs a silent
        // server or a ranking that is still valid.
        _nobody.Active = _best.Count == 0 && (IsServerSilent || Network.IsStillValid(Data._dicRaceRankUntil.GetValueOrDefault(race._id)));
        ShowRunner(_me, RankLines.MakeHeroEntry(Hero), record?._rank.data ?? 0, score > 0 ? Race.FormatResult(score) : Game.Texts["@raceNoPlace"]);
        // A server time of 0 gives no countdown, instead of one that spans the whole end time.
        _left.Remaining = now == 0 ? 0 : Player.GetEndTime("week") + 1 - now;
    }

    protected override void OnLaidOut() => _lines.FillCell = (index, line) =>
    {
        var one = _best[index + RankLines.PodiumPlaces];
        ShowRunner(line, one, (uint)index + RankLines.PodiumPlaces + 1, Race.FormatResult(one._keyvalue));
    };

    void ShowRunner(Widget line, PlayerInfo runner, uint place, string score)
    {
        RankLines.Show(line, runner, place, score);
        line["icon"].Icon = Data.GetItemData(Race.PrizeIdOf(_race!))?._icon;
    }

    void Example(int runners)
    {
        _race = OpenRaces[0];
        Data._dicSpecialLevelPlayInfo[_race._id] =
            [.. SamplePlayers.Make(runners, static (one, i) => (one._keyvalue, one._playerdata) = (2400 - i * 31, Hero.PackToJsonData(bSynch: true)))];
        // Marks the sample as valid for a minute, so that ShowRanking has no reason to request a
        // real ranking over it.
        Data._dicRaceRankUntil[_race._id] = Game.GetServerTime() + Calendar.Minute;
        Windows.Show(this);
    }
}
