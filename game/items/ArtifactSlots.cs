using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Draws an artifact into its place, in its colour.</summary>
static class ArtifactSlots
{
    /// <param name="colour">1 to 6; 0 for any.</param>
    /// <param name="own">One that exists: a click tells what is in it.</param>
    public static void Show(this Slot slot, ArtifactData kind, uint colour, Artifact? own = null)
    {
        slot.Empty();
        (slot.Level, slot.Frame, slot.Picture) = ((int)colour, (int)colour, kind._icon);
        slot.Clicked = () => uiManager.Instance.Of<uiTip>().Ask(new("@artifact", "@artifactIs"), words: [Item.GetItemColorTxt(kind.GetName(), colour), own is null ? kind.GetDesc() : Gains(own)]);
    }

    static string Gains(Artifact artifact)
    {
        var gives = artifact.GetAttr(0, 1);
        var attributes = Enum.GetValues<eRoleAttr>().Where(kind => kind < eRoleAttr.eRAMax && gives.GetVal(kind) > 0).Select(kind => gives.GetDesc(kind, true, addChar: true));
        var rights = artifact._rights.Select((_, i) => artifact.GetRightData(i)).OfType<RightData>().Select(static right => Records.Text(right._descID));
        return string.Join('\n', attributes.Concat(rights));
    }
}
