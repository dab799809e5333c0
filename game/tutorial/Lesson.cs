namespace Gloamhold;

/// <summary>One sentence of advice that the player gets once, when it helps. All of them are in <see cref="Lessons"/>.</summary>
/// <param name="Id">From 0 to 63: the row in the table of help texts, and the bit in the save. It never changes.</param>
/// <param name="Window">The window that must be on top.</param>
/// <param name="Condition">A further condition. When it is no longer true, the lesson ends.</param>
public sealed record Lesson(int Id, Type Window, Func<Player, bool>? Condition = null)
{
    /// <summary>The icon of the speaker.</summary>
    public string Face { get; init; } = "wick";

    /// <summary>The target of the pointer, which must be visible: a button that leads to this window, or the widget with the path <see cref="TargetPath"/>.</summary>
    public Type? TargetWindow { get; init; }
    public string? TargetPath { get; init; }

    /// <summary>True if the player also needs what is beside the target. The text keeps away from there.</summary>
    public bool KeepsTextAway { get; init; }

    /// <summary>The kind of block to point at on the layer. The hero must see one near him.</summary>
    public eBlockFuncType TargetBlock { get; init; }

    /// <summary>True if the fight waits until the player has read the lesson.</summary>
    public bool HoldsFight { get; init; }

    /// <summary>The id of the text for a player with a gamepad, if the usual text names a key.</summary>
    public string? GamepadText { get; init; }

    /// <summary>Gives the hero a present with the lesson.</summary>
    public Action<Player>? Gift { get; init; }

    /// <summary>Seconds between two lessons in the town.</summary>
    public const float TownPause = 30;

    /// <summary>Seconds that must have passed since the last lesson. There are pauses on layers and in the town; elsewhere, a late lesson would be useless.</summary>
    public float PauseBefore => HoldsFight ? 0 : Window == typeof(uiGame) ? 8 : Window == typeof(uiHome) ? TownPause : 0;

    /// <summary>Seconds until the lesson counts as read, and a click ends it. On a layer, the player needs longer.</summary>
    public float ReadingSeconds => DimsScreen ? 1 : 3;

    /// <summary>True if everything but the target is darkened. On a layer this happens only while the fight waits, because the player has to see it.</summary>
    public bool DimsScreen => HoldsFight || Window != typeof(uiGame);
}
