namespace Gloamhold.Tests;

/// <summary>Notifications of the operating system while the player uses another program.</summary>
[Collection("game")]
public sealed class ReminderTests : GameTests
{
    readonly List<string> _notifications = [];

    [Fact]
    public void The_player_is_notified_once_of_a_full_mine_and_of_each_meal()
    {
        var hero = _game.BeginAtOnce();
        _game.Notify = (title, _) => _notifications.Add(title);
        var gold = hero.Mines[0];
        gold.OwnMine(1);
        gold.DoAssignWork(1);
        GetNotificationsAt(9);
        gold.AddValue(gold.StoreRoom - (long)(gold.GetPerWorkPerMinuteProductValue() * 30)); // so that the mine is full in half an hour

        _game.IsInBackground = true;
        Assert.Empty(GetNotificationsAt(9));
        Assert.Equal(["The gold mine is full"], GetNotificationsAt(10));
        Assert.Equal(["A meal is served"], GetNotificationsAt(12));
        Assert.Empty(GetNotificationsAt(13));
        _game.IsInBackground = false;
        Assert.Empty(GetNotificationsAt(13)); // the player sees the meal in the game
        _game.IsInBackground = true;
        Assert.Empty(GetNotificationsAt(14)); // the full mine was reported before
        _game.Settings.RemindersOn = false;
        Assert.Empty(GetNotificationsAt(18));
    }

    string[] GetNotificationsAt(uint hour)
    {
        _notifications.Clear();
        _game.SetServerTime(Calendar.StartOf(20_040) + hour * Calendar.Hour);
        Wait();
        return [.. _notifications];
    }
}
