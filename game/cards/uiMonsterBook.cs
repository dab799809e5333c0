/*
 * Leafs through the monsters whose cards are in the hero's book, one to a page. Refresh does the
 * work: it rebuilds _pages, brings _openPage into range and fills the widgets from the open page's
 * monster. PreMonster and NextMonster only move _openPage, and GotoPVE starts a fight that leads
 * back to this window.
 */
namespace Gloamhold;

/// <summary>The bestiary: a page for each monster that the hero has met, as it is on the first layer where it appears.</summary>
[Window(eUIGameWndType.eDialogMonsterBook)]
public sealed class uiMonsterBook : uiGameWnd
{
    readonly Widget _name = null!, _level = null!, _story = null!, _where = null!, _page = null!;
    readonly Button _previous = null!, _next = null!, _practise = null!;
    readonly CameraPicture _view = null!;
    readonly Widget[] _lines = null!;
    readonly Slot[] _finds = null!;

    CMonsterCardData[] _pages = [];
    int _openPage;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () =>
        {
            uiMonsterCard.AddSamplePieces();
            Windows.Show(this);
        }),
    ];

    public override void Refresh()
    {
        _pages = [.. Data._ListMonsterCardData.Where(static card => Hero.GetMonsterCardStatusByChipID(card._uMonstChipID) is not null)];
        // The inner Max is for an empty book: the upper bound would be -1, below the lower one,
        // and Math.Clamp would throw. With 3 pages, an index of 3 becomes 2.
        _openPage = Math.Clamp(_openPage, 0, Math.Max(0, _pages.Length - 1));
        (_previous.Active, _next.Active) = (_openPage > 0, _openPage + 1 < _pages.Length);
        _practise.Active = _pages.Length > 0 && Game.Run is null;
        _page.Text = $"{_openPage + 1}/{_pages.Length}";
        if (_pages.Length == 0)
            return;
        var monster = Data.GetMonsterData(_pages[_openPage]._uMonstID)!;
        _view.Stand(monster._prefab, size: .8f);
        (_name.Text, _story.Text, _level.Text) = (monster.getName(), monster.getDesc(), Phrases.Level(monster._uLevel));
        _where.Text = Game.Texts.Format("@foundOn", _pages[_openPage].strGetLevel);
        var counted = FoeLook.WithDefaults(monster._attr);
        _lines.Fill([.. FoeLook.ShownAttributesOf(monster._attr)], (line, kind) => AttributeLines.Fill(line, kind, counted));
        uint[] pieces = Hero.GetMonsterCardStatusByChipID(monster._uDropChipID) is { IsMissingPieces: true } ? [monster._uDropChipID] : [];
        // Drops with the same icon appear once. The missing piece comes last and TakeLast cuts
        // from the front, so the piece keeps its slot: with 4 slots, 5 drops and a piece, the
        // first 2 drops fall away.
        uint[] finds = [.. FoeCard.DropsOf(monster).DistinctBy(static id => Data.GetItemData(id)?._icon).Concat(pieces).TakeLast(_finds.Length)];
        _finds.Fill(finds, static (slot, thing) => slot.Show(thing, 1));
    }

    /// <summary>Starts a practice fight against the monster on the open page.</summary>
    void GotoPVE()
    {
        // Needs at least one page; Refresh shows _practise only then, and only outside a run.
        if (Data.GetMonsterData(_pages[_openPage]._uMonstID) is { } monster)
            Game.GetGamePvp().StartPve(monster, new(GamePvp._PVPType.PVEBook, _ => Game.ShowAtHome(() => Windows.Show(this))));
    }

    void PreMonster() => _openPage--;

    void NextMonster() => _openPage++;
}
