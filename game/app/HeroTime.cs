namespace Gloamhold;

/// <summary>Updates the hero wherever he is: energy, cooldowns, mines and new days.</summary>
sealed class HeroTime(DataManager data) : Component
{
    const float CheckInterval = .5f; // seconds

    float _untilCheck;

    protected override void OnFixedStep()
    {
        if (data.Hero is not { } hero)
            return;
        hero.UpdateFix(Clock.FixedStep);
        GameApplication.Instance.ShowMineYields(hero);
        if ((_untilCheck -= Clock.FixedStep) > 0)
            return;
        _untilCheck = CheckInterval;
        hero.UpdateTimeEvent();
    }
}
