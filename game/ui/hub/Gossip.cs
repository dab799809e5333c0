using System.Numerics;

namespace Gloamhold;

/// <summary>Now and then lets the keeper of a house in the town say something, while no dialog is open.</summary>
/// <param name="keepers">Each house, with the id of its keeper's first text.</param>
public sealed class Gossip(Widget bubble, params (Widget House, uint FirstWord)[] keepers) : Component
{
    const uint TextsPerKeeper = 10;
    const float MinPause = 10, MaxPause = 30, ReadSeconds = 7, Fade = .2f; // seconds
    const float BubbleHeight = 25, MaxBubbleX = 200; // units: how high the bubble hangs above the middle of its house, and how far from the middle of the canvas at most

    float _wait = MinPause;
    Widget? _speaker;

    protected override void OnShown() => EndSpeech();

    protected override void OnFrame()
    {
        if (uiManager.Instance.HasDialog() || _speaker is { Shown: false })
            EndSpeech();
        else if ((_wait -= Scene.Clock.RealDelta) > 0)
            return;
        else if (bubble.Active)
            EndSpeech();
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
        (_speaker, _wait) = (house, ReadSeconds);
        ((Widget)bubble.Children[0]).TextId = (firstWord + (uint)Scene.Dice.Whole(0, (int)TextsPerKeeper)).ToString();
        bubble.Position = new Vector3(Math.Clamp(house.Position.X, -MaxBubbleX, MaxBubbleX), house.Position.Y + BubbleHeight, 0);
        (bubble.Active, bubble.Alpha) = (true, 0);
        bubble.FadeTo(1, Fade).Real();
    }

    void EndSpeech() => (bubble.Active, _speaker, _wait) = (false, null, Scene.Dice.Between(MinPause, MaxPause));
}
