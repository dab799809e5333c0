/*
 * Tests the table of translated texts and the choice of a language from the system's locale. Texts
 * reads one row for each id with a column for each language, and the Language property picks the
 * column.
 */
namespace Gloamhold.Tests;

public class TextsTests
{
    /// <summary>
    /// Commas separate the columns, so "~" is written for a comma within a text, and a backslash
    /// with an n for a line break.
    /// </summary>
    readonly Texts _texts = new("""
        id,English,Simplified,Traditional,Russian
        1001,Yes~ sir,是~长官,是~長官,Да~ сэр
        1002,Layer {0}\nof {1},第{0}层~共{1},第{0}層~共{1},Слой {0} из {1}

        """);

    [Fact]
    public void Texts_follow_the_language()
    {
        int changes = 0;
        _texts.Changed += () => changes++;
        var seen = new List<string>();
        foreach (var language in Enum.GetValues<Language>())
        {
            _texts.Language = language;
            seen.Add(_texts["1001"]);
        }
        Assert.Equal(["Yes, sir", "是,长官", "是,長官", "Да, сэр"], seen);
        // Four languages are set but only three changes reported, as setting the current language
        // again raises no event.
        Assert.Equal(3, changes);
    }

    [Fact]
    public void Values_are_filled_in_and_slips_are_visible_but_harmless()
    {
        // A filled-in value is not searched for placeholders again, so "{1}" stays as it is.
        Assert.Equal("Layer {1}\nof 2.5", _texts.Format("1002", "{1}", 2.5f));
        // With too few values the whole text comes back unfilled.
        Assert.Equal("Layer {0}\nof {1}", _texts.Format("1002", 3));
        Assert.Equal("?7", _texts["7"]);
        Assert.Null(_texts.Find("7"));
    }

    [Fact]
    public void A_label_keeps_the_blank_before_its_value() =>
        Assert.Equal("Уровень ", new Texts("5,Level ,等级 ,等級 ,Уровень \r\n") { Language = Language.Russian }["5"]);

    [Theory]
    [InlineData("en_GB.UTF-8", Language.English)]
    [InlineData("C", Language.English)]
    [InlineData("", Language.English)]
    [InlineData("ru_RU.UTF-8", Language.Russian)]
    [InlineData("zh_CN.UTF-8", Language.Simplified)]
    [InlineData("zh-Hans-HK", Language.Simplified)]
    [InlineData("zh-TW", Language.Traditional)]
    [InlineData("zh_Hant", Language.Traditional)]
    public void A_first_start_speaks_the_language_of_the_system(string locale, Language language) => Assert.Equal(language, SystemLanguage.Of(locale));
}
