namespace Gloamhold;

/// <summary>The sounds and sparks of a fighter. The model of a monster defines them: "note fight VOICE STRUCK SPARKS".</summary>
/// <param name="Voice">The first part of the names of the fighter's sounds: VOICE-attack and VOICE-dead.</param>
/// <param name="Struck">The sound when the fighter is hit.</param>
/// <param name="Sparks">The effect that the fighter's blows show on others.</param>
public readonly record struct FightEffects(string Voice, string Struck, string Sparks)
{
    static readonly FightEffects _hero = new("", "hit", "hit-cut"), _default = new("beast", "hit", "hit-blunt");

    /// <summary>True if the fighter uses claws or teeth.</summary>
    public bool HasClaws => Sparks == "hit-bite";

    public static FightEffects Of(IRole role)
    {
        if (role is not Monster monster)
            return _hero;
        var notes = GameApplication.Instance.Library.Models[monster._data._prefab].Notes;
        return notes.TryGetValue("fight", out string[]? note) ? new(note[0], note[1], note[2]) : _default;
    }
}
