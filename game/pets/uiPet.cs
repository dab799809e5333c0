/*
 * Shows pets on one tab and rides on the other, with a list of entries and the details of the one
 * selected. Refresh is the centre: it settles which tab is on, rebuilds _shownEntries from the
 * hero, then fills the details through ShowEntry and the sum through ShowTotal. The selection is
 * kept as an id, not as an entry, so it survives each rebuild, and SelectedEntry turns it back
 * into an entry. The click handlers start from that entry, and the public methods that open the
 * den go through ShowTab.
 */
namespace Gloamhold;

/// <summary>The den, where the player chooses the hero's pet and ride.</summary>
[Window(eUIGameWndType.eDialogPet)]
public sealed class uiPet : uiGameWnd
{
    const uint TopTierText = 1523;
    const float IdleSeconds = 10; // seconds until a pet or ride dances by itself

    static readonly uint[] _petCurrencies = [Resource.PetFood, Resource.PetBalls, Resource.PetChips], _rideCurrencies = [Resource.RideCoins, Resource.RideGems];

    readonly Widget _name = null!, _about = null!, _needs = null!, _label = null!, _price = null!, _perk = null!;
    readonly Widget _purse = null!, _beside = null!, _skill = null!, _place = null!, _grown = null!, _together = null!, _film = null!, _films = null!;
    readonly Button _choose = null!, _train = null!, _trade = null!;
    readonly Countdown _offer = null!;
    readonly CameraPicture _view = null!;
    readonly ListView _gives = null!, _entries = null!;
    readonly Toggle[] _tabs = null!; // pets, rides

    /// <summary>
    /// Refresh alone fills this, so it has to run before anything calls SelectedEntry, which can't
    /// work on an empty list.
    /// </summary>
    DenEntry[] _shownEntries = [];
    uint _selectedId; // 0 for the pet or ride in use
    uint _requestedRide; // the ride whose ranking was requested last

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () => ShowTab(0)),
        ("rides", () => ShowTab(1)),
        ("young", () => ShowTab(1, 2)),
        ("wanted", () => ShowTab(1, DenEntry.Rides(Hero).Last().Id)),
        ("missing", () => ShowTab(0, DenEntry.Pets(Hero).Last().Id)),
        ("offer", () => ShowSampleOffer(days: 0)),
        ("later", () => ShowSampleOffer(days: 12)),
    ];

    /// <summary>Opens the den and shows a pet, whether the hero has it or not.</summary>
    public void ShowPet(uint id) => ShowTab(0, id);

    /// <summary>Opens the den and shows a ride, whether the hero has it or not; 0 for the one that he rides.</summary>
    public void ScorllToShowRide(uint id) => ShowTab(1, id);

    /// <summary>Lets the next visit begin with the pets, and tells the server how the rides have changed.</summary>
    public override void Hide()
    {
        base.Hide();
        (_tabs[0].On, _selectedId, _requestedRide) = (true, 0, 0);
        // Without a network object the report is skipped.
        Game.Network?.ReportRides();
    }

    public override void Refresh()
    {
        _tabs[1].Active = GameSwitch._rideSwitch && (Hero._dicRide.Count > 0 || _tabs[1].On); // other windows can open this tab before the hero has a ride
        // If the ride switch goes off while the rides are shown, the den falls back to the pets.
        // This comes before the lines below because they read which tab is on.
        if (_tabs[1] is { Active: false, On: true })
            _tabs[0].On = true;
        // Once true it stays true. As HasDenGift is read right after, a look at the pets ends the
        // mark for films at once, while a pet that the hero can pay keeps it lit.
        Hero.HasSeenDen |= _tabs[0].On;
        _tabs[0]["new"].Active = Hero.HasDenGift;
        // Replaced before the count is set, because FillCell looks up its cells in this array by
        // index.
        _shownEntries = [.. _tabs[1].On ? DenEntry.Rides(Hero) : DenEntry.Pets(Hero)];
        _entries.Count = _shownEntries.Length;
        _purse.Text = string.Join("   ", (_tabs[1].On ? _rideCurrencies : _petCurrencies).Select(static id => $"<icon=r{id}>{GameApplication.GetKMBTxt(Hero.GetItemAmount(id))}"));
        ShowEntry(SelectedEntry());
        // Has to follow ShowEntry, since the total gives way to the offer countdown that ShowEntry
        // switches on or off.
        ShowTotal([.. _shownEntries.Where(static entry => entry.Owned)]);
    }

    protected override void OnLaidOut()
    {
        _offer.Ended = Windows.Changed;
        _view.Add(new Dancing(_view, IdleSeconds));
        _entries.FillCell = (index, cell) => _shownEntries[index].Show((Slot)cell, _shownEntries[index] == SelectedEntry(), () => _selectedId = _shownEntries[index].Id);
        foreach (var tab in _tabs)
            tab.Changed = _ =>
            {
                // The id belongs to the tab just left and could match an unrelated entry of the
                // other one, so the selection returns to the pet or ride in use.
                _selectedId = 0;
                Windows.Changed();
            };
    }

    void ShowTab(int tab, uint picked = 0)
    {
        // The tab comes before the picked id because its Changed handler clears _selectedId.
        _tabs[tab].On = true;
        _selectedId = picked;
        Windows.Show(this);
        // Only after showing the window, because the index is sought in the list that Refresh has
        // built.
        _entries.ScrollTo(Array.IndexOf(_shownEntries, SelectedEntry()));
    }

    /// <summary>
    /// Tries the picked id, then the entry in use, then the first one. With _selectedId 0 and a
    /// hero on foot, for example, the first ride is selected.
    /// </summary>
    DenEntry SelectedEntry() => Array.Find(_shownEntries, entry => entry.Id == _selectedId) ?? Array.Find(_shownEntries, static entry => entry.Chosen) ?? _shownEntries[0];

    void ShowEntry(DenEntry entry)
    {
        _view.Stand(entry.Model);
        (_name.Text, _about.Text, _needs["txt"].Text) = (entry.Name, entry.About, entry.HowToGet);
        _gives.Show(entry.Attributes);
        var (seen, all) = Hero.VideosForShards;
        (_film.Active, _films.Text) = (_tabs[0].On && Hero.HasVideoForShards, $"{seen}/{all}");
        _grown.Text = entry.Growth;
        _trade.Active = entry.Price > 0;
        _price.Text = $"{GameApplication.GetKMBTxt(Hero.GetPetChip())}/{entry.Price}";
        _price.RedIf(Hero.GetPetChip() < entry.Price);
        // Reads _trade.Active as set just above: the hint on how to get the pet or ride is left
        // out when it can be bought here.
        _needs.Active = entry.HowToGet.Length > 0 && !_trade.Active;
        (_choose.Active, _choose.Enabled, _train.Active) = (entry.Owned, entry.Choose is not null, entry.Owned);
        _train["txt"].Say(_tabs[0].On ? "@training" : "@temper");
        _label.Say(entry.ButtonText);
        ShowBenefit(_perk, entry.Perk?._icon, entry.Perk is { } perk ? Records.Text(perk._descID) : Records.Text(1330));
        _beside.Active = entry.CompanionBonus.Length > 0;
        ShowBenefit(_beside, "pets", Game.Texts.Format("@besideYou", entry.CompanionBonus));
        _skill.Active = entry.Skill is not null;
        ShowPlace(entry);
        ShowOffer(entry.Offer);
        // The text is composed even without a skill, which does no harm because the line was
        // hidden above. For an entry that the hero lacks, text 1523 is added to the skill's name.
        ShowBenefit(_skill, entry.Skill?._icon, Game.Texts.Format("@labelled", entry.Skill?.getName() + (entry.Owned ? "" : Records.Text(TopTierText)), entry.Skill?.getDesc()));
    }

    void ShowOffer(CPetRechange? offer)
    {
        _offer.Active = offer is not null;
        if (offer is null)
            return;
        // The last second of an offer still counts, hence the + 1. With a start of 1000 and an end
        // of 1500, time 900 gives 100 seconds until it begins, and time 1500 gives 1 second until
        // it ends.
        uint now = Game.GetServerTime();
        (_offer.Sentence, _offer.Remaining) = offer.uStartTime <= now ? ("@petWeekEnds", offer.uEndTime - now + 1) : ("@petWeekBegins", offer.uStartTime - now);
    }

    /// <summary>Shows the total of all owned pets or rides: they all count, not only the chosen one.</summary>
    void ShowTotal(DenEntry[] own)
    {
        // With a single owned entry the total would only repeat that entry's own attributes.
        _together.Active = own.Length > 1 && !_offer.Active;
        var all = new RoleAttr();
        foreach (var entry in own)
            all.Equip(entry.Attributes);
        var gains = AttributeLines.KindsOf(all, other: null).Select(kind => $"<icon={AttributeLines.IconOf(kind)}>{all.GetLine(kind)}");
        _together.Text = Game.Texts.Format("@allTogether", string.Join("  ", gains));
    }

    /// <summary>Shows the place of the hero's ride in its ranking.</summary>
    void ShowPlace(DenEntry entry)
    {
        _place.Active = _tabs[1].On;
        if (!_tabs[1].On)
            return;
        // Refresh can run often, so a ranking is requested only when another ride is shown; Hide
        // resets the id so that the next visit asks again. Without a network the argument isn't
        // evaluated, so _requestedRide stays unchanged and the next refresh tries again.
        if (_requestedRide != entry.Id)
            Game.Network?.RequestRideRank(_requestedRide = entry.Id);
        // A place of 0 is shown as a dash, and a place without a medal gets the general icon.
        int place = Data.GetRideRank(entry.Id, Hero._idPlayer);
        (_place["txt"].Text, _place["icon"].Icon) = (place == 0 ? "–" : place.ToString(), RankLines.MedalOf((uint)place) ?? "ranks");
    }

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain(_tabs[0].On ? "1170" : "80249", _tabs[0].On ? "1171" : "80250");

    void OnClickFilm() => Windows.Of<uiVideo>().Watch(Hero.FindShardForVideo);

    void OnClickPlace() => Windows.Of<uiRideRank>().ShowRanking(SelectedEntry().Id);

    static void ShowBenefit(Widget line, string? icon, string text) => (line["icon"].Icon, line["txt"].Text) = (icon, text);

    /// <summary>
    /// Relies on ShowEntry, which shows this button only for owned entries: both lookups expect the
    /// hero to have the pet or ride.
    /// </summary>
    void OnClickTrain()
    {
        if (_tabs[0].On)
            Windows.Of<uiPetTraining>().Train(Hero.GetPetByPetID(SelectedEntry().Id)!);
        else
            Windows.Of<uiRideCare>().Care(Hero._dicRide[SelectedEntry().Id]);
    }

    void OnClickTrade()
    {
        var kind = Data.GetPetData(SelectedEntry().Id)!;
        // The purchase itself waits for the answer to the question. GetPetByChip then works out
        // the price again, as the offer may have ended meanwhile.
        if (!Hero.Lacks(Resource.PetChips, kind._uChipNum) && Windows.CheckSwitchFunction(GameSwitch._bSwitchPetChip))
            Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipGetPetByPetChip, () => Trade(kind), words: kind.getName());
    }

    void Trade(PetData kind)
    {
        // Selects the bought pet by its id; after a failed purchase the selection stays as it was.
        if (Hero.GetPetByChip(kind))
            _selectedId = kind._id;
    }

    void OnClickChoose()
    {
        var entry = SelectedEntry();
        _selectedId = entry.Id; // a ride stays selected when the hero dismounts
        entry.Choose?.Invoke();
    }

    void ShowSampleOffer(uint days)
    {
        // Picks the first pet with a shard price that the hero lacks. With 0 days the offer has
        // already begun and the countdown runs to its end; with 12 it runs to its beginning.
        uint kind = Data._arrPetData.First(static kind => kind._uChipNum > 0 && !Hero.HasPetType(kind._id))._id, start = Game.GetServerTime() + days * Calendar.Day;
        Data._ListPetRechangeList.Add(new(0, start, start + 5 * Calendar.Day, [kind]));
        Hero.AddPetChip(300);
        ShowTab(0, kind);
    }
}
