using System.Globalization;
using Gloamhold.Engine;
using static Gloamhold.eRoleAttr;

namespace Gloamhold;

/// <summary>Tells what somebody is able to do, as a fight counts it: with what everybody has by nature, and no further than it goes.</summary>
public static class AbilityLines
{
    /// <summary>Nobody is without them.</summary>
    static readonly eRoleAttr[] _natural = [eRAHuntAddonPercent, eRAAttackSpeedMS, eRAHitRatePercent];

    /// <summary>Fills a list whose cells are made of the template "attr".</summary>
    public static void ShowAbilities(this ListView lines, IPlayer who)
    {
        // Strength and the like have become something else already.
        eRoleAttr[] kinds = [.. AttributeLines.KindsOf(who.GetAttr(), null).Union(_natural).Where(static kind => kind is < eRAStrAttrVal or > eRAVitAttrVal).Order()];
        lines.FillCell = (index, line) =>
        {
            AttributeLines.Fill(line, kinds[index], who.GetAttr());
            line["val"].Text = Tell(who, kinds[index]);
        };
        lines.Count = kinds.Length;
    }

    static string Tell(IPlayer who, eRoleAttr kind) => kind switch
    {
        eRAHpVal => RoleAttr.Short(who.GetMaxHp()),
        eRAMpVal => RoleAttr.Short(who.GetMaxMp()),
        eRADuntRate when who.GetRoleStatus().GetDuntRandomLimit() is var most && who.GetAttr().GetVal(kind) >= most => Share(most, most),
        eRAHuntAddonPercent => Share(who.GetHuntAddonPercent(), who.GetRoleStatus().GetDuntHurtLimit()),
        eRAAttackSpeedMS => (who.GetAttackSpeedMS() / 1000).ToString("0.##", CultureInfo.InvariantCulture) + Records.Text(1191054),
        eRAHitRatePercent => RoleAttr.Percent(CommonDefine._fDefaultHitRatePercent + who.GetAttr().GetVal(kind)),
        eRAFireDef or eRAIceDef or eRAThunderDef or eRAToxicDef => $"{who.GetAttr().GetLine(kind)} ({Share(who.GetElementEscapeHurtRate(kind + 1, null), who.GetElementEscapeHurtRateLimit(kind + 1))})",
        _ => who.GetAttr().GetLine(kind),
    };

    static string Share(float share, float most)
    {
        string percent = $"{share * 100:0}%";
        return share < most ? percent : GameApplication.Instance.Texts.Format("@atMost", percent);
    }
}
