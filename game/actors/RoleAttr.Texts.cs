using System.Globalization;
using static Gloamhold.eRoleAttr;

namespace Gloamhold;

public sealed partial class RoleAttr
{
    const uint FirstName = 1012, Attack = 1014; // texts
    const string AddOn = "<color=#f6cb04>+", End = "</color>";

    /// <summary>The name of a kind with a blank behind it.</summary>
    public static string GetAttrName(eRoleAttr type) => type is >= 0 and < eRAMax ? Records.Text(FirstName + (uint)type) : "UNDEFINE";

    /// <summary>The attack as a range, such as "Attack 12-15".</summary>
    /// <param name="bPre">With its name.</param>
    /// <param name="bJustPre">Only its name.</param>
    /// <param name="ext">What comes on top, shown beside each end.</param>
    /// <param name="resize">Smaller once it grows long.</param>
    public string GetBaseAttackDesc(bool bPre, bool bJustPre, RoleAttr? ext = null, bool resize = false)
    {
        string prefix = bPre ? Records.Text(Attack) : "";
        if (bJustPre)
            return prefix;
        string text = prefix + Side(eRAAttackMinVal) + "-" + Side(eRAAttackMaxVal);
        bool wide = Whole(eRAAttackMinVal) > 999 || ext?.GetVal(eRAAttackMinVal) >= 1000;
        return resize && wide ? $"<size=20>{text}</size>" : text;

        string Side(eRoleAttr end) => Number(Whole(end), useKMB: false) + (ext is null ? "" : AddOn + Number(ext.Whole(end), useKMB: false) + End);
    }

    /// <summary>What the set does for one kind, such as "Health +120" or "Dodge 5%".</summary>
    /// <param name="bPre">With its name.</param>
    /// <param name="useKMB">Very large numbers are shortened.</param>
    /// <param name="addChar">With a plus before a gain.</param>
    public string GetDesc(eRoleAttr type, bool bPre, bool useKMB = false, bool addChar = false) =>
        (bPre ? GetAttrName(type) : "") + Value(type, useKMB, addChar);

    /// <summary>What a single gain does, such as "+120" or "+5%".</summary>
    public static string GetGain(eRoleAttr type, float value, float percent = 0)
    {
        var one = new RoleAttr();
        (one._arrAttrVal[(int)type], one._arrAttrPercent[(int)type]) = (value, percent);
        return one.GetDesc(type, false, useKMB: true, addChar: true);
    }

    /// <summary>What a line of a list says of a kind, without its name: the attack as a range.</summary>
    public string GetLine(eRoleAttr type) =>
        type == eRAAttackMaxVal ? Number(Whole(eRAAttackMinVal), useKMB: true) + "-" + Number(Whole(eRAAttackMaxVal), useKMB: true) : Value(type, useKMB: true, addChar: false);

    /// <summary>By how much its line tells more than that of another set: a share, or whole numbers.</summary>
    public double GetGainOver(RoleAttr other, eRoleAttr type) =>
        IsShare(type) ? GetVal(type) - other.GetVal(type)
        : Whole(type) - other.Whole(type) is not 0 and var gain ? gain
        : _arrAttrPercent[(int)type] - other._arrAttrPercent[(int)type]; // some are nothing but a share

    public static string Percent(float share) => Math.Round(share * 100.0, 2).ToString(CultureInfo.InvariantCulture) + "%";

    string Value(eRoleAttr type, bool useKMB, bool addChar)
    {
        float value = _arrAttrVal[(int)type], percent = _arrAttrPercent[(int)type];
        return type switch
        {
            _ when IsShare(type) => Sign(value) + Percent(value),
            eRAAttackSpeedMS => value == 0 ? Percent(percent) : (GetVal(type) / 1000).ToString("G7", CultureInfo.InvariantCulture) + DataManager.Instance().GetGameText(1191054, "s"),
            _ when addChar && Math.Abs(value) is > 0 and < 1 => Sign(value) + value.ToString("0.#", CultureInfo.InvariantCulture), // a small gain is one too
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
