namespace Gloamhold.Pack;

/// <summary>Checks the effects and biomes, which <see cref="PlainPacker"/> packs, and lets other assets refer to them.</summary>
sealed class WorldPacker : IPacker
{
    public void Pack(Packing packing)
    {
        foreach (string file in packing.Files("effects", "*.txt"))
            Check(packing, file, "effect", text => EffectKind.Read(text).Select(static kind => kind.Name));
        foreach (string file in packing.Files("world", "*.region"))
            Check(packing, file, "biome", text =>
            {
                var biomes = Biome.Read(text);
                foreach (var blockModels in biomes.Values.Select(static biome => biome.BlockModels))
                {
                    foreach (string model in blockModels.ModelNames)
                        packing.Need("entry", model + ".model", file, 0);
                    foreach (string effect in blockModels["weather"])
                        packing.Need("effect", effect, file, 0);
                }
                return biomes.Keys;
            });
    }

    static void Check(Packing packing, string file, string kind, Func<string, IEnumerable<string>> read)
    {
        try
        {
            foreach (string name in read(File.ReadAllText(file)))
                packing.Offer(kind, name);
        }
        catch (TextFault fault)
        {
            packing.ReportFault(file, fault.Line, fault.What);
        }
    }
}
