namespace Gloamhold;

/// <summary>Notifies the player while he looks at another program: when the gold mine becomes full, and when a meal is served.</summary>
sealed class Reminders(GameApplication game) : Component
{
    const uint MineIsFull = 1144, MealIsServed = 1146; // ids of the titles; each text has the next id

    readonly List<(uint When, uint Text)> _due = [];
    bool _wasAway;

    protected override void OnFrame()
    {
        if (_wasAway != game.IsInBackground)
        {
            _wasAway = game.IsInBackground;
            _due.Clear();
            if (_wasAway && game.GetPlayer() is { } hero && game.GetServerTime() is not 0 and var now)
                PlanReminders(hero, now);
        }
        for (int i = _due.Count - 1; i >= 0; i--)
            if (_due[i] is var (when, text) && game.GetServerTime() >= when)
            {
                _due.RemoveAt(i);
                if (game.Settings.RemindersOn)
                    game.Notify?.Invoke(Records.Text(text), Records.Text(text + 1));
            }
    }

    void PlanReminders(Player hero, uint now)
    {
        var gold = hero.Mines[(int)eMineType.eMineGold];
        uint full = gold._uLastProductAddTime + gold.GetFullNeedSeconds(); // may be in the past, because mines aren't updated while the hero is on a layer
        if (!gold.IsFull && gold.GetWorker() > 0 && full > now)
            _due.Add((full, MineIsFull));
        _due.Add((Player.NextMeal(now), MealIsServed));
    }
}
