/*
 * Opens the details of a player who was clicked in a ranking or on a podium. Open takes the build
 * from the PlayerInfo or requests it, and ShowPlayer reads it into _player and shows the window.
 * Refresh then follows the toggles in _pages and lets ShowHero, ShowPet or ShowRide fill the
 * widgets, most of which the three pages share. _info keeps what the ranking or the server sent,
 * such as name, town and id, while _player holds what the build contains.
 */
namespace Gloamhold;

/// <summary>Shows a rival with his gear, attributes, pets and rides.</summary>
[Window(eUIGameWndType.eDialogPlayerView)]
public sealed class uiPlayerView : uiGameWnd
{
    const float FigureHeight = .7f, NarrowStageWidth = 404, WideStageWidth = 634, TallListHeight = 238, ShortListHeight = 76;

    readonly Widget _title = null!, _face = null!, _about = null!, _level = null!, _power = null!, _stage = null!, _gear = null!, _perk = null!, _place = null!;
    readonly Toggle[] _pages = null!;
    readonly CameraPicture _view = null!;
    readonly ProgressBar _growth = null!;
    readonly Slot _artifact = null!;
    readonly Slot[] _worn = null!;
    readonly ListView _attributes = null!, _companions = null!;

    PlayerInfo _info = new();
    PlayerInfo? _wanted; // the player whom the last click was meant for; his build may still be on its way
    PvpPlayer? _player;
    /// <summary>
    /// Pets and rides share _pickedCompanion, so it only has a meaning together with the current
    /// page.
    /// </summary>
    uint _pickedCompanion, _requestedRide; // the id of the chosen pet or ride, 0 for the first; and the ride whose ranking was requested last

    public override int Floor => 1;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => ShowSample(0)), ("pets", () => ShowSample(1)), ("rides", () => ShowSample(2))];

    /// <summary>Shows a player as soon as his build is loaded, unless another dialog is open by then. The hero himself has a window of his own.</summary>
    public static void Open(PlayerInfo player)
    {
        // Remembered now, to be compared when the answer arrives, which may be much later.
        var openDialog = Windows.Dialog;
        var view = Windows.Of<uiPlayerView>();
        // Set on every path, even for the hero himself, so that a late answer to an earlier click
        // no longer matches.
        view._wanted = player;
        if (RankLines.IsHero(player))
            Windows.Show<uiPlayerInfo>();
        else if (player._playerdata.Length > 0)
            view.ShowPlayer(player);
        else if (Game.Network is null)
            TellUnavailable();
        else if (RankLines.IsNeighbour(player))
            Game.Network.RequestPlayerInfo(player._idPlayer, ShowIfUndisturbed, TellUnavailable);
        else
            Game.Network.RequestWorldPlayerInfo(player._idPlayer, player._serverid, ShowIfUndisturbed, TellUnavailable);

        void ShowIfUndisturbed(PlayerInfo loaded)
        {
            // If the player clicks A and then B before A's build arrives, _wanted is B and the
            // answer for A is dropped. The same happens if he has opened or closed a dialog
            // meanwhile.
            if (Windows.Dialog == openDialog && view._wanted == player)
                view.ShowPlayer(loaded);
        }
    }

    /// <summary>Shows a player whose build is loaded.</summary>
    public void ShowPlayer(PlayerInfo player)
    {
        // Read returns null for a missing or damaged build. _player is then null too, which makes
        // Refresh return early, and the window isn't shown.
        _player = PvpPlayer.Read(player._playerdata);
        if (_player is null)
        {
            TellUnavailable();
            return;
        }
        (_info, _pickedCompanion, _requestedRide, _pages[0].On) = (player, 0, 0, true);
        Windows.Show(this);
    }

    public override void Refresh()
    {
        if (_player is not { } player)
            return;
        // Some answers contain only the build, so its name fills in for an empty one. Names are
        // escaped because the text is read as markup.
        _title.Text = Markup.Escape(_info._name.Length > 0 ? _info._name : player.GetName());
        _face.ShowFace(Data.GetHeaderBoard(player._uFace, isFace: true), Data.GetHeaderBoard(player._uFrame, isFace: false)); // from the build, because some answers of the server contain nothing else
        (_pages[1].Active, _pages[2].Active) = (player._listPet.Count > 0, player._dicRide.Count > 0);
        _gear.Active = _pages[0].On;
        _companions.Active = !_gear.Active;
        _artifact.Active = _gear.Active && player._Artifact?._data is not null;
        (_stage.Width, _attributes.Height) = _gear.Active ? (NarrowStageWidth, TallListHeight) : (WideStageWidth, ShortListHeight);
        // Switched off first, because a page only turns on what it needs: the pet page may show
        // the perk, the ride page also growth and place, and the gear page none of them.
        _perk.Active = _place.Active = _growth.Active = false;
        if (_gear.Active)
            ShowHero(player);
        else if (_pages[1].On)
            ShowPet(player);
        else
            ShowRide(player);
    }

    protected override void OnLaidOut()
    {
        _view.Add(new Dancing(_view, patience: float.PositiveInfinity));
        foreach (var page in _pages)
            page.Changed = _ =>
            {
                // An id picked among the pets means nothing among the rides, so each change of
                // page starts again with the first companion.
                _pickedCompanion = 0;
                Windows.Changed();
            };
    }

    void ShowSample(int page)
    {
        Hero.OnGetPet(Data._arrPetData.First()._id);
        Hero.OnGetRide(Data._dicRideData.Keys.First());
        ShowPlayer(new() { _name = "Tilda Teapot", _serverid = Hero._idServer, _idPlayer = 1007, _uFace = 4, _uFrame = 24, _playerdata = Hero.PackToJsonData(bSynch: true) });
        // ShowPlayer has just set _info, so it can stand here. It is the second entry of the
        // ranking, behind an empty one, which gives the ride page a place to show.
        Data._dicRideRank[Hero._dicRide.Keys.First()] = [new(), _info];
        // Must follow ShowPlayer, which always goes back to the first page.
        _pages[page].On = true;
        Windows.Show(this);
    }

    void ShowHero(PvpPlayer player)
    {
        player.Dress(_view.Stand(player.GetViewModel(), FigureHeight));
        _level.Text = Phrases.Level(player.GetLevel());
        // Both numbers are needed; if the answer has no town or no id, the line stays empty.
        _about.Text = _info is { _serverid: not 0, _idPlayer: not 0 } ? $"{Records.Text(9940011)}{_info._serverid}#{_info._idPlayer}" : "";
        // The power that was sent wins; if it is 0, it is calculated from the build.
        _power.Text = GameApplication.GetWholeTxt(_info._combat > 0 ? _info._combat : player.GetFightVaule());
        foreach (var (place, slot) in _worn.Index())
        {
            slot.ShowWorn(player, place);
            // These lines adjust what ShowWorn has set up, so they come after it.
            slot.Mark("levlimit", ""); // these two marks compare the gear with the player's own hero
            slot.Mark("better", false);
            slot.Enabled = slot.Clicked is not null;
        }
        _attributes.ShowAbilities(player);
        // Refresh has already hidden the slot in this case, so there is nothing to fill.
        if (player._Artifact is not { _data: { } kind } artifact)
            return;
        _artifact.Show(kind, artifact._order, artifact);
        _artifact.Clicked = () => Windows.ShowArtifactDescInfo(kind, artifact._order, artifact, player);
    }

    void ShowPet(PvpPlayer player)
    {
        var pets = player._listPet.Where(static pet => pet._data is not null).ToArray();
        // The id 0, or one that this player doesn't have, falls back to the first pet.
        var shown = Array.Find(pets, pet => pet._idPetData == _pickedCompanion) ?? pets[0];
        var gives = shown.GetRoleAttr(JustCurrentStar: false);
        _view.Stand(shown._data!._strPrefab);
        // Colour levels count from 0 but are shown from 1, so level 0 appears as tier 1.
        _level.Text = Game.Texts.Format("@tierAndStar", shown.GetColorLev() + 1, shown.GetStar());
        _about.Text = shown._data.getName();
        _power.Text = GameApplication.GetWholeTxt(IPlayer.CalaculateFightValue(gives, bEquipment: false));
        _attributes.Show(gives);
        ShowPerk(shown._data._idRight);
        ShowCompanions([.. pets.Select(static pet => (pet._idPetData, pet._data!._strIcon, pet.GetColorLev(), false))], shown._idPetData);
    }

    void ShowRide(PvpPlayer player)
    {
        var shown = player._dicRide.GetValueOrDefault(_pickedCompanion) ?? player._dicRide.Values.First();
        // A ride has one model for each step, so the current step picks the looks of the figure.
        _view.Stand(shown._data._prefab[shown.GetCurStep()]);
        _level.Text = DenEntry.StepName(shown.GetCurStep());
        _about.Text = shown._data.GetName();
        _power.Text = GameApplication.GetWholeTxt(shown.GetFightVal());
        var gives = shown.GetRoleAttr();
        // The ride page replaces the filler of the shared list, because its lines show the current
        // value and the maximum, such as "30/50", instead of the plain attribute.
        _attributes.FillCell = (i, line) =>
        {
            AttributeLines.Fill(line, (eRoleAttr)shown._data._init[i].Kind, gives);
            line["val"].Text = $"{shown._attr[i].data}/{shown._data._nAttrMax[i]}";
        };
        _attributes.Count = RideData.AttributeCount;
        _growth.Active = true;
        _growth.Jump(shown.Growth);
        ShowPlace(shown._id);
        ShowPerk(shown._data._uRight);
        ShowCompanions([.. player._dicRide.Values.Select(static ride => (ride._id, ride._data._icon, ride.GetCurStep(), ride._data._isSpecial))], shown._id);
    }

    /// <summary>Shows the place of a ride in the town's ranking, if the rival comes from the same town as the hero.</summary>
    void ShowPlace(uint ride)
    {
        // Without this check, each Refresh of the same ride would send another request. The place
        // is read from the data at hand, so it can appear at a later Refresh, once the ranking has
        // arrived.
        if (_requestedRide != ride)
            Game.Network?.RequestRideRank(_requestedRide = ride);
        // A rival from another town gets 0, which hides the place. Places 1 to 3 have medals; from
        // 4 on, MedalOf returns null and the general icon is used.
        int place = RankLines.IsNeighbour(_info) ? Data.GetRideRank(ride, _info._idPlayer) : 0;
        (_place.Active, _place["txt"].Text, _place["icon"].Icon) = (place > 0, place.ToString(), RankLines.MedalOf((uint)place) ?? "ranks");
    }

    void ShowPerk(uint[] rights)
    {
        // Only the first right is shown. An empty array gives null, which hides the perk.
        var perk = rights is [var first, ..] ? Data.GetRightData(first) : null;
        (_perk.Active, _perk["icon"].Icon, _perk["txt"].Text) = (perk is not null, perk?._icon, Records.Text(perk?._descID ?? 0));
    }

    void ShowCompanions((uint Id, string Icon, int Level, bool Special)[] all, uint shown)
    {
        // The filler captures this list and the shown id, so it is replaced at each call, before
        // the count is set.
        _companions.FillCell = (index, cell) =>
        {
            var (slot, companion) = ((Slot)cell, all[index]);
            slot.Empty();
            (slot.Picture, slot.Level, slot.Frame) = (companion.Icon, companion.Level, companion.Special ? ItemSlots.SpecialFrame : 0);
            slot.Mark("select", companion.Id == shown);
            slot.Clicked = () => _pickedCompanion = companion.Id;
        };
        _companions.Count = all.Length;
    }

    static void TellUnavailable() => Windows.HintText("@rivalUnseen", bad: true);
}
