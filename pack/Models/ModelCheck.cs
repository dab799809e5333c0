namespace Gloamhold.Pack;

/// <summary>Reads every model as the game does, and checks what depends on other models and assets.</summary>
sealed class ModelCheck(IReadOnlyDictionary<string, ModelText> texts, Palette palette, Packing packing, Action<ModelFault> fault)
{
    /// <summary>The calls in clips that the game answers. Any other name would silently do nothing.</summary>
    static readonly HashSet<string> _knownCalls =
    [
        "OnAttack", "OnSkillAttack", "OnComboAttack", "OnRoar", "OnDanceEnd", "OnSound", "DisableAnim",
        "ActiveWeaponTrail", "ActiveTrail", "DeactiveTrail", "PlayFX", "StopFX", "ScreenShake",
    ];

    /// <summary>The call that makes an attack do damage, by the beginning of its clip's name. DUNT is a critical blow; EXCHANGE begins a monster's second set of clips, whose names have an E in front.</summary>
    static readonly (string Clip, string Blow)[] _damageCalls =
        [("ATTACK", "OnAttack"), ("DUNT", "OnAttack"), ("COMBO", "OnComboAttack"), ("SKILL", "OnSkillAttack"), ("ROAR", "OnRoar"), ("EXCHANGE", "OnSkillAttack"), ("EACHANGEBACK", "OnSkillAttack")];

    readonly Dictionary<(string File, int Line, string Part), bool> _clipParts = [];

    public void Run()
    {
        var models = texts.Values.ToDictionary(text => text.Name, Read);
        foreach (var (name, model) in models)
        {
            var line = texts[name].Top;
            foreach (var (socket, item) in model.DefaultItems)
                if (!model.Sockets.ContainsKey(socket))
                    fault(line.Fault($"{name} has no place \"{socket}\" for its {item}"));
            foreach (string hidden in model.HiddenWearerParts)
                if (!models.Values.Any(wearer => wearer.Parts.Any(part => part.Name == hidden)))
                    fault(line.Fault($"{name} hides \"{hidden}\", which is no part of any model"));
            foreach (var (effect, _) in model.Effects.Values)
                packing.Need("effect", effect, line.File, line.Number);
            foreach (var note in texts[name].Top.Below.Where(below => below.Words is ["note", _, _, ..]))
                CheckNote(note);
            foreach (var clip in texts[name].Top.Below.Where(below => below.Words is ["clip", _, ..]))
                CheckClip(clip, model);
        }
        // Models of many shapes share clips, so a part only has to exist in one of these models.
        foreach (var ((file, line, part), known) in _clipParts)
            if (!known)
                fault(new(file, line, $"no model with this clip has the part \"{part}\""));
    }

    /// <summary>Checks a note for the game, which knows only "note fight VOICE STRUCK SPARKS".</summary>
    void CheckNote(ModelLine line)
    {
        if (line.Words is not [_, "fight", var voice, var struck, var sparks])
        {
            fault(line.Fault("only \"note fight\" is known, with a voice, a sound and an effect"));
            return;
        }
        foreach (string sound in new[] { $"{voice}-attack", $"{voice}-dead", struck })
            packing.Need("entry", $"{sound}.qoa", line.File, line.Number);
        packing.Need("effect", sparks, line.File, line.Number);
    }

    void CheckClip(ModelLine line, Model model)
    {
        string name = line.Words[1];
        foreach (var row in line.Below)
            foreach (string word in row.Words.Where(word => word.StartsWith('!')))
            {
                string[] call = word.TrimEnd(',')[1..].Split(':', 2);
                if (!_knownCalls.Contains(call[0]))
                    fault(row.Fault($"nothing answers the call \"{call[0]}\""));
                else if (call[0] == "OnSound")
                    packing.Need("entry", $"{call.ElementAtOrDefault(1)}.qoa", row.File, row.Number);
            }
        foreach (var (clip, blow) in _damageCalls)
            if ((name.StartsWith(clip) || name.StartsWith($"E{clip}")) && model.Clips.TryGetValue(name, out var read) && read.TimeOf(blow) is null)
                fault(line.Fault($"{name} never lands: it needs \"!{blow}\""));
    }

    Model Read(ModelText text) => new ModelReader(text.Name, texts.GetValueOrDefault, palette, fault) { OnClipPart = RecordClipPart }.Read(text);

    void RecordClipPart(ModelLine line, string part, bool known)
    {
        var key = (line.File, line.Number, part);
        _clipParts[key] = known || _clipParts.GetValueOrDefault(key);
    }
}
