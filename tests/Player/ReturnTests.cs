using System.Text.Json.Nodes;
using static Gloamhold.Tests.Household;

namespace Gloamhold.Tests;

/// <summary>What comes back to a hero whose save is older than the rules.</summary>
[Collection("game")]
public sealed class ReturnTests : IDisposable
{
    readonly Household _home = new();

    public void Dispose() => _home.Dispose();

    [Fact]
    public void What_was_spent_under_older_rules_comes_back_once()
    {
        _home.Put("@strengthen_return", "1,20,500,50,0,5", "21,40,900,90,9,9");
        _home.Put("@demon_return", "2,20");
        _home.Hero.SetMaxMapLev(7);
        new Item().UnpackFromJsonData(JsonNode.Parse($$"""{"id":{{Blade}},"Cnt":1,"DT":2,"DV":0,"DP":12}""")!, _home.Hero);
        _home.Game.SetServerTime(1_734_480_000);
        _home.Hero.UpdateTimeEvent();
        _home.Hero.SetMaxMapLev(30);
        _home.Hero.UpdateTimeEvent();
        Assert.Equal(["2x500 6x50 8x5", "1x1000 2x31000 6x9300 7x4650 8x2325"], _home.Hero.WaitingMails.Select(static mail => string.Join(' ', mail._ListReward.Select(static gift => $"{gift._uItemID}x{gift._nItemNum}"))));
    }
}
