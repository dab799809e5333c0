namespace Gloamhold.Pack;

/// <summary>The settings in the head of a sound effect's recipe: its loudness, reverb, takes and length.</summary>
sealed class Effect
{
    const float LengthReserve = 1.05f; // sounds can end a little later than their layers say

    public Effect(Recipe recipe)
    {
        Recipe = recipe;
        var head = new Settings(recipe.Head);
        Name = head.Word(0, "sound");
        Takes = Math.Max(1, head.WholeNumber("takes", 1));
        TargetLoudness = head.Number("loud", -20);
        float[] room = head.Numbers("room", .12f, .5f);
        (ReverbAmount, ReverbSeconds) = (room[0], room[1]);
        float loop = head.Number("loop", 0);
        Loops = loop > 0;
        head.CheckAllRead();

        var timbres = Timbre.Read(recipe);
        if (timbres.Length == 0)
            throw new RecipeFault(recipe.Head.Number, $"{Name} has no layers");
        // The last reverb counts from 30% of its sound on, because the rest is softer.
        Seconds = Loops ? loop : LengthReserve * timbres.Max(timbre => MathF.Max(timbre.End, timbre.End - timbre.Length * .7f + ReverbSeconds));
    }

    public Recipe Recipe { get; }
    public string Name { get; }
    public int Takes { get; }
    public float TargetLoudness { get; }
    public float ReverbAmount { get; }
    public float ReverbSeconds { get; }
    public float Seconds { get; }
    public bool Loops { get; }
}
