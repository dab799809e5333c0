namespace Gloamhold;

/// <summary>The digits 1 to 5 cast the skills in a fight, the space bar that of the pet, and 6 to 0 drink the potions, as a click on them would.</summary>
public sealed class QuickKeys(SkillBar skills, QuickBar potions) : Component
{
    const int Each = 5;

    protected override void OnFrame()
    {
        var game = GameApplication.Instance;
        if (game.Windows.HasDialog() || game.Windows.IsWaiting)
            return;
        for (int i = 0; i < 2 * Each; i++)
            if (game.Input.Pressed(Key.Digit1 + i))
                if (i >= Each)
                    potions.Use(i - Each);
                else if (game.Fight is not null)
                    skills.Cast(i);
        if (game.Input.Pressed(Key.Space) && game.Fight is not null)
            skills.Cast(Each); // the place behind his own
    }
}
