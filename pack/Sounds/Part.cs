namespace Gloamhold.Pack;

/// <summary>A part of a piece: its chords, and the notes of each musician who plays in it.</summary>
/// <param name="Loud">Added to the strength of all notes; above 0 the part is louder than others.</param>
sealed record Part(float Loud, Dictionary<string, RecipeLine> Lines)
{
    public const string Chords = "chords";

    /// <summary>Reads "part NAME"; "like=" takes over the lines of another part.</summary>
    public static Part Read(RecipeLine line, Settings settings, Dictionary<string, Part> others)
    {
        string like = settings.Text("like");
        if (like.Length > 0 && !others.ContainsKey(like))
            throw new RecipeFault(line.Number, $"there is no part \"{like}\" above");
        var part = new Part(settings.Number("dyn", 0), like.Length > 0 ? new(others[like].Lines) : []);
        settings.CheckAllRead();
        return part;
    }
}
