/*
 * Checks how event data is parsed from JSON, and how two rules follow the clock: the hours of red
 * packets and the daily limit on extra experience from films. The theory turns each parsed event
 * into one line of text, so that a row states input and result side by side. The other test moves
 * the server clock of a real game and asks for the results at each hour. xUnit builds a new
 * instance for each case, and Dispose ends the game that belongs to it.
 */
namespace Gloamhold.Tests;

/// <summary>Events and rewards, as the server sends them.</summary>
[Collection("game")]
public sealed class EventTests : IDisposable
{
    readonly RealGame _real = new();

    public void Dispose() => _real.Dispose();

    /// <summary>An event as the server sends it, beginning with the number of its kind, and what the game reads from that.</summary>
    [Theory]
    [InlineData("1,'strAmout1':'100_250;5_2;7','strAmout2':'','strAmout16':'1'", "100 (250 a day): 5x2")]
    [InlineData("9,'strAmout1':'10;5_1|20_30;6_2','strAmout2':'99'", "10: 5x1, 20 (30 a day): 6x2")]
    [InlineData("2,'strDropItem':'77;3;2;1;5','strAmout1':'4;9_10;5_1;6_1','strAmout2':'4;9_10'", "77 3 2 1 until 900, 4 times 9x10: 5x1 6x1")]
    [InlineData("2,'strDropItem':'77;3;2;1;5;'", "")]
    [InlineData("8,'strDropItem':'300;200'", "loot 300 exp 200")]
    [InlineData("14,'strDropItem':250,'strAmout1':'3;4'", "store 2: 3 4")]
    [InlineData("4,'strAmout1':'5_2;100_1_20_30;600_5_6;90_1_700','strAmout2':'5_2;100_1_20_30;600_5_6'", "5x2 for 100 of 1 at 90%")]
    [InlineData("13,'strAmout1':'10;20','strAmout3':'1;60;1_5_5_2;2_7_6_1_6_3','strAmout4':'1;60'", "at 10 20, 1-60: 1(5) 5x2, 2(7) 6x1 6x3")]
    [InlineData("11,'strAmout1':'as it is'", "as it is")]
    public void An_event_is_read_by_its_kind(string sent, string read)
    {
        // The row's text follows directly after _eEventType, so its first number completes that
        // field and the rest adds further fields. Its single quotes become JSON's double quotes
        // here.
        var data = CEventData.Read(Json.ParseObject($"{{'_uID':1,'_uEndTime':900,'_eEventType':{sent}}}".Replace('\'', '"')));
        // Parts without content become empty and are dropped below, so content that lands in the
        // wrong list shows up as extra text. In the first row, '100_250;5_2;7' gives amount 100,
        // 250 a day and item 5 twice, while the lone 7 has no count and is left out.
        string[] all =
        [
            .. data._ListEventReward.Select(static tier => $"{tier.fAmout.data}{(tier.fAmoutTotal.data > 0 ? $" ({tier.fAmoutTotal.data} a day)" : "")}: {Things(tier._ListItemInfo)}"),
            data._DropItemInfo is { _uDropTableID.data: not 0 } drop ? $"{drop._uDropTableID.data} {drop._uBossDropRate.data} {drop._uElitDropRate.data} {drop._uNormalDropRate.data} until {drop._uDisappearTime.data}" : "",
            .. data._ListDropEventReward.Select(static offer => $"{offer._nExChangeNum.data} times {Things([offer._RequireItemInfo])}: {Things(offer._ListItemInfo)}"),
            data._nMulitDropItem.data != 0 ? $"loot {data._nMulitDropItem.data} exp {data._nMutliExp.data}" : "",
            data._nStoreMutli.data != 1 ? $"store {data._nStoreMutli.data}: {string.Join(' ', data._ListIAPItemID)}" : "",
            .. data._ListShop.Select(static ware => $"{Things([ware._ItemInfo])} for {ware._uPrice.data} of {ware._ePriceType.data} at {ware._nCurPricePer.data}%"),
            data._redPackData is { } packs ? $"at {string.Join(' ', packs._Clocks)}" : "",
            .. data._redPackData?._Layers.Select(static layer => $"{layer._minLayer}-{layer._maxLayer}: {string.Join(", ", layer._orders.Select(static order => $"{order._order}({order._weight}) {Things(order._items)}"))}") ?? [],
            .. data._eventAmout,
        ];
        Assert.Equal(read, string.Join(", ", all.Where(static part => part.Length > 0)));

        static string Things(IEnumerable<CItemInfo> things) => string.Join(' ', things.Select(static thing => $"{thing._uItemID}x{thing._nItemNum}"));
    }

    [Fact]
    public void Surprises_come_at_fixed_hours_and_films_add_experience_only_a_few_times_a_day()
    {
        // Day 400 less 28800 seconds is midnight eight hours east of UTC, and the packets' hours
        // 10 and 20 count from there.
        const uint Midnight = 86400 * 400 - 28800, Hour = 3600;
        var packs = new CRedPackData { _Clocks = { 10, 20 }, _TimeStamps = { Midnight + 15 * Hour } };
        _real.Game.SetServerTime(Midnight + 15 * Hour);
        Assert.Equal((Midnight + 15 * Hour, Midnight + 20 * Hour), (packs.CurTime(), packs.NextTime()));

        _real.Data.Hero = new();
        var bonus = _real.Game._mulExpAdCfg;
        // The second entry lacks its last two fields and must not spoil the others. The first
        // would turn 10 into 90, so the 15 below shows that the third was chosen.
        bonus.Initialize("9;50;60;0;600;9|1;1;60;0|2;1;60;0;600;1.5"); // videos a day, levels from and to, layers from and to, and the factor
        Assert.Equal((15, 0), (bonus.GetData(10), bonus.GetData(0)));
        // Two films use up the third entry's limit of two, so nothing more is added.
        _real.Data.Hero._uLastExpAdTimes.data = 2;
        Assert.Equal(0, bonus.GetData(10));
        // Hour 40 is 16:00 on the next day, where UpdateTimeEvent starts the count of films again.
        _real.Game.SetServerTime(Midnight + 40 * Hour);
        _real.Data.Hero.UpdateTimeEvent();
        Assert.Equal(15, bonus.GetData(10));
    }
}
