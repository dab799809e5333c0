/*
 * Sorts the words after the first one of a line into size, position, angles, points, options and
 * colour, and makes a matrix of the position and angles. ModelReader calls Read with the options
 * that fit the line, then checks for itself which of the values are allowed there.
 */
using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>The values in a line of a model's text: size, "@" position, "/" angles, points, options and colour.</summary>
sealed class PlacedLine
{
    readonly List<float> _size = [], _place = [], _angles = [];

    public IReadOnlyList<float> Size => _size;
    public List<Vector3> Points { get; } = [];
    public Dictionary<string, float> Options { get; } = [];
    public string? Colour { get; private set; }
    public bool? Outline { get; private set; }

    /// <summary>Reads a line that may have the given options. The first word that fits nothing else is the colour; another one is a fault.</summary>
    public static PlacedLine Read(ModelLine line, ReadOnlySpan<string> options, Action<ModelFault> fault)
    {
        var placed = new PlacedLine();
        // The list that plain numbers go to. "@" and "/" switch it for the words that follow, so
        // in "box .2 @.1 0 /0 90" only .2 is a size, and sizes have to stand first.
        var numbers = placed._size;
        for (int i = 1; i < line.Words.Length; i++)
        {
            string word = line.Words[i];
            if (word[0] is '@' or '/')
            {
                numbers = word[0] == '@' ? placed._place : placed._angles;
                word = word[1..];
            }
            // A mark may stand alone before its numbers, as in "@ .1 0".
            if (word.Length == 0)
                continue;
            if (AssetNumber.TryRead(word, out float number))
                numbers.Add(number);
            else if (word.Contains(','))
                placed.AddPoint(line, word, fault);
            else if (options.Contains(word))
            {
                // Moves i past the option's number, which would otherwise be added to the current
                // list too.
                if (i + 1 < line.Words.Length && AssetNumber.TryRead(line.Words[i + 1], out number))
                    (placed.Options[word], i) = (number, i + 1);
                else
                    fault(line.Fault($"\"{word}\" needs a number"));
            }
            else if (word is "noline" or "line")
                placed.Outline = word == "line";
            else if (placed.Colour == null)
                placed.Colour = word;
            else
            {
                // Ends the reading, so a line with several unknown words gives one fault.
                fault(line.Fault($"\"{word}\" means nothing here"));
                return placed;
            }
        }
        if (placed._size.Count > 3 || placed._place.Count > 3 || placed._angles.Count > 3)
            fault(line.Fault("has more than three numbers in a row"));
        return placed;
    }

    /// <summary>Returns the matrix of the position and angles, or of their mirror image.</summary>
    public Matrix4x4 Matrix(bool mirrored = false)
    {
        Vector3 place = Vector(_place), angles = Vector(_angles);
        // Negating x and the angles about y and z gives the mirrored place as a plain turn and
        // move, without a reflection in the matrix.
        if (mirrored)
            (place.X, angles.Y, angles.Z) = (-place.X, -angles.Y, -angles.Z);
        // The turn comes first, so a thing turns about its own origin and not about its parent's.
        return Rotations.Matrix(angles) * Matrix4x4.CreateTranslation(place);
    }

    void AddPoint(ModelLine line, string word, Action<ModelFault> fault)
    {
        string[] parts = word.Split(',');
        var point = Vector3.Zero;
        // Two coordinates are enough, and z then stays 0. The loop ends at the first one that is
        // no number.
        bool good = parts.Length is 2 or 3;
        for (int i = 0; good && i < parts.Length; i++)
        {
            good = AssetNumber.TryRead(parts[i], out float number);
            point[i] = number;
        }
        if (good)
            Points.Add(point);
        else
            fault(line.Fault($"\"{word}\" is no point"));
    }

    /// <summary>
    /// Missing numbers count as 0, so "@.1" means .1, 0, 0; numbers after the third are not used.
    /// </summary>
    static Vector3 Vector(List<float> n) => new(n.ElementAtOrDefault(0), n.ElementAtOrDefault(1), n.ElementAtOrDefault(2));
}
