/*
 * Turns the line tree of one model, and of the models that it is like, into a Model in two passes.
 * ReadText and ReadLine first walk the texts in order and only collect: settings go into
 * dictionaries, where a later line replaces an earlier one, and body lines wait in _bodyLines.
 * Read then adds the root part and sends the waiting lines through AddLine, which follows the
 * indentation down and fills _parts, _pieces and _sockets. Clips come last, because ClipReader
 * needs the complete parts. Nothing clears the fields, so a reader serves for one Read.
 */
using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Builds a model from its text and the texts that it is based on. Reading goes on after a fault, so that one run reports them all.</summary>
sealed class ModelReader(string name, Func<string, ModelText?> find, Palette palette, Action<ModelFault> fault)
{
    /// <summary>
    /// Body lines in reading order, each with the part that "in" named, or null for the root. They
    /// wait until all texts are read, so that a "drop" can still take out a line that came in
    /// through "like".
    /// </summary>
    readonly List<(ModelLine Line, string? Into)> _bodyLines = [];
    readonly Dictionary<string, ModelLine> _clips = [];
    readonly Dictionary<string, string> _wears = [];
    readonly Dictionary<int, (string Effect, string Socket)> _effects = [];
    readonly Dictionary<string, string[]> _notes = [];
    readonly Dictionary<string, Vector3> _tints = [];
    /// <summary>
    /// _openTexts holds the names of the texts that are being read at this moment, which is how a
    /// circle of "like" lines is noticed.
    /// </summary>
    readonly List<string> _hides = [], _openTexts = [];
    /// <summary>
    /// A parent stands before its children. Pieces, sockets and child parts refer to a part by its
    /// index here, so entries must not be moved or removed.
    /// </summary>
    readonly List<Part> _parts = [];
    readonly List<Piece> _pieces = [];
    readonly Dictionary<string, Socket> _sockets = [];
    float _scale = 1;

    /// <summary>Called for each part that a clip names, with the line, the part's name, and whether the model has it.</summary>
    public Action<ModelLine, string, bool>? OnClipPart { get; init; }

    /// <param name="tint">Colours to replace besides those in the text: "moss 5f8a5a cape blue".</param>
    public Model Read(ModelText text, string tint = "")
    {
        ReadText(text);
        // Read after the text, so that these colours win over the tints in it. Faults point to the
        // "model" line.
        if (tint.Length > 0)
            ReadLine(new(text.Top.File, text.Top.Number, ["tint", .. tint.Split(' ')]));
        // The root has to come first, because index 0 is the parent of lines without an "in". It
        // carries the scale in its matrix, so it can only be made once the texts have settled
        // _scale.
        _parts.Add(new("root", Parent: -1, Matrix4x4.CreateScale(_scale), Lag: 0));
        foreach (var (line, into) in _bodyLines)
        {
            // Finds only parts that earlier body lines have added, by their full names: "arm*"
            // makes "armR" and "armL", and "in arm" matches neither.
            int part = into == null ? 0 : _parts.FindIndex(p => p.Name == into);
            if (part >= 0)
                AddLine(line, part, mirrored: false, side: "");
            else
                fault(line.Fault($"\"{into}\" is no part of {name}"));
        }
        return new()
        {
            Name = name,
            Scale = _scale,
            Parts = Part.ComputeRestPose(_parts),
            Pieces = _pieces,
            Sockets = _sockets,
            Clips = ReadClips(),
            DefaultItems = _wears,
            Effects = _effects,
            Notes = _notes,
            HiddenWearerParts = _hides,
        };
    }

    void ReadText(ModelText text)
    {
        _openTexts.Add(text.Name);
        foreach (var line in text.Top.Below)
            ReadLine(line);
        // Closed again at the end, so that two texts can both be like a third one without a fault.
        _openTexts.Remove(text.Name);
    }

    void ReadLine(ModelLine line)
    {
        string[] words = line.Words;
        // There is a first word in each line, since ModelText.Read skips lines without words.
        switch (words[0])
        {
            case "like" when CheckWordCount(line, 1):
                // The other text is read right here, so lines after "like" replace its settings,
                // while lines before it are replaced by them. If a is like b and b is like a,
                // reading a opens both, and the second "like" is reported instead of recursing
                // without end.
                if (_openTexts.Contains(words[1]))
                    fault(line.Fault($"\"{words[1]}\" is in the end like itself"));
                else if (find(words[1]) is { } other)
                    ReadText(other);
                else
                    fault(line.Fault($"there is no model \"{words[1]}\""));
                break;
            // The word "tint" counts too, so whole pairs give an odd length: "tint moss 5f8a5a"
            // has 3 words.
            case "tint" when words.Length % 2 == 0:
                fault(line.Fault("\"tint\" needs pairs of names and colours"));
                break;
            case "tint":
                // The replaced name must be in the palette; the new colour may be a name or six
                // digits. AddPiece looks at _tints after all texts are read, so a tint also
                // recolours inherited pieces.
                for (int i = 1; i < words.Length; i += 2)
                    if (!palette.Has(words[i]))
                        fault(line.Fault($"there is no colour \"{words[i]}\""));
                    else if (palette.Find(words[i + 1]) is { } colour)
                        _tints[words[i]] = colour;
                    else
                        fault(line.Fault($"there is no colour \"{words[i + 1]}\""));
                break;
            case "scale" when CheckWordCount(line, 1):
                if (!AssetNumber.TryRead(words[1], out _scale) || _scale <= 0)
                    fault(line.Fault("\"scale\" needs a number above 0"));
                break;
            case "wear" when CheckWordCount(line, 2):
                _wears[words[1]] = words[2];
                if (find(words[2]) == null)
                    fault(line.Fault($"there is no model \"{words[2]}\""));
                break;
            case "fx" when CheckWordCount(line, 3):
                if (int.TryParse(words[1], out int number))
                    _effects[number] = (words[2], words[3]);
                else
                    fault(line.Fault("\"fx\" needs a number, an effect and a socket"));
                break;
            case "note" when words.Length > 2:
                _notes[words[1]] = words[2..];
                break;
            case "note":
                fault(line.Fault("\"note\" needs a name and what to know"));
                break;
            case "hide":
                _hides.AddRange(words.Skip(1));
                break;
            case "drop":
                // Removes the matching lines read so far, with all that is below them: "drop arm"
                // takes out "arm" and "arm*". Lines nested deeper in a part are not searched.
                foreach (string dropped in words.Skip(1))
                    if (_bodyLines.RemoveAll(b => b.Line.Words[0].TrimEnd('*') == dropped) == 0)
                        fault(line.Fault($"there is no \"{dropped}\" to drop"));
                break;
            case "in" when CheckWordCount(line, 1):
                // The lines below are stored one by one with the part's name, which is looked up
                // only in Read, when parts exist.
                _bodyLines.AddRange(line.Below.Select(below => (below, (string?)words[1])));
                break;
            case "clip" when words.Length > 1:
                // Only the line is kept, so a clip replaces an inherited one of the same name
                // before either is read.
                _clips[words[1]] = line;
                break;
            // A guard that fails lets the switch go on to later cases. Without this one, such a
            // line would reach the default and be taken for a body line.
            case "like" or "scale" or "wear" or "fx" or "in" or "clip":
                break; // the wrong number of words, which has been reported
            default:
                _bodyLines.Add((line, null));
                break;
        }
    }

    /// <summary>Reads all clips. "clip ROAR like DUNT" copies a clip under another name.</summary>
    Dictionary<string, Clip> ReadClips()
    {
        var reader = new ClipReader(_parts, fault) { OnPart = OnClipPart };
        // Copies are set apart by their form, exactly four words with "like" as the third, and
        // made after the other clips are read. So a copy may stand before its source; a copy of a
        // copy works only if the first copy was made earlier.
        var copies = _clips.Values.Where(line => line.Words is [_, _, "like", _]).ToList();
        var clips = _clips.Values.Except(copies).Select(reader.Read).OfType<Clip>().ToDictionary(clip => clip.Name);
        foreach (var copy in copies)
            if (clips.TryGetValue(copy.Words[3], out var clip))
                clips.TryAdd(copy.Words[1], clip with { Name = copy.Words[1] });
            else
                fault(copy.Fault($"there is no clip \"{copy.Words[3]}\""));
        return clips;
    }

    /// <summary>
    /// Counts the words after the first. It runs as a "when" guard, so the fault is reported while
    /// the case is still being chosen.
    /// </summary>
    bool CheckWordCount(ModelLine line, int count)
    {
        if (line.Words.Length == count + 1)
            return true;
        fault(line.Fault($"\"{line.Words[0]}\" needs {count} name{(count > 1 ? "s" : "")} after it"));
        return false;
    }

    /// <summary>Adds the part, piece or socket of a line. A part or piece with a star is also added as a mirror image.</summary>
    void AddLine(ModelLine line, int part, bool mirrored, string side)
    {
        // "+" makes a socket, a word in PieceShape.Kinds a piece and any other word a part, so a
        // part can't bear the name of a shape.
        string word = line.Words[0].TrimEnd('*');
        bool both = line.Words[0].EndsWith('*');
        if (word.StartsWith('+'))
            AddSocket(line, word, part, mirrored, side);
        else if (PieceShape.Kinds.ContainsKey(word))
        {
            // Both copies belong to the same part. Inside a mirrored part the first is the
            // mirrored one and the star adds the plain one.
            AddPiece(line, word, part, mirrored);
            if (both)
                AddPiece(line, word, part, !mirrored);
        }
        else if (both)
        {
            // The whole tree below the line is added twice, once for each side, and takes over the
            // side and the mirroring.
            AddPart(line, word, part, mirrored: false, "R");
            AddPart(line, word, part, mirrored: true, "L");
        }
        else
            AddPart(line, word, part, mirrored, side);
    }

    void AddPart(ModelLine line, string word, int parent, bool mirrored, string side)
    {
        var placed = PlacedLine.Read(line, ["lag", "beat"], fault);
        // A misspelt shape ends up here, because its word is no known kind: "bal .2 moss" has a
        // size and a colour, which a part can't have, so it is reported as a shape.
        if (placed.Size.Count + placed.Points.Count > 0 || placed.Colour != null || !char.IsLetter(word.FirstOrDefault()))
        {
            fault(line.Fault($"there is no shape \"{word}\""));
            return;
        }
        if (_parts.Exists(part => part.Name == word + side))
            fault(line.Fault($"the part \"{word + side}\" stands twice"));
        float beat = placed.Options.GetValueOrDefault("beat");
        // A mirrored part gets the opposite "beat" but the same "lag"; both are 0 if not given.
        _parts.Add(new(word + side, parent, placed.Matrix(mirrored), placed.Options.GetValueOrDefault("lag"), mirrored ? -beat : beat));
        // Taken before the lines below are added, since those can make _parts grow.
        int own = _parts.Count - 1;
        foreach (var below in line.Below)
            AddLine(below, own, mirrored, side);
    }

    /// <summary>Adds a socket. A mirrored part has a "+WEAPON" only on the right, but a "+?HAND" on both sides, as RHAND and LHAND.</summary>
    void AddSocket(ModelLine line, string word, int part, bool mirrored, string side)
    {
        var placed = PlacedLine.Read(line, ["size"], fault);
        if (placed.Size.Count + placed.Points.Count > 0 || placed.Colour != null || line.Below.Count > 0 || word.Length < 2)
            fault(line.Fault("a socket has only a name, a place, a turn and a size"));
        bool onBoth = word.StartsWith("+?");
        // Checked after the line is read, so faults in it are still reported for the left side.
        if (side == "L" && !onBoth)
            return;
        // "+?HAND" becomes "LHAND" on the left and "RHAND" on the right or in a part without a
        // side; "+WEAPON" becomes "WEAPON". A later socket of the same name replaces the earlier
        // one.
        string socket = onBoth ? (side == "" ? "R" : side) + word[2..] : word[1..];
        _sockets[socket] = new(part, placed.Matrix(mirrored), placed.Options.GetValueOrDefault("size", 1), mirrored);
    }

    void AddPiece(ModelLine line, string kind, int part, bool mirrored)
    {
        var (options, points) = PieceShape.Kinds[kind];
        var placed = PlacedLine.Read(line, options, fault);
        // The first check that fails reports its fault and leaves the piece out. "spin" may go
        // without sizes, since Build makes it from its points alone.
        if (placed.Points.Count < points)
            fault(line.Fault($"\"{kind}\" needs {points} points or more"));
        else if (points == 0 && placed.Points.Count > 0)
            fault(line.Fault($"\"{kind}\" has no points"));
        else if (kind != "spin" && (placed.Size.Count == 0 || placed.Size.Any(size => size <= 0)))
            fault(line.Fault($"\"{kind}\" needs sizes above 0"));
        else if (placed.Options.TryGetValue("seg", out float seg) && seg is < 1 or > PieceShape.MaxSegments)
            fault(line.Fault($"\"seg\" needs a number from 1 to {PieceShape.MaxSegments}"));
        else if (line.Below.Count > 0)
            fault(line.Fault("only a part can have lines below it"));
        else if (palette.Read(placed.Colour ?? "", _tints) is not { } paint)
            fault(line.Fault(placed.Colour == null ? "has no colour" : $"there is no colour \"{placed.Colour}\""));
        else
        {
            // A mirrored part only gets a mirrored position and turn, but a piece has to be
            // reflected itself. The reflection is multiplied last, so it acts on the piece after
            // it has been turned and moved.
            var place = placed.Matrix();
            if (mirrored)
                place *= Matrix4x4.CreateScale(-1, 1, 1);
            _pieces.Add(new(new(kind, placed.Size, placed.Points, placed.Options), part, place, placed.Outline, paint));
        }
    }
}
