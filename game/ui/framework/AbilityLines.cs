using System.Globalization;
using static Gloamhold.eRoleAttr;

namespace Gloamhold;

/// <summary>Lists what a fighter can do, with the values that count in a fight: base values included, and capped at their limits.</summary>
public static class AbilityLines
{
    /// <summary>Critical damage, speed and accuracy are shown even without a bonus, because every fighter has a base value.</summary>
    static readonly eRoleAttr[] _alwaysShown = [eRAHuntAddonPercent, eRAAttackSpeedMS, eRAHitRatePercent];

    /// <summary>Fills a list whose cells are made of the template "attr".</summary>
    /// <param name="planned">The attributes that the fighter may have soon; each line then shows what that would add.</param>
    public static void ShowAbilities(this ListView lines, IPlayer who, RoleAttr? planned = null)
    {
        // Strength and the like are left out: the list shows the attributes that they raise.
        eRoleAttr[] kinds = [.. AttributeLines.KindsOf(who.GetAttr(), planned).Union(_alwaysShown).Where(static kind => kind is < eRAStrAttrVal or > eRAVitAttrVal).Order()];
        lines.FillCell = (index, line) =>
        {
            AttributeLines.Fill(line, kinds[index], who.GetAttr());
            line["val"].Text = FormatValue(who, kinds[index]) + (planned is null ? "" : FormatGain(who, planned, kinds[index]));
        };
        lines.Count = kinds.Length;
    }

    static string FormatValue(IPlayer who, eRoleAttr kind) => kind switch
    {
        eRAHpVal => GameApplication.GetWholeTxt(who.GetMaxHp()),
        eRAMpVal => GameApplication.GetWholeTxt(who.GetMaxMp()),
        eRADuntRate when who.GetRoleStatus().GetDuntRandomLimit() is var most && who.GetAttr().GetVal(kind) >= most => FormatShare(most, most), // the chance of a critical blow
        eRAHuntAddonPercent => FormatShare(who.GetHuntAddonPercent(), who.GetRoleStatus().GetDuntHurtLimit()),
        eRAAttackSpeedMS => (who.GetAttackSpeedMS() / 1000).ToString("0.##", CultureInfo.InvariantCulture) + Records.Text(1191054),
        eRAHitRatePercent => RoleAttr.Percent(CommonDefine._fDefaultHitRatePercent + who.GetAttr().GetVal(kind)),
        eRAFireDef or eRAIceDef or eRAThunderDef or eRAToxicDef => $"{who.GetAttr().GetLine(kind)} ({FormatShare(who.GetElementEscapeHurtRate(kind + 1, from: null), who.GetElementEscapeHurtRateLimit(kind + 1))})", // after each defence comes the damage of its element
        _ => who.GetAttr().GetLine(kind),
    };

    static string FormatGain(IPlayer who, RoleAttr planned, eRoleAttr kind)
    {
        var now = who.GetAttr();
        double gain = planned.GetGainOver(now, kind);
        if (gain <= 0 || kind == eRADuntRate && now.GetVal(kind) >= who.GetRoleStatus().GetDuntRandomLimit())
            return "";
        string more = kind == eRAAttackMaxVal
            ? $"+{GameApplication.GetWholeTxt((long)planned.GetGainOver(now, eRAAttackMinVal))}-{GameApplication.GetWholeTxt((long)gain)}"
            : RoleAttr.GetGain(kind, (float)gain);
        return $" <color=#7df06a><size=17>{more}</size></color>";
    }

    /// <summary>Returns a share with its limit, such as "12/40%", or says that the limit is reached.</summary>
    static string FormatShare(float share, float most) =>
        share < most ? $"{share * 100:0}/{most * 100:0}%" : GameApplication.Instance.Texts.Format("@atMost", $"{share * 100:0}%");
}
