namespace Gloamhold.Pack;

/// <summary>Checks the effects and biomes, which <see cref="PlainPacker"/> packs, and lets other assets refer to them.</summary>
sealed class WorldPacker : IPacker
{
    public void Pack(Packing packing)
    {
        foreach (string file in packing.Files("effects", "*.txt"))
            Check(packing, file, "effect", static text => EffectKind.Read(text));
        foreach (string file in packing.Files("world", "*.region"))
            Check(packing, file, "biome", text =>
            {
                foreach (var blockModels in Biome.Read(text).Values.Select(static biome => biome.BlockModels))
                {
                    foreach (string model in blockModels.ModelNames)
                        packing.Need("entry", model + ".model", file, 0);
                    foreach (string effect in blockModels["weather"])
                        packing.Need("effect", effect, file, 0);
                }
            });
    }

    static void Check(Packing packing, string file, string kind, Action<string> read)
    {
        string text = File.ReadAllText(file);
        foreach (var (line, indented, content) in WordReader.LinesOf(text)) // even if the file has a fault, which would otherwise be lost among reports of all that refers to it
            if (!indented && content.Split([' ', '\t'], StringSplitOptions.RemoveEmptyEntries) is [var key, var name, ..] && key == kind && !packing.Offer(kind, name))
                packing.ReportFault(file, line, $"the {kind} {name} stands twice");
        try
        {
            read(text);
        }
        catch (TextFault fault)
        {
            packing.ReportFault(file, fault.Line, fault.What);
        }
    }
}
