namespace Gloamhold.Tests;

/// <summary>Notifications of the operating system while the player uses another program.</summary>
[Collection("game")]
public sealed class ReminderTests : GameTests
{
    readonly List<string> _told = [];

    [Fact]
    public void A_full_mine_and_each_meal_are_told_once_to_who_looks_elsewhere()
    {
        var hero = _game.BeginAtOnce();
        _game.Notify = (title, _) => _told.Add(title);
        var gold = hero.Mines[0];
        gold.OwnMine(1);
        gold.DoAssignWork(1);
        At(9);
        gold.AddValue(gold.Room - (long)(gold.GetPerWorkPerMinuteProductValue() * 30)); // so that the mine is full in half an hour

        _game.IsLeft = true;
        Assert.Empty(At(9));
        Assert.Equal(["The gold mine is full"], At(10));
        Assert.Equal(["A meal is served"], At(12));
        Assert.Empty(At(13));
        _game.IsLeft = false;
        Assert.Empty(At(13)); // the player sees the meal in the game
        _game.IsLeft = true;
        Assert.Empty(At(14)); // the full mine was reported before
        _game.Settings.Reminds = false;
        Assert.Empty(At(18));
    }

    string[] At(uint hour)
    {
        _told.Clear();
        _game.SetServerTime(Calendar.StartOf(20_040) + hour * Calendar.Hour);
        Wait();
        return [.. _told];
    }
}
