/*
 * Asks for a new name for one saved build and passes it to the hero. Ask has to open the window,
 * because it sets the build that OnClickSnapshotRenameOK renames.
 */
namespace Gloamhold;

/// <summary>The window for naming a saved build.</summary>
public sealed class uiSnapshotName : uiGameWnd
{
    const int MaxIdeographs = 5, MaxLetters = 10; // an ideograph says more than a letter

    readonly TextField _inputSnapshotName = null!;
    readonly Widget _price = null!;

    Snapshot? _build;

    public override IEnumerable<(string Name, Action Show)> Samples => [("", static () =>
    {
        Hero.KeepSnapshot(0);
        Windows.Of<uiSnapshotName>().Ask(Hero._arrSnapshot[0]);
    })];

    public void Ask(Snapshot build)
    {
        _build = build;
        // Without this, the text typed for the build before would still be there.
        _inputSnapshotName.Text = "";
        Windows.Show(this);
    }

    /// <summary>
    /// Finishing the text takes the same path as the OK button.
    /// </summary>
    protected override void OnLaidOut() => _inputSnapshotName.Finished = _ => OnClickSnapshotRenameOK();

    public override void Refresh()
    {
        _inputSnapshotName.Limit = Game.Texts.Language is Language.Simplified or Language.Traditional ? MaxIdeographs : MaxLetters;
        _price.Active = Player.PriceOfSnapshotName > 0;
        _price["txt"].Text = Player.PriceOfSnapshotName.ToString();
    }

    void OnClickSnapshotRenameOK()
    {
        string name = _inputSnapshotName.Text.Trim();
        // The name is trimmed first, so spaces alone count as empty. The window stays open after a
        // refusal, also when NameSnapshot returns false.
        if (name.Length == 0 || name.Contains('"') || Data.CheckBadName(name) || !Game.Canvas.TextLayouter.CanWrite(name))
            Windows.HintText("991002", bad: true);
        else if (name == _build!._name || Hero.NameSnapshot(_build, name)) // an unchanged name costs nothing
            Close();
    }
}
