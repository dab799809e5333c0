using System.Collections.Concurrent;

namespace Gloamhold.Pack;

/// <summary>Makes sounds and music from the recipes in assets/sounds and packs them as sounds/hit.qoa, further takes as hit~2.qoa.</summary>
sealed class SoundPacker : IPacker
{
    /// <summary>A few samples as the encoder packs them. They are part of all cache keys, so that a changed encoder makes all sounds anew.</summary>
    static readonly string _encoderSample = Convert.ToHexString(Qoa.Pack([.. Enumerable.Range(9, 200).Select(static i => (short)(i * i * 77))]));

    public void Pack(Packing packing)
    {
        var instruments = ReadInstruments(packing);
        var jobs = MusicJobs(packing, instruments).Concat(EffectJobs(packing)).ToList(); // the longest first, so that no thread starts a long one at the end
        var studios = new ConcurrentBag<Studio>();
        Parallel.ForEach(Partitioner.Create(jobs, EnumerablePartitionerOptions.NoBuffering), job =>
        {
            if (!studios.TryTake(out var studio))
                studio = new Studio();
            try
            {
                packing.Add($"sounds/{job.Name}.qoa", packing.GetOrMake(job.Key + _encoderSample, () => Qoa.Pack(job.Play(studio).ToSamples())));
                studios.Add(studio);
            }
            catch (Exception fault) when (fault is not (IOException or UnauthorizedAccessException)) // the recipe has been read without a fault, so its numbers must be wrong
            {
                packing.ReportFault(Path.Combine(packing.AssetsFolder, "sounds", job.File), job.Line, $"{job.Name} can't be played with these numbers");
            }
        });
    }

    static Dictionary<string, Recipe> ReadInstruments(Packing packing)
    {
        var instruments = new Dictionary<string, Recipe>();
        ReadRecipes(packing, "instruments.txt", recipe =>
        {
            Timbre.Read(recipe);
            if (!instruments.TryAdd(recipe.Head.Text, recipe))
                throw new RecipeFault(recipe.Head.Number, $"{recipe.Head.Text} stands twice");
        });
        return instruments;
    }

    static List<Job> EffectJobs(Packing packing)
    {
        var jobs = new List<Job>();
        ReadRecipes(packing, "sounds.txt", recipe =>
        {
            var effect = new Effect(recipe);
            for (int take = 1; take <= effect.Takes; take++)
            {
                int number = take;
                string name = take == 1 ? effect.Name : $"{effect.Name}~{take}";
                jobs.Add(new Job(name, "sounds.txt", recipe.Head.Number, $"{recipe.Text}\n{take}", studio => studio.RecordEffect(effect, number)));
            }
        });
        return jobs;
    }

    static IEnumerable<Job> MusicJobs(Packing packing, Dictionary<string, Recipe> instruments)
    {
        string file = Path.Combine(packing.AssetsFolder, "sounds", "music.txt");
        var recipes = new List<Recipe>();
        ReadRecipes(packing, "music.txt", recipes.Add);
        var pieces = Piece.Read(recipes, fault => packing.ReportFault(file, fault.Line, fault.Message));
        foreach (var piece in pieces.OrderByDescending(piece => piece.SecondsAt(piece.TotalBeats)))
        {
            foreach (var (line, what) in TuneCheck.FindFaults(piece))
                packing.ReportFault(file, line, what);
            var strangers = piece.Band.Where(seat => !instruments.ContainsKey(seat.Instrument)).ToList();
            foreach (var seat in strangers)
                packing.ReportFault(file, piece.Recipe.Head.Number, $"{piece.Name}: there is no instrument \"{seat.Instrument}\"");
            if (strangers.Count > 0)
                continue;
            var band = piece.Band.Select(seat => instruments[seat.Instrument].Text);
            yield return new Job(piece.Name, "music.txt", piece.Recipe.Head.Number, string.Join('\n', band.Prepend(piece.Recipe.Text)), studio => studio.RecordMusic(piece, instruments));
        }
    }

    /// <summary>Passes each recipe of a file to a function, and reports the faults that this throws.</summary>
    static void ReadRecipes(Packing packing, string name, Action<Recipe> read)
    {
        string file = Path.Combine(packing.AssetsFolder, "sounds", name);
        if (!File.Exists(file))
            return;
        foreach (var recipe in Recipe.Read(File.ReadAllLines(file)))
            try
            {
                read(recipe);
            }
            catch (RecipeFault fault)
            {
                packing.ReportFault(file, fault.Line, fault.Message);
            }
    }

    /// <summary>A sound to make. The key is everything that the sound depends on.</summary>
    sealed record Job(string Name, string File, int Line, string Key, Func<Studio, Tape> Play);
}
