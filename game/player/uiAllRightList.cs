namespace Gloamhold;

/// <summary>The window with the sums of all advantages that the hero has from cards, pets, skins and so on.</summary>
[Window(eUIGameWndType.eDialogAllRightList)]
public sealed class uiAllRightList : uiGameWnd
{
    readonly ListView _rights = null!;
    readonly Widget _none = null!;

    (string Icon, string Text)[] _lines = [];

    public override int Floor => 1;

    public override void Refresh()
    {
        _lines = [.. Hero.GetRoleRight().Sums().Select(static sum => (sum.Icon, sum.Text))];
        _rights.Count = _lines.Length;
        _none.Active = _lines.Length == 0;
    }

    protected override void OnLaidOut() => _rights.FillCell = (index, line) => (line["icon"].Icon, line["txt"].Text) = _lines[index];
}
