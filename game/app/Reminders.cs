namespace Gloamhold;

/// <summary>
/// While the game runs and nobody looks at it, the player's system tells him that the gold mine is full or a meal is served.
/// What was so before he looked away he has seen.
/// </summary>
sealed class Reminders(GameApplication game) : Component
{
    const uint MineIsFull = 1144, MealIsServed = 1146; // texts; what there is to say of it follows

    readonly List<(uint When, uint Text)> _due = [];
    bool _left;

    protected override void OnFrame()
    {
        if (_left != game.IsLeft)
        {
            _left = game.IsLeft;
            _due.Clear();
            if (_left && game.GetPlayer() is { } hero && game.GetServerTime() is not 0 and var now)
                LookAhead(hero, now);
        }
        for (int i = _due.Count - 1; i >= 0; i--)
            if (_due[i] is var (when, text) && game.GetServerTime() >= when)
            {
                _due.RemoveAt(i);
                if (game.Settings.Reminds)
                    game.Notify?.Invoke(Records.Text(text), Records.Text(text + 1));
            }
    }

    void LookAhead(Player hero, uint now)
    {
        var gold = hero.Mines[(int)eMineType.eMineGold];
        uint full = gold._uLastProductAddTime + gold.GetFullNeedSeconds(); // on a layer nobody has stored for a while
        if (!gold.IsFull && gold.GetWorker() > 0 && full > now)
            _due.Add((full, MineIsFull));
        _due.Add((Player.NextMeal(now), MealIsServed));
    }
}
