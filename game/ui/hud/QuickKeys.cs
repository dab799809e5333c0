using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>The digits 1 to 5 cast the first skills of two lists, and 6 to 0 drink the potions of the other, as a click on them would.</summary>
public sealed class QuickKeys(ListView skills, ListView potions) : Component
{
    const int Each = 5;

    protected override void OnFrame()
    {
        var game = GameApplication.Instance;
        if (game.Canvas.TakesKeys() || game.Windows.IsWaiting || game.Run?.Fight is null)
            return;
        for (int i = 0; i < 2 * Each; i++)
            if (game.Input.Pressed(Key.Digit1 + i))
                ((i < Each ? skills : potions).Cell(i % Each) as Button)?.Click();
    }
}
