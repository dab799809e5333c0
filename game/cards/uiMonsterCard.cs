/*
 * Shows a grid of cards under a filter, with the details of one selected card beside it. Refresh
 * settles the filter, fills _shown and the grid, and hands the card from SelectedCard to ShowCard.
 * The selection is kept only as _selectedPieceId, and SelectedCard works out the card from it anew
 * at each call, so the grid's mark, the details and the buttons agree. Completing a card is left
 * to the hero; this window only asks for it and shows the result.
 */
namespace Gloamhold;

/// <summary>The album of monster cards: how many pieces the hero has of each, and what the complete card gives.</summary>
[Window(eUIGameWndType.eDialogMonsterCard)]
public sealed class uiMonsterCard : uiGameWnd
{
    const uint SilhouetteColour = 0x080A1C;

    /// <summary>Which cards are shown: all, those that can be completed, and those that are not complete yet.</summary>
    static readonly Func<CMonsterCardData, bool>[] _filters =
        [static _ => true, static card => StatusOf(card) is { CanGet: true }, static card => StatusOf(card)?._status != _eMonsterCardStatus.GET];

    readonly Widget _name = null!, _story = null!, _where = null!, _perk = null!, _perkIcon = null!, _got = null!, _pieces = null!, _filmsLeft = null!;
    readonly ProgressBar _chips = null!;
    readonly Button _combine = null!, _film = null!;
    readonly CameraPicture _view = null!;
    readonly Toggle[] _kinds = null!;
    readonly ListView _grid = null!;
    readonly Tab _own = null!;

    CMonsterCardData[] _shown = [];
    uint _selectedPieceId; // the id of the selected card's pieces; 0 if none is selected

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        .. base.Samples,
        ("some", () =>
        {
            AddSamplePieces();
            Windows.Show(this);
        }),
        ("film", () =>
        {
            AddSamplePieces();
            Hero._nMonstCardVideoNum.data = GameSwitch._nMonsterCardVideoNum;
            Windows.Show(this);
            // Set after the window is shown, because Show resets the selection while a card can be
            // completed.
            _selectedPieceId = Data._ListMonsterCardData[3]._uMonstChipID;
            Refresh();
        }),
    ];

    public override void Show()
    {
        // Comes before Refresh, so that even a new hero has cards that can be selected.
        Hero.UnlockFirstCards();
        _kinds[0].On = true;
        if (Hero.HaveMonsterCardToGet())
            _selectedPieceId = 0; // selects the card that can be completed
        Refresh();
        base.Show();
    }

    public override void Refresh()
    {
        _own.On = true;
        // Toggle i stands for filter i and is dimmed if no card passes it. The last filter also
        // lets through cards that the hero hasn't met: their status is null, which differs from
        // GET.
        foreach (var (i, kind) in _kinds.Index())
            (kind.Enabled, kind.Alpha) = Data._ListMonsterCardData.Exists(card => _filters[i](card)) ? (true, 1) : (false, .45f);
        // A disabled toggle doesn't count even if it is on. Completing the last green card under
        // the second filter empties that filter, so this gives -1 and the album goes back to
        // showing all cards.
        int chosen = Array.FindIndex(_kinds, static kind => kind is { On: true, Enabled: true });
        if (chosen < 0) // the selected filter has no cards left
            _kinds[chosen = 0].On = true;
        // Filled before the count is set, since FillCell looks cards up here by index.
        _shown = [.. Data._ListMonsterCardData.Where(_filters[chosen])];
        _grid.Count = _shown.Length;
        // SelectedCard considers only cards with a status, so StatusOf can't be null here. It
        // searches all cards, not just _shown, so the details may belong to a card that the filter
        // hides.
        if (SelectedCard() is { } card)
            ShowCard(card, StatusOf(card)!);
    }

    protected override void OnLaidOut()
    {
        _kinds[0].On = true;
        _grid.FillCell = (index, cell) => FillSlot((Slot)cell, _shown[index]);
    }

    internal static void AddSamplePieces()
    {
        // Gives 0, 5, 10, 3, 8 pieces and so on, for a mix of card states. The second card then
        // gets 8 more, 13 in all for a hero without pieces, and the third is completed if its
        // pieces suffice. Each further call adds to what is there.
        foreach (var (i, card) in Data._ListMonsterCardData.Take(14).Index())
            Hero.AddMonsterChip(card._uMonstChipID, i * 5 % 12);
        Hero.AddMonsterChip(Data._ListMonsterCardData[1]._uMonstChipID, 8);
        Hero.ComponseMonster(Data._ListMonsterCardData[2]._uMonstChipID);
    }

    /// <summary>
    /// Null means that the card isn't in the hero's book yet.
    /// </summary>
    static CMonsterCardStatus? StatusOf(CMonsterCardData card) => Hero.GetMonsterCardStatusByChipID(card._uMonstChipID);

    /// <summary>Returns the selected card, or else one that can be completed, or else the first that the hero has met.</summary>
    CMonsterCardData? SelectedCard() => Data._ListMonsterCardData.Where(static card => StatusOf(card) is not null)
        .MaxBy(card => card._uMonstChipID == _selectedPieceId ? 2 : StatusOf(card)!.CanGet ? 1 : 0);

    void FillSlot(Slot slot, CMonsterCardData card)
    {
        slot.Empty();
        var status = StatusOf(card);
        bool got = status?._status == _eMonsterCardStatus.GET;
        var monster = Data.GetMonsterData(card._uMonstID)!;
        // Complete cards are orange; those that can be completed are green.
        (slot.Picture, slot.Level, slot.Frame) = (monster._icon, got ? 4 : status is { CanGet: true } ? 1 : 0, monster.IsBoss ? ItemSlots.SpecialFrame : 0);
        if (status is null)
            slot["color"].Skin = "carddim";
        slot["Icon"].Tint = status is null ? Colour.Of(SilhouetteColour) : Colour.White;
        // Shows nothing for a complete card, the layer that unlocks it for an unmet one, and
        // otherwise a count such as 5/10.
        slot.Count = got ? "" : status is null ? $"<icon=map>{card._uUnLockLevel}" : $"{status._nChipNum}/{card._nMonstChipNum.data}";
        slot.Mark("equip", got);
        slot.Mark("has", status is { CanGet: true });
        slot.Mark("select", card == SelectedCard());
        // A click changes only the selected id; the mark and the details follow with the next
        // Refresh. An unmet card can't be selected and gives a hint instead.
        slot.Clicked = () =>
        {
            if (status is null)
                Windows.HintText("1329");
            else
                _selectedPieceId = card._uMonstChipID;
        };
    }

    void ShowCard(CMonsterCardData card, CMonsterCardStatus status)
    {
        var monster = Data.GetMonsterData(card._uMonstID)!;
        _view.Stand(monster._prefab, size: .8f);
        (_name.Text, _story.Text) = (monster.getName(), monster.getDesc());
        _where.Text = Game.Texts.Format("@foundOn", card.strGetLevel);
        var right = Data.GetRightData(card._uRightID);
        (_perk.Text, _perkIcon.Icon) = (Records.Text(right?._descID ?? 0), right?._icon);
        bool got = status._status == _eMonsterCardStatus.GET;
        // Just one of _got, _film and _combine is visible. With 3 of 10 pieces it is _film while
        // films are left, and otherwise _combine, disabled; with 12 of 10 it is _combine, enabled.
        // A complete card lacks no pieces, so films is false for it.
        bool films = status.IsMissingPieces && Hero.VideosForCards > 0;
        (_got.Active, _chips.Active, _film.Active, _combine.Active) = (got, !got, films, !got && !films);
        _pieces.Text = Game.Texts.Format("80024", GameSwitch._nMonsterCardChipNum);
        _filmsLeft.Text = Game.Texts.Format("1692", Hero.VideosForCards);
        _chips.Text = $"{status._nChipNum}/{card._nMonstChipNum.data}";
        // The cast avoids a whole-number division, which would give 0 until the card has enough
        // pieces. Spare pieces take the value above 1, as 13 of 10 give 1.3.
        _chips.Jump((float)status._nChipNum / card._nMonstChipNum.data);
        _combine.EnableIf(status.CanGet);
    }

    void OnClickShowSystemExplain() => Windows.Of<uiExplanation>().ShowSystemExplain("@monsterCards", "991029");

    void OnClickVideo()
    {
        // The local copy ties the reward to the card chosen now, even if the selection changes
        // before the film's callback runs.
        uint chip = _selectedPieceId = SelectedCard()!._uMonstChipID; // keeps the card selected
        Windows.Of<uiVideo>().Watch(() => Hero.FindPiecesForVideo(chip));
    }

    void OnCompound()
    {
        // ComponseMonster checks the pieces, takes them, grants the advantage and saves. If it
        // returns false, nothing has changed and no window opens.
        if (SelectedCard() is not { } card || !Hero.ComponseMonster(card._uMonstChipID))
            return;
        // The card may have been picked only because it could be completed. That no longer holds,
        // so without its id SelectedCard could move on to another card.
        _selectedPieceId = card._uMonstChipID; // keeps the card selected
        Windows.Of<uiOffsale>().ShowGetMonster(Data.GetMonsterData(card._uMonstID)!, card._uRightID);
    }
}
