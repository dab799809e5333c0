using System.Numerics;

namespace Gloamhold;

/// <summary>Now and then lets the keeper of a house in the town say something, while no dialog is open.</summary>
/// <param name="keepers">Each house, with the id of its keeper's first text.</param>
public sealed class Gossip(Widget bubble, params (Widget House, uint FirstWord)[] keepers) : Component
{
    const uint Words = 10;
    const float Least = 10, Most = 30, Reading = 7, Fade = .2f; // seconds
    const float Above = 25, Edge = 200; // units: how high the bubble hangs above the middle of its house, and how far from the middle of the canvas at most

    float _wait = Least;
    Widget? _speaks;

    protected override void OnShown() => Hush();

    protected override void OnFrame()
    {
        if (uiManager.Instance.HasDialog() || _speaks is { Shown: false })
            Hush();
        else if ((_wait -= Scene.Clock.RealDelta) > 0)
            return;
        else if (bubble.Active)
            Hush();
        else
            Say();
    }

    /// <summary>Lets a keeper speak whose house can be seen and is open.</summary>
    public void Say()
    {
        var awake = keepers.Where(static keeper => keeper.House.Shown && keeper.House.Get<Door>() is not { IsOpen: false }).ToArray();
        if (awake.Length == 0)
            return;
        var (house, firstWord) = awake[Scene.Dice.Whole(0, awake.Length)];
        (_speaks, _wait) = (house, Reading);
        ((Widget)bubble.Children[0]).TextId = (firstWord + (uint)Scene.Dice.Whole(0, (int)Words)).ToString();
        bubble.Position = new Vector3(Math.Clamp(house.Position.X, -Edge, Edge), house.Position.Y + Above, 0);
        (bubble.Active, bubble.Alpha) = (true, 0);
        bubble.FadeTo(1, Fade).Real();
    }

    void Hush() => (bubble.Active, _speaks, _wait) = (false, null, Scene.Dice.Between(Least, Most));
}
