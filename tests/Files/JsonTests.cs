/*
 * Checks how JSON text is parsed and written back, and how single values are read. One test
 * compares exact output for given input, one writes an object built in code, and one reads values
 * as text and as int. They share no state.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold.Tests;

public class JsonTests
{
    [Theory]
    [InlineData("""{"b":1,"a":2,"b":3}""", """{"b":3,"a":2}""")]
    [InlineData("""[9223372036854775807,-9223372036854775808,18446744073709551615]""", """[9223372036854775807,-9223372036854775808,18446744073709551615]""")]
    [InlineData("""[1.0, 0.1, -2.50, 1e21]""", """[1.0,0.1,-2.5,1E+21]""")]
    [InlineData("""[true,false,null,[],{},[[]],""]""", """[true,false,null,[],{},[[]],""]""")]
    [InlineData("""{"имя":"地\n\"\\/<😀"}""", """{"\u0438\u043c\u044f":"\u5730\u000a\"\\/<\ud83d\ude00"}""")]
    public void Text_is_read_and_written(string text, string written)
    {
        // A duplicate name keeps its first place but takes its last value, so b, a, b gives b:3
        // before a:2. Writing that result once more must change nothing.
        Assert.Equal(written, Json.Parse(text).Write());
        Assert.Equal(written, Json.Parse(written).Write());
    }

    [Fact]
    public void What_the_game_sets_keeps_its_order_and_type()
    {
        var data = new JsonObject { ["rc"] = "login", ["build"] = 1, ["time"] = 2f, ["rate"] = double.NaN, ["id"] = uint.MaxValue, ["ingame"] = true, ["name"] = "cut \ud83d" };
        data["build"] = 125L;
        Assert.Equal("""{"rc":"login","build":125,"time":2.0,"rate":null,"id":4294967295,"ingame":true,"name":"cut \ufffd"}""", data.Write());
        // In a raw string the parser gets the escape itself: half a surrogate pair is replaced
        // when written, but refused when read.
        Assert.Throws<JsonException>(() => Json.Parse("""{"name":"cut \ud83d"}"""));
    }

    [Theory]
    [InlineData("12", "12", 12, false, true)]
    [InlineData("\"12\"", "12", 12, true, false)]
    [InlineData("12.0", "12", 12, false, false)]
    [InlineData("12.5", "12.5", -1, false, false)]
    [InlineData("3000000000", "3000000000", -1, false, true)]
    [InlineData("true", "True", -1, false, false)]
    [InlineData("null", "", -1, false, false)]
    [InlineData("[12]", "[12]", -1, false, false)]
    public void Any_value_has_a_text_and_reads_through_it(string json, string text, int number, bool isText, bool isInteger)
    {
        var value = Json.Parse(json);
        // -1 is the fallback and also marks rows that give no int: 12.0 reads as 12, while 12.5
        // and 3000000000, which exceeds int.MaxValue, give -1.
        Assert.Equal((text, number, isText, isInteger), (value.Text(), value.As(-1), value.IsText(), value.IsInteger()));
        Assert.Equal(number != -1, value.TryAs<int>(out _));
    }
}
