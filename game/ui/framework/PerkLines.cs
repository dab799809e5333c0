namespace Gloamhold;

/// <summary>Shows permanent advantages, each in a line of the template "perk".</summary>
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

    /// <summary>Adds up permanent advantages and returns a line for each kind that players may see.</summary>
    public static IEnumerable<(eAddonEffectType Type, string Icon, string Text)> Sums(this RoleRight held) =>
        from sum in held.CountAllRightByType()
        let type = DataManager.Instance().GetRightType((int)sum._type)
        where type is { _showui: true }
        select (sum._type, held.GetRight(sum._type)!._data._icon, type.GetSumText(sum._value));
}
