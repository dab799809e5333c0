/*
 * Turns the text of a clip into tracks of keys, one for each part and channel that moves, and a
 * list of timed events. Read checks the head, then ReadRow collects keys, events and row times in
 * the shared fields. Only when all rows are in can AddRests fill in the keys for "rest", and
 * Compile then completes the ends of each track. The fields are cleared for each clip, so a reader
 * can be used again but reads one clip at a time. Faults in rows are reported and reading goes on;
 * a bad head gives null.
 */
namespace Gloamhold.Engine;

/// <summary>Reads the clips of a model. Parts that the model lacks are skipped, because models of many shapes share clips.</summary>
sealed class ClipReader(IReadOnlyList<Part> parts, Action<ModelFault> fault)
{
    /// <summary>
    /// Smooth is left out because it is what a row without an ease gets.
    /// </summary>
    static readonly Dictionary<string, KeyEase> _eases = Enum.GetValues<KeyEase>().Where(ease => ease != KeyEase.Smooth).ToDictionary(ease => ease.ToString().ToLowerInvariant());
    static readonly Dictionary<string, Channel> _channels = new()
    {
        ["x"] = Channel.TurnX,
        ["y"] = Channel.TurnY,
        ["z"] = Channel.TurnZ,
        ["side"] = Channel.Side,
        ["up"] = Channel.Up,
        ["fwd"] = Channel.Forward,
        ["sq"] = Channel.Squash,
        ["tall"] = Channel.Tall,
        ["big"] = Channel.Big,
    };

    /// <summary>
    /// If a name occurs twice the first part wins; without DistinctBy the dictionary would throw.
    /// </summary>
    readonly Dictionary<string, int> _partIndices = parts.Index().DistinctBy(part => part.Item.Name).ToDictionary(part => part.Item.Name, part => part.Index);
    /// <summary>
    /// By target, the number that Moves.Index makes of part and channel. A list is created only
    /// together with its first key, so none is empty, and Compile relies on that.
    /// </summary>
    readonly SortedDictionary<int, List<(float Time, float Value, KeyEase Ease)>> _tracks = [];
    readonly List<(float Time, KeyEase Ease, HashSet<int>? Named)> _rows = []; // with the tracks that the row names, or null if it has no "rest"
    readonly List<ClipEvent> _events = [];

    /// <summary>Called for each part that a clip names, with the line, the part's name, and whether the model has it.</summary>
    public Action<ModelLine, string, bool>? OnPart { get; init; }

    /// <summary>Reads "clip NAME LENGTH [loop | hold]" and its rows.</summary>
    public Clip? Read(ModelLine head)
    {
        float length = 0;
        if (head.Words.Length is < 3 or > 4 || !AssetNumber.TryRead(head.Words[2], out length) || length <= 0 || head.Words.ElementAtOrDefault(3) is not (null or "loop" or "hold"))
        {
            fault(head.Fault("a clip needs a name and a length above 0, then \"loop\", \"hold\" or nothing"));
            return null;
        }
        bool loops = head.Words.ElementAtOrDefault(3) == "loop";
        _tracks.Clear();
        _rows.Clear();
        _events.Clear();
        foreach (var row in head.Below)
            ReadRow(row, length);
        AddRests();
        return new()
        {
            Name = head.Words[1],
            Length = length,
            Loops = loops,
            Holds = head.Words.ElementAtOrDefault(3) == "hold",
            Events = [.. _events],
            Tracks = [.. _tracks.Select(track => Compile(track.Key, track.Value, length, loops))],
        };
    }

    /// <summary>Reads a row: "TIME [EASE] PART CHANNELvalue …, PART … !Event:argument". "rest" returns all values that the row doesn't name to the rest pose.</summary>
    void ReadRow(ModelLine row, float length)
    {
        // Rows must come in order of time, which keeps the keys of each track sorted without a
        // sort. Equal times are allowed. A rejected row isn't stored, so the next one is compared
        // with the last good row.
        float previousTime = _rows.Count > 0 ? _rows[^1].Time : 0;
        if (!AssetNumber.TryRead(row.Words[0], out float time) || time < previousTime || time > length)
        {
            fault(row.Fault($"\"{row.Words[0]}\" is no time between the row before ({previousTime}) and the clip's end ({length})"));
            return;
        }
        int next = 1;
        // An ease counts only directly after the time; further on, the same word would be read as
        // a part.
        if (next < row.Words.Length && _eases.TryGetValue(row.Words[next], out var ease))
            next++;
        else
            ease = KeyEase.Smooth;
        var named = new HashSet<int>();
        bool rest = false;
        string? part = null;
        foreach (string word in row.Words.Skip(next))
        {
            // A comma ends a part: in "armR x30 y10, head y5" both x30 and y10 move armR, and head
            // starts a new part. Events and "rest" are tested first, so they may stand between a
            // part and its values.
            string bare = word.TrimEnd(',');
            if (bare.StartsWith('!'))
                AddEvent(row, bare[1..], time);
            else if (bare == "rest")
                rest = true;
            else if (part == null)
                part = bare;
            else
                AddKeys(row, part, bare, (time, ease), named);
            if (word.EndsWith(','))
                part = null;
        }
        _rows.Add((time, ease, rest ? named : null));
    }

    void AddEvent(ModelLine row, string text, float time)
    {
        string[] parts = text.Split(':', 2);
        if (parts[0].Length == 0)
            fault(row.Fault("\"!\" needs the name of a call"));
        // The argument is an int if possible, then a float, then the text itself, and null without
        // a colon. Only the first colon splits, so the text may contain more.
        object? argument = parts.Length == 1 ? null : int.TryParse(parts[1], out int whole) ? whole : AssetNumber.TryRead(parts[1], out float number) ? number : parts[1];
        _events.Add(new(time, parts[0], argument));
    }

    void AddKeys(ModelLine row, string part, string move, (float Time, KeyEase Ease) key, HashSet<int> named)
    {
        // Cuts the number off the end: "x-30" becomes the channel "x" and the value -30.
        string channelName = move.TrimEnd("-.0123456789".ToCharArray());
        if (!_channels.TryGetValue(channelName, out var channel) || !AssetNumber.TryRead(move.AsSpan(channelName.Length), out float value))
        {
            fault(row.Fault($"\"{move}\" moves nothing: it needs x, y, z, up, fwd, side, sq, tall or big and a number"));
            return;
        }
        if (!part.EndsWith('*'))
            AddKey(row, part, channel, value, key, named);
        else
        {
            // A star stands for both sides: "arm* y20" turns armR by 20 and armL by -20, while
            // "arm* x20" turns both by 20.
            bool changesSign = channel is Channel.TurnY or Channel.TurnZ or Channel.Side;
            AddKey(row, part[..^1] + "R", channel, value, key, named);
            AddKey(row, part[..^1] + "L", channel, changesSign ? -value : value, key, named);
        }
    }

    void AddKey(ModelLine row, string part, Channel channel, float value, (float Time, KeyEase Ease) key, HashSet<int> named)
    {
        bool known = _partIndices.TryGetValue(part, out int partIndex);
        // Reported for unknown parts too, so that the caller can notice names that fit no model,
        // although they are no fault here.
        OnPart?.Invoke(row, part, known);
        if (!known)
            return;
        int target = Moves.Index(partIndex, channel);
        // Noted even if the row has no "rest", since that word may still follow.
        named.Add(target);
        if (!_tracks.TryGetValue(target, out var keys))
            _tracks.Add(target, keys = []);
        keys.Add((key.Time, value, key.Ease));
    }

    void AddRests()
    {
        // This runs after all rows so that "rest" also reaches tracks that first appear in a later
        // row. If armR has x30 at 0 and the row at .5 says "rest head y5", armR gets its rest
        // value at .5.
        foreach (var (time, ease, named) in _rows)
            if (named != null)
                foreach (var (target, keys) in _tracks)
                    if (!named.Contains(target))
                        keys.Insert(keys.Count(key => key.Time <= time), (time, RestOf(target), ease));
    }

    /// <summary>Returns the track of a channel. A loop starts and ends with the same value; other tracks without a key at 0 start from the rest pose.</summary>
    static Track Compile(int target, List<(float Time, float Value, KeyEase Ease)> keys, float length, bool loops)
    {
        // A loop whose last key is at its end starts with that key's value, so that it closes
        // without a jump.
        if (keys[0].Time > 0)
            keys.Insert(0, (0, loops && keys[^1].Time >= length ? keys[^1].Value : RestOf(target), KeyEase.Smooth));
        // This needs the key at 0 from the step above. A loop of length 1 with a single key at .5
        // thus gets the rest value at both 0 and 1.
        if (loops && keys[^1].Time < length)
            keys.Add((length, keys[0].Value, KeyEase.Smooth));
        return new(target, [.. keys.Select(key => key.Time)], [.. keys.Select(key => key.Value)], [.. keys.Select(key => key.Ease)]);
    }

    /// <summary>
    /// Relies on Moves.Index keeping the channel as the remainder of the target; the part makes no
    /// difference to the rest value.
    /// </summary>
    static float RestOf(int target) => Moves.AtRest((Channel)(target % Moves.ChannelCount));
}
