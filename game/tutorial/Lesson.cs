namespace Gloamhold;

/// <summary>One sentence that a hero hears once, at the moment when it helps. All of them stand in <see cref="Lessons"/>.</summary>
/// <param name="Id">From 0 to 63: its row in the table of help texts, and its bit among those that he has had. It never changes.</param>
/// <param name="Place">The window that must lie on top.</param>
/// <param name="Due">What else must be so. When that ends, so does the lesson.</param>
public sealed record Lesson(int Id, Type Place, Func<Player, bool>? Due = null)
{
    /// <summary>Who says it, as an icon.</summary>
    public string Face { get; init; } = "wick";

    /// <summary>What it points at, which must be there: a way to this window, or a part of that name in <see cref="Place"/>.</summary>
    public Type? Door { get; init; }
    public string? Part { get; init; }

    /// <summary>What stands beside that he needs too: the words keep away from there.</summary>
    public bool Apart { get; init; }

    /// <summary>Or somebody or something on the layer that he sees near him.</summary>
    public eBlockFuncType Thing { get; init; }

    /// <summary>The fight waits until he has read it.</summary>
    public bool Holds { get; init; }

    /// <summary>What he gets with it.</summary>
    public Action<Player>? Gift { get; init; }

    /// <summary>How long somebody who strolls about the town is left in peace.</summary>
    public const float Stroll = 30;

    /// <summary>Seconds that must have passed since the one before: who walks or strolls is left in peace, but the moment for the others passes.</summary>
    public float Patience => Holds ? 0 : Place == typeof(uiGame) ? 8 : Place == typeof(uiHome) ? Stroll : 0;

    /// <summary>Seconds until he has read it: on a layer he has other things to look at. Then a tap ends it.</summary>
    public float Takes => Dims ? 1 : 3;

    /// <summary>All but what it points at is dimmed. On a layer only when nothing moves: he needs his eyes there.</summary>
    public bool Dims => Holds || Place != typeof(uiGame);
}
