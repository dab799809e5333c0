using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Gloamhold.Pack;

/// <summary>Packs the icon recipes of assets/icons.txt, and in icons.json the path data of the icon package's shapes that they use.</summary>
sealed partial class IconPacker : IPacker
{
    public void Pack(Packing packing)
    {
        string file = Path.Combine(packing.AssetsFolder, "icons.txt");
        if (!File.Exists(file) || packing.ReadPackageFile("@iconify-json/game-icons/icons.json") is not { } package)
            return;
        string recipes = File.ReadAllText(file);
        byte[] shapes = Shapes(recipes, JsonNode.Parse(package)!["icons"]!);
        foreach (string icon in IconBook.Read(recipes, Encoding.UTF8.GetString(shapes), (line, what) => packing.ReportFault(file, line, what)).Names)
            packing.Offer("icon", icon);
        packing.Add("icons.txt", Encoding.UTF8.GetBytes(recipes));
        packing.Add("icons.json", shapes);
    }

    /// <summary>Returns the path data of all shapes that the recipes name and the package has, as a JSON object.</summary>
    static byte[] Shapes(string recipes, JsonNode package)
    {
        var shapes = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (Match layer in Layer().Matches(recipes))
            if (package[layer.Value]?["body"]?.GetValue<string>() is { } body)
                shapes[layer.Value] = string.Concat(PathData().Matches(body).Select(path => path.Groups[1].Value));
        return JsonSerializer.SerializeToUtf8Bytes(shapes);
    }

    // Matches the first word of each layer: cross-shield in "= cross-shield steel ; *disc@0,0,.7 gold". Shapes with a star are defined in icons.txt.
    [GeneratedRegex(@"(?<=[=;] *)[a-z0-9-]+")]
    private static partial Regex Layer();

    [GeneratedRegex(" d=\"([^\"]+)\"")]
    private static partial Regex PathData();
}
