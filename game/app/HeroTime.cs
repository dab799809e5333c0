using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>What goes on for the hero wherever he is.</summary>
sealed class HeroTime(DataManager data) : Component
{
    const float LooksEvery = .5f; // seconds

    float _untilLook;

    protected override void OnFixedStep()
    {
        data.Hero?.UpdateFix(Clock.FixedStep);
        if ((_untilLook -= Clock.FixedStep) > 0)
            return;
        _untilLook = LooksEvery;
        data.Hero?.UpdateTimeEvent();
    }
}
