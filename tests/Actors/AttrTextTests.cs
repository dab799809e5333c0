/*
 * Checks how attribute values become the text that a player reads: single attributes, the range of
 * the attack, gains, whole lists and shortened numbers. The tests write straight into the two
 * arrays of a RoleAttr, one for amounts and one for percentages, at the index of the attribute's
 * kind, and compare the text that comes back. The attack takes the indices 0, 1 and 2: its least,
 * its greatest, and a part that is added to both.
 */
using static Gloamhold.eRoleAttr;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class AttrTextTests : IDisposable
{
    readonly BareGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Each_kind_of_attribute_has_its_own_text_format()
    {
        (eRoleAttr Kind, float Value, float Percent, string Text)[] cases =
        [
            (eRADuntRate, .05f, 0, "+5%"), (eRADuntRate, 0, .5f, "0%"), (eRADodgeRating, .0625f, 0, "+6.25%"),
            (eRAAttackSpeedMS, 1500, 0, "1.5s"), (eRAAttackSpeedMS, 0, -.1f, "-10%"),
            (eRAHpVal, 100, .5f, "+150"), (eRAHpVal, 0, .125f, "+12.5%"), (eRAHpVal, 0, 0, "+0"), (eRAHpVal, -5.5f, 0, "-6"), (eRAHpVal, .7f, 0, "+0.7"),
            (eRAHpVal, 9_999_999, 0, "+9999999"), (eRAHpVal, 12_500_000, 0, "+12.5M"),
        ];
        foreach (var (kind, value, percent, text) in cases)
        {
            // A new RoleAttr for each case keeps the other kinds at zero. A percentage raises its
            // amount, so 100 and .5 give +150; without an amount it is the text itself, as in
            // +12.5%. For eRADuntRate it counts for nothing.
            var attr = new RoleAttr();
            (attr._arrAttrVal[(int)kind], attr._arrAttrPercent[(int)kind]) = (value, percent);
            Assert.Equal(text, attr.GetDesc(kind, bPre: false, useKMB: true, addChar: true));
        }
    }

    [Theory, InlineData(9_999_999, "9999999"), InlineData(12_300_000, "12.3M")]
    public void In_a_line_nothing_below_ten_million_is_shortened(float value, string text)
    {
        var attr = new RoleAttr();
        attr._arrAttrVal[(int)eRAHpVal] = attr._arrAttrVal[0] = attr._arrAttrVal[1] = value; // 0 and 1 are the least and the greatest attack
        Assert.Equal((text, $"{text}-{text}"), (attr.GetLine(eRAHpVal), attr.GetLine(eRAAttackMaxVal)));
    }

    [Theory, InlineData(eRAHpVal, 6, 6.3f, 0), InlineData(eRAHpVal, 84, 88.4f, 4), InlineData(eRADuntRate, .25f, .5f, .25)]
    public void A_gain_is_the_difference_of_the_shown_values(eRoleAttr kind, float before, float now, double gain)
    {
        // Health is compared in whole numbers: 6 and 6.3 are both shown as 6, so the gain is 0.
        // The rate keeps its fraction.
        RoleAttr old = new(), better = new();
        (old._arrAttrVal[(int)kind], better._arrAttrVal[(int)kind]) = (before, now);
        Assert.Equal(gain, better.GetGainOver(old, kind));
    }

    [Fact]
    public void The_text_of_the_attack_is_a_range_with_its_bonus()
    {
        RoleAttr attr = new(), more = new();
        (attr._arrAttrVal[0], attr._arrAttrVal[1], attr._arrAttrVal[2], more._arrAttrVal[2]) = (5, 8, 992, 7); // 2 is added to both
        Assert.Equal("997-1000", attr.GetBaseAttackDesc(bPre: false, bJustPre: false, resize: true));
        Assert.Equal("997<color=#f6cb04>+7</color>-1000<color=#f6cb04>+7</color>", attr.GetBaseAttackDesc(bPre: false, bJustPre: false, more));
        // Now the lower end has four digits too, 5 + 995 = 1000, and only then does resize add the
        // size tag.
        attr._arrAttrVal[2] = 995;
        Assert.Equal("<size=20>1000-1003</size>", attr.GetBaseAttackDesc(bPre: false, bJustPre: false, resize: true));
    }

    [Fact]
    public void A_list_of_attributes_has_a_single_line_for_the_attack()
    {
        var list = (ListView)new Hand().Open("""<list name="list" at="tl 0 0 300 300"><node name="attr" at="300 30"><txt name="icon"/><txt name="name"/><txt name="val"/><txt name="way"/><txt name="gain"/></node></list>""")["list"];
        RoleAttr sword = new(), jewel = new();
        (sword._arrAttrVal[0], sword._arrAttrVal[1], sword._arrAttrVal[2], jewel._arrAttrVal[2]) = (5, 8, 10, 10);
        string[] said = [.. new[] { sword, jewel }.Select(set =>
        {
            // The same list shows both sets in turn, so the second call must replace the sword's
            // line. The jewel has only the shared part, which is shown as one number instead of a
            // range.
            list.Show(set);
            return string.Join(" and ", list.Visible.Select(static line => line.Cell["val"].Text));
        })];
        Assert.Equal(["15-18", "10"], said);
    }

    [Fact]
    public void Large_numbers_are_short()
    {
        long[] numbers = [-5000, 1050, 1999, 99999, 100000, 9999999, 10000000, 123456789, 2500000000];
        _game.Game.Texts.Language = Language.English;
        // English cuts digits off instead of rounding: 1999 is 1.9K, not 2K. Numbers below zero
        // stay whole.
        Assert.Equal(["-5000", "1K", "1.9K", "99.9K", "100K", "9.9M", "10M", "123.4M", "2.5B"], numbers.Select(GameApplication.GetKMBTxt));
        // 1090 and 1010 would both be 1K, so each is written in full; 900 can't be confused with
        // 1K.
        Assert.Equal(("1090", "1010", "1K"), (GameApplication.GetDistinctTxt(1090, 1010), GameApplication.GetDistinctTxt(1010, 1090), GameApplication.GetDistinctTxt(1090, 900)));
        _game.Game.Texts.Language = Language.Simplified;
        // Here rounding is visible: 9999999 is 999.9999 times ten thousand and becomes 1000.0.
        Assert.Equal(["-5000", "1050", "1999", "99999", "10.0万", "1000.0万", "1000万", "1.23亿", "25.00亿"], numbers.Select(GameApplication.GetKMBTxt));
    }
}
