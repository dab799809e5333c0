namespace Gloamhold.Engine;

/// <summary>The description of an effect in the assets.</summary>
/// <param name="Emitters">The emitters in drawing order.</param>
/// <param name="Flashes">The lights that come with the effect.</param>
/// <param name="StartsOnGround">True if the effect starts on the ground below its target, not at the chest.</param>
public sealed record EffectKind(string Name, IReadOnlyList<Emitter> Emitters, IReadOnlyList<EffectFlash> Flashes, bool StartsOnGround = false)
{
    /// <summary>Reads all effects of a file.</summary>
    /// <exception cref="TextFault">A line is wrong.</exception>
    public static IEnumerable<EffectKind> Read(string text)
    {
        var kinds = new List<EffectKind>();
        List<Emitter> emitters = [];
        List<EffectFlash> flashes = [];
        foreach (var (line, indented, content) in WordReader.LinesOf(text))
        {
            var words = new WordReader(content, line);
            string key = words.NextWord().ToString();
            if (!indented && key == "effect")
            {
                string name = words.NextWord().ToString();
                bool rises = words.HasMore;
                if (rises && words.NextWord() is not "rises")
                    throw words.Fault("only \"rises\" can follow an effect's name");
                kinds.Add(new(name, emitters = [], flashes = [], rises));
            }
            else if (!indented || kinds.Count == 0)
                throw words.Fault($"\"{key}\" belongs to no effect");
            else if (key == "light")
                flashes.Add(EffectFlash.Read(ref words));
            else
                emitters.Add(Emitter.Read(key, ref words));
        }
        return kinds;
    }
}
