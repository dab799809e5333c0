/*
 * Lists either portraits or frames, previews one on the hero's face and puts it to use on request.
 * The two toggles decide the kind, and a click on a free slot only stores the choice. Refresh
 * derives list, preview and button from both.
 */
namespace Gloamhold;

/// <summary>Lets the player choose the hero's portrait and frame.</summary>
public sealed class uiFaceSetting : uiGameWnd
{
    readonly Widget _look = null!;
    readonly Toggle[] _kinds = null!;
    readonly ListView _boards = null!;
    readonly Button _btnUseHead = null!;

    CHeaderBoard[] _shownBoards = [];
    CHeaderBoard? _picked; // null: the one in use

    public override IEnumerable<(string Name, Action Show)> Samples => [("", () => ShowKind(0)), ("frames", () => ShowKind(1))];

    /// <summary>Begins each visit with the portraits, and the one in use.</summary>
    public override void Show()
    {
        (_picked, _kinds[0].On) = (null, true);
        base.Show();
    }

    public override void Refresh()
    {
        // Must be set before the count, since FillCell looks up each index in this array.
        _shownBoards = [.. Data._ListHeaderBoard.Where(board => board._eType == (ShowsFrames ? eHeaderType.eHTFrame : eHeaderType.eHTHeaderICON)).OrderBy(static board => board._uOrder)];
        _boards.Count = _shownBoards.Length;
        var picked = _picked ?? Used;
        _btnUseHead.Enabled = picked != Used;
        // The half that isn't being chosen comes from the hero, so the preview shows the final
        // combination.
        _look.ShowFace(ShowsFrames ? Hero.Face : picked, ShowsFrames ? picked : Hero.Frame);
    }

    protected override void OnLaidOut()
    {
        _boards.FillCell = (index, cell) => FillSlot((Slot)cell, _shownBoards[index]);
        foreach (var kind in _kinds)
            kind.Changed = _ =>
            {
                // A picked portrait must not carry over to the frames, or the reverse.
                _picked = null;
                Windows.Changed();
            };
    }

    bool ShowsFrames => _kinds[1].On;

    CHeaderBoard? Used => ShowsFrames ? Hero.Frame : Hero.Face;

    void ShowKind(int kind)
    {
        // Show switches to the portraits, so the wanted kind is set afterwards.
        Windows.Show(this);
        _kinds[kind].On = true;
    }

    void FillSlot(Slot slot, CHeaderBoard board)
    {
        bool free = Hero.CanShow(board);
        slot.Empty();
        (slot.Picture, slot.Level) = (board._strICON, free ? 0 : slot.Level); // a locked one keeps the look of an empty slot
        slot["Icon"].Alpha = free ? 1 : .45f;
        slot.Mark("lock", !free);
        slot.Mark("equip", board == Used);
        slot.Mark("select", board == (_picked ?? Used));
        slot.Clicked = () =>
        {
            if (Hero.CanShow(board))
                _picked = board;
            else
                Windows.HintText(Records.Text(board._uGetTips));
        };
    }

    /// <summary>
    /// The button is enabled only if the choice differs from Used, which rules out null here.
    /// </summary>
    void OnClickUseFaceSetting() => Hero.Show(_picked!);
}
