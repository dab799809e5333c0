namespace Gloamhold;

/// <summary>Shows the random properties of gear in the parts "icon", "name", "val", "best" and "shut" of a line.</summary>
static class PropertyLines
{
    /// <summary>Shows a property, how close it is to the best possible value, and a padlock if it can't be recast.</summary>
    public static void ShowProperty(this Widget line, Item gear, int property)
    {
        line.ShowProperty(gear._arrRandomType[property], gear._arrRandomVal[property], gear._arrRandomPercent[property]);
        ((ProgressBar)line["best"]).Jump(gear.GetRandomAttrCurPer((uint)property));
        line["shut"].Active = !gear.IsEquipmentRandomPropertyUnlock(property);
    }

    public static void ShowProperty(this Widget line, uint kind, float value, float percent)
    {
        line["icon"].Icon = AttributeLines.IconOf((eRoleAttr)kind);
        line["name"].Text = RoleAttr.GetAttrName((eRoleAttr)kind);
        line["val"].Text = RoleAttr.GetGain((eRoleAttr)kind, value, percent);
    }
}
