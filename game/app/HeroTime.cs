namespace Gloamhold;

/// <summary>Updates the hero wherever he is: energy, cooldowns, mines and new days.</summary>
sealed class HeroTime(DataManager data) : Component
{
    const float LooksEvery = .5f; // seconds

    float _untilLook;

    protected override void OnFixedStep()
    {
        if (data.Hero is not { } hero)
            return;
        hero.UpdateFix(Clock.FixedStep);
        GameApplication.Instance.TellOfMines(hero);
        if ((_untilLook -= Clock.FixedStep) > 0)
            return;
        _untilLook = LooksEvery;
        hero.UpdateTimeEvent();
    }
}
