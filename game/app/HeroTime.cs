using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>What goes on for the hero wherever he is.</summary>
sealed class HeroTime(DataManager data) : Component
{
    protected override void OnFixedStep() => data.Hero?.UpdateFix(Clock.FixedStep);
}
