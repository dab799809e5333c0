using System.Globalization;
using static Gloamhold.eRoleAttr;

namespace Gloamhold;

public sealed partial class RoleAttr
{
    const uint FirstAttributeNameText = 1012, AttackNameText = 1014;
    const string BonusStart = "<color=#f6cb04>+", BonusEnd = "</color>";

    /// <summary>The name of an attribute, followed by a space.</summary>
    public static string GetAttrName(eRoleAttr type) => type is >= 0 and < eRAMax ? Records.Text(FirstAttributeNameText + (uint)type) : "UNDEFINE";

    /// <summary>The attack as a range, such as "Attack 12-15".</summary>
    /// <param name="bPre">True to put the name before the range.</param>
    /// <param name="bJustPre">True for the name alone.</param>
    /// <param name="ext">A bonus to show beside each end of the range.</param>
    /// <param name="resize">True to write long numbers smaller.</param>
    public string GetBaseAttackDesc(bool bPre, bool bJustPre, RoleAttr? ext = null, bool resize = false)
    {
        string prefix = bPre ? Records.Text(AttackNameText) : "";
        if (bJustPre)
            return prefix;
        string text = prefix + Side(eRAAttackMinVal) + "-" + Side(eRAAttackMaxVal);
        bool wide = Whole(eRAAttackMinVal) > 999 || ext?.GetVal(eRAAttackMinVal) >= 1000;
        return resize && wide ? $"<size=20>{text}</size>" : text;

        string Side(eRoleAttr end) => Number(Whole(end), useKMB: false) + (ext is null ? "" : BonusStart + Number(ext.Whole(end), useKMB: false) + BonusEnd);
    }

    /// <summary>The text for one attribute, such as "Health +120" or "Dodge 5%".</summary>
    /// <param name="bPre">True to put the name before the value.</param>
    /// <param name="useKMB">True to shorten very large numbers.</param>
    /// <param name="addChar">True to put a plus before a gain.</param>
    public string GetDesc(eRoleAttr type, bool bPre, bool useKMB = false, bool addChar = false) =>
        (bPre ? GetAttrName(type) : "") + Value(type, useKMB, addChar);

    /// <summary>The text for a single gain, such as "+120" or "+5%".</summary>
    public static string GetGain(eRoleAttr type, float value, float percent = 0)
    {
        var one = new RoleAttr();
        (one._arrAttrVal[(int)type], one._arrAttrPercent[(int)type]) = (value, percent);
        return one.GetDesc(type, bPre: false, useKMB: true, addChar: true);
    }

    /// <summary>The value of an attribute for a list, without its name. For the maximum attack, that is the whole range, such as "12-15".</summary>
    public string GetLine(eRoleAttr type) =>
        type == eRAAttackMaxVal ? Number(Whole(eRAAttackMinVal), useKMB: true) + "-" + Number(Whole(eRAAttackMaxVal), useKMB: true) : Value(type, useKMB: true, addChar: false);

    /// <summary>Returns how much higher an attribute is than in another set, rounded like the texts.</summary>
    public double GetGainOver(RoleAttr other, eRoleAttr type) =>
        IsShare(type) ? GetVal(type) - other.GetVal(type)
        : Whole(type) - other.Whole(type) is not 0 and var gain ? gain
        : _arrAttrPercent[(int)type] - other._arrAttrPercent[(int)type]; // some attributes only have a percent bonus

    public static string Percent(float share) => Math.Round(share * 100.0, 2).ToString(CultureInfo.InvariantCulture) + "%";

    string Value(eRoleAttr type, bool useKMB, bool addChar)
    {
        float value = _arrAttrVal[(int)type], percent = _arrAttrPercent[(int)type];
        return type switch
        {
            _ when IsShare(type) => Sign(value) + Percent(value),
            eRAAttackSpeedMS => value == 0 ? Percent(percent) : (GetVal(type) / 1000).ToString("G7", CultureInfo.InvariantCulture) + DataManager.Instance().GetGameText(1191054, "s"),
            _ when addChar && Math.Abs(value) is > 0 and < 1 => Sign(value) + value.ToString("0.#", CultureInfo.InvariantCulture), // a gain below 1 must not look like none
            _ when value != 0 => Sign(Whole(type)) + Number(Whole(type), useKMB),
            _ when percent != 0 => Sign(percent) + Percent(percent),
            _ => addChar ? "+0" : "0",
        };

        string Sign(float gain) => addChar && gain > 0 ? "+" : "";
    }

    static bool IsShare(eRoleAttr type) => type is eRADuntRate or eRAHuntAddonPercent or eRADodgeRating or eRAHitRatePercent;

    long Whole(eRoleAttr type) => (long)MathF.Floor(GetVal(type));

    static string Number(long number, bool useKMB) => useKMB ? GameApplication.GetWholeTxt(number) : number.ToString(CultureInfo.InvariantCulture);
}
