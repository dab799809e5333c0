using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Tells what lasting advantages give, each in a line of the template "perk".</summary>
static class PerkLines
{
    public static void ShowPerks(this ListView list, IReadOnlyList<uint> rights)
    {
        list.FillCell = (index, line) =>
        {
            var right = DataManager.Instance().GetRightData(rights[index]);
            (line["icon"].Icon, line["txt"].Text) = (right?._icon, Records.Text(right?._descID ?? 0));
        };
        list.Count = rights.Count;
    }
}
