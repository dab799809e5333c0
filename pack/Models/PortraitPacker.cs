/*
 * Looks up a view for each model in parallel, and for those that have one bakes the posed mesh,
 * paints it and encodes it as WebP. The book, the sources and the library are set up first and
 * then shared by all the parallel calls. An empty array stands for "no picture" throughout, and
 * such a model gets neither an icon nor an entry.
 */
using System.Text;
using SkiaSharp;

namespace Gloamhold.Pack;

/// <summary>Paints a square picture of each model that assets/portraits.txt asks for. It serves as the icon with the model's name.</summary>
sealed class PortraitPacker : IPacker
{
    const string PaletteFile = "colours.palette";
    const int WebpQuality = 88;

    public void Pack(Packing packing)
    {
        string file = Path.Combine(packing.AssetsFolder, "portraits.txt");
        if (!File.Exists(file))
            return;
        var book = new PortraitBook(File.ReadAllText(file), (line, what) => packing.ReportFault(file, line, what));
        string palette = File.ReadAllText(packing.Files("models", PaletteFile).Single());
        // DistinctBy keeps the first model of a name, as ModelPacker does; without it,
        // ToDictionary would throw on a duplicate.
        var models = packing.Files("models", "*.txt").SelectMany(path => ModelText.Read(path, File.ReadAllText(path), IgnoreFault)).DistinctBy(model => model.Name).ToDictionary(model => model.Name);
        var sources = new PortraitSources(palette, models.Values);
        var colours = Palette.Read(PaletteFile, palette, IgnoreFault);

        var assets = new Assets();
        assets.Put(PaletteFile, Encoding.UTF8.GetBytes(palette));
        foreach (var model in models.Values)
            assets.Put(model.Name + ".model", Encoding.UTF8.GetBytes(model.Text));
        var library = new ModelLibrary(assets);
        string engine = typeof(ModelLibrary).Module.ModuleVersionId.ToString(); // new with each build of the engine, whose code makes the meshes

        Parallel.ForEach(models.Keys, name =>
        {
            if (book.Find(name) is not { } view)
                return;
            // The text holds what the picture depends on: the engine's build, the view, and the
            // sources of the model and its stand. IsSound runs before Bake, so a model with faults
            // yields an empty array instead of being baked.
            byte[] picture = packing.GetOrMake($"{engine} {view} {sources.CollectText(name, view.Stand)}", () => IsSound(name) ? Paint(Bake(name, view, library), view, what => packing.ReportFault(file, 0, what)) : []);
            if (picture.Length == 0)
                return;
            packing.Offer("icon", name);
            packing.Add($"portraits/{name}.portrait", picture);
        });

        bool IsSound(string name)
        {
            bool sound = true;
            // Reads the model only to see whether any fault is raised; the model itself is
            // dropped.
            new ModelReader(name, models.GetValueOrDefault, colours, _ => sound = false).Read(models[name]);
            return sound;
        }
    }

    /// <summary>Ignores a model's fault, because <see cref="ModelPacker"/> reports it.</summary>
    static void IgnoreFault(ModelFault fault)
    {
    }

    /// <summary>
    /// A stand comes first: the stand's look is baked with this model in each of its sockets, and
    /// "bare" is then ignored. Without either, the model is baked as it is.
    /// </summary>
    static BakedModel Bake(string model, PortraitView view, ModelLibrary library) =>
        view.Stand.Length > 0 ? library.GetLook(view.Stand, library[view.Stand].Sockets.Keys.ToDictionary(static socket => socket, _ => model)).Value
        : view.Bare.Length > 0 ? library.GetLook(model, new Dictionary<string, string> { [view.Bare] = "" }).Value
        : library.Bake(model);

    /// <summary>Returns a WebP file, or an empty array for a model without shapes, which only holds clips for others.</summary>
    static byte[] Paint(BakedModel model, PortraitView view, Action<string> fault)
    {
        if (model.Meshes.Count == 0)
            return [];
        // A wrong part name is reported, but painting goes on.
        if (view.Part.Length > 0 && !model.Model.Parts.Any(part => part.Name == view.Part))
            fault($"{model.Model.Name} has no part \"{view.Part}\"");
        using var picture = new PortraitPainter(model, view).Paint();
        // These pixels are a view into the picture's memory. The using declarations dispose in
        // reverse order, so the view goes before the picture.
        using var pixels = picture.PeekPixels();
        using var data = pixels.Encode(new SKWebpEncoderOptions(SKWebpEncoderCompression.Lossy, WebpQuality))!;
        return data.ToArray();
    }
}
