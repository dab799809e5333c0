using Gloamhold.Engine;

namespace Gloamhold.Pack;

/// <summary>Reads every model as the game will, and checks what only all of them together can tell.</summary>
sealed class ModelCheck(IReadOnlyDictionary<string, ModelText> texts, Palette palette, Action<ModelFault> fault)
{
    readonly Dictionary<(string File, int Line, string Part), bool> _clipParts = [];

    public void Run()
    {
        var models = texts.Values.ToDictionary(text => text.Name, Read);
        foreach (var (name, model) in models)
        {
            var line = texts[name].Top;
            foreach (var (socket, item) in model.Wears)
                if (!model.Sockets.ContainsKey(socket))
                    fault(line.Fault($"{name} has no place \"{socket}\" for its {item}"));
            foreach (string hidden in model.Hides)
                if (!models.Values.Any(wearer => wearer.Parts.Any(part => part.Name == hidden)))
                    fault(line.Fault($"{name} hides \"{hidden}\", which is no part of any model"));
        }
        // Clips are shared by models of many shapes: a part must exist in one of them.
        foreach (var ((file, line, part), known) in _clipParts)
            if (!known)
                fault(new(file, line, $"no model with this clip has the part \"{part}\""));
    }

    Model Read(ModelText text) => new ModelReader(text.Name, texts.GetValueOrDefault, palette, fault) { OnClipPart = Note }.Read(text);

    void Note(ModelLine line, string part, bool known)
    {
        var key = (line.File, line.Number, part);
        _clipParts[key] = known || _clipParts.GetValueOrDefault(key);
    }
}
