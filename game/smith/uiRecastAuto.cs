/*
 * Pairs toggles with property kinds by index: OnLaidOut picks the kinds, Show and Refresh fill the
 * toggles from them, and saving reads the marks back, so the order of _shownKinds must not change
 * in between.
 */
namespace Gloamhold;

/// <summary>The window in which the player marks the kinds of properties that end an automatic recast.</summary>
public sealed class uiRecastAuto : uiGameWnd
{
    readonly Toggle[] _kinds = null!;

    eRoleAttr[] _shownKinds = [];

    public override void Refresh() =>
        _kinds.Fill(_shownKinds, static (toggle, kind) => (toggle["icon"].Icon, toggle["txt"].Text) = (AttributeLines.IconOf(kind), RoleAttr.GetAttrName(kind)));

    public override void Show()
    {
        foreach (var (i, kind) in _shownKinds.Index())
            _kinds[i].On = Data._arrAutoRecastSettings?.Contains((uint)kind) == true;
        base.Show();
    }

    protected override void OnLaidOut()
    {
        var best = Data._arrRandomAttrData[^1]; // the highest level has the most kinds
        // Take caps the kinds at the number of toggles, so _kinds[i] exists for each index used
        // later.
        _shownKinds = [.. Enum.GetValues<eRoleAttr>().Where(kind => kind < eRoleAttr.eRAMax && best.Has((int)kind)).Take(_kinds.Length)];
    }

    void OnClickSaveAutoRecastSetting()
    {
        uint[] marked = [.. _shownKinds.Where((_, i) => _kinds[i].On).Select(static kind => (uint)kind)];
        if (marked.Length == 0)
        {
            Windows.HintText("1666", bad: true);
            return;
        }
        // This replaces the whole list, so earlier marks of kinds not shown here are dropped.
        Data._arrAutoRecastSettings = [.. marked];
        Data.SaveCacheData();
        Close();
    }
}
