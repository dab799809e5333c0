namespace Gloamhold;

/// <summary>How somebody fights, for eyes and ears. A creature's model says it: "note fight VOICE STRUCK SPARKS".</summary>
/// <param name="Voice">The family of its sounds: VOICE-attack and VOICE-dead.</param>
/// <param name="Struck">How a blow on it sounds.</param>
/// <param name="Sparks">The effect that its own blows leave on others.</param>
public readonly record struct Manners(string Voice, string Struck, string Sparks)
{
    static readonly Manners _hero = new("", "hit", "hit-cut"), _stranger = new("beast", "hit", "hit-blunt");

    /// <summary>With claws or teeth.</summary>
    public bool Scratches => Sparks == "hit-bite";

    public static Manners Of(IRole role)
    {
        if (role is not Monster monster)
            return _hero;
        var notes = GameApplication.Instance.Library.Models[monster._data._prefab].Notes;
        return notes.TryGetValue("fight", out string[]? note) ? new(note[0], note[1], note[2]) : _stranger;
    }
}
