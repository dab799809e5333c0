namespace Gloamhold;

/// <summary>Keys for the skills and potions: 1 to 5 cast skills in a fight, the space bar casts the pet's, and 6 to 0 use the items at hand.</summary>
public sealed class QuickKeys(SkillBar skills, QuickBar potions) : Component
{
    const int SlotsPerBar = 5;

    protected override void OnFrame()
    {
        var game = GameApplication.Instance;
        if (game.Windows.HasDialog() || game.Windows.IsWaiting)
            return;
        for (int i = 0; i < 2 * SlotsPerBar; i++)
            if (game.Input.Pressed(Key.Digit1 + i))
                if (i >= SlotsPerBar)
                    potions.Use(i - SlotsPerBar);
                else if (game.Fight is not null)
                    skills.Cast(i);
        if (game.Input.Pressed(Key.Space) && game.Fight is not null)
            skills.Cast(SlotsPerBar); // the pet's skill lies behind the hero's
    }
}
