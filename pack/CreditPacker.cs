using System.Text;
using System.Text.Json.Nodes;

namespace Gloamhold.Pack;

/// <summary>Packs assets/credits.txt, which the game shows, and checks that it names every npm package whose icons or fonts the game uses.</summary>
sealed class CreditPacker : IPacker
{
    public void Pack(Packing packing)
    {
        string file = Path.Combine(packing.AssetsFolder, "credits.txt");
        string credits = File.Exists(file) ? File.ReadAllText(file) : "";
        var packages = JsonNode.Parse(File.ReadAllText(Path.Combine(packing.AssetsFolder, "package.json")))!["dependencies"]!.AsObject();
        foreach (var (package, _) in packages)
        {
            string name = package[(package.LastIndexOf('/') + 1)..].Replace('-', ' ');
            if (!credits.Contains(name, StringComparison.OrdinalIgnoreCase))
                packing.ReportFault(file, 0, $"does not name {name}, whose work the game uses");
        }
        packing.Add("credits.txt", Encoding.UTF8.GetBytes(credits));
    }
}
