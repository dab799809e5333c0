namespace Gloamhold.Pack;

/// <summary>A piece of music that loops: its band, and the notes and chords of all its parts in the order in which they are played.</summary>
sealed class Piece
{
    readonly float _tempo, _swing;

    public Piece(Recipe recipe)
    {
        Recipe = recipe;
        var head = new Settings(recipe.Head);
        Name = head.Words is ["piece", .., var name] ? name : throw new RecipeFault(recipe.Head.Number, "should start with \"piece NAME\"");
        Key = head.Read("key", "C,major", text => new MusicKey(text));
        TargetLoudness = head.Number("loud", -16);
        float[] room = head.Numbers("room", 1.5f, 4500);
        (ReverbSeconds, ReverbBrightness) = (room[0], room[1]);
        _tempo = head.Number("tempo", 100);
        _swing = head.Number("swing", 0);
        BeatsPerBar = head.Number("beats", 4);
        string[] form = head.Text("form", "A").Split(',');
        _ = head.Text("like"); // the other piece is already part of this recipe
        head.CheckAllRead();

        var parts = ReadParts();
        var composer = new Composer(this);
        foreach (string part in form)
            composer.Add(parts.TryGetValue(part, out var next) ? next : throw new RecipeFault(recipe.Head.Number, $"there is no part \"{part}\""));
    }

    public Recipe Recipe { get; }
    public string Name { get; }
    public MusicKey Key { get; }
    public float TargetLoudness { get; }
    public float ReverbSeconds { get; }
    public float ReverbBrightness { get; }

    public float BeatsPerBar { get; }

    public double TotalBeats { get; set; }
    public List<Seat> Band { get; } = [];
    public List<(double Beat, Chord Chord)> Chords { get; } = [];

    /// <summary>Reads the pieces of a file and reports the faulty ones. "like=" copies an earlier piece and changes only what is given.</summary>
    public static List<Piece> Read(IEnumerable<Recipe> recipes, Action<RecipeFault> report)
    {
        var pieces = new List<Piece>();
        foreach (var recipe in recipes)
            try
            {
                string like = new Settings(recipe.Head).Text("like");
                var known = pieces.Find(piece => piece.Name == like);
                if (like.Length > 0 && known == null)
                    throw new RecipeFault(recipe.Head.Number, $"there is no faultless piece \"{like}\" above");
                pieces.Add(new Piece(known?.Recipe.ExtendWith(recipe) ?? recipe));
            }
            catch (RecipeFault fault)
            {
                report(fault);
            }
        return pieces;
    }

    /// <summary>Returns the time of a beat in seconds. Swing 1 plays pairs of eighths as the long and short of a triplet, 0 evenly.</summary>
    public double SecondsAt(double beat)
    {
        double whole = Math.Floor(beat + 1e-9), part = beat - whole, middle = .5 + _swing / 6;
        double swung = part < .5 ? part * 2 * middle : middle + (part - .5) * 2 * (1 - middle);
        return (whole + swung) * 60 / _tempo;
    }

    /// <summary>Returns the index of the chord that sounds at a beat.</summary>
    public int ChordAt(double beat) => Chords.FindLastIndex(chord => chord.Beat <= beat + 1e-6);

    Dictionary<string, Part> ReadParts()
    {
        var parts = new Dictionary<string, Part>();
        Part? part = null;
        foreach (var line in Recipe.Body)
        {
            var settings = new Settings(line);
            string first = settings.Word(0, "player");
            if (first == "play")
            {
                var seat = new Seat(settings);
                Band.RemoveAll(other => other.Name == seat.Name);
                Band.Add(seat);
            }
            else if (first == "part")
                part = parts[settings.Word(1, "part")] = Part.Read(line, settings, parts);
            else if (part == null)
                throw new RecipeFault(line.Number, "stands in no part");
            else if (first != Part.Chords && Band.TrueForAll(seat => seat.Name != first))
                throw new RecipeFault(line.Number, $"nobody in the band is called \"{first}\"");
            else
                part.Lines[first] = line with { Text = line.Text[first.Length..].Trim() };
        }
        return parts;
    }
}
