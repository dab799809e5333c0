/*
 * Gathers the models of all text files by name before checking any, because ModelCheck looks from
 * one model to others. The palette and each model's text are then added as UTF-8, and faults from
 * reading and checking alike go through one local function to the packing.
 */
using System.Text;

namespace Gloamhold.Pack;

/// <summary>Checks assets/models/*.txt and packs each model as an entry of its own, so that a patch can replace a single one.</summary>
sealed class ModelPacker : IPacker
{
    const string PaletteFile = "colours.palette";

    public void Pack(Packing packing)
    {
        // If a name comes twice, the first model stays and the later one only raises a fault.
        var models = new Dictionary<string, ModelText>();
        foreach (string file in packing.Files("models", "*.txt"))
            foreach (var model in ModelText.Read(file, File.ReadAllText(file), Fault))
                if (!models.TryAdd(model.Name, model))
                    Fault(model.Top.Fault($"there are two models \"{model.Name}\""));
        string paletteFile = packing.Files("models", PaletteFile).Single(), palette = File.ReadAllText(paletteFile);

        new ModelCheck(models, Palette.Read(paletteFile, palette, Fault), packing, Fault).Run();
        packing.Add("models/" + PaletteFile, Encoding.UTF8.GetBytes(palette));
        foreach (var model in models.Values)
            packing.Add($"models/{model.Name}.model", Encoding.UTF8.GetBytes(model.Text));

        void Fault(ModelFault fault) => packing.ReportFault(fault.File, fault.Line, fault.What);
    }
}
