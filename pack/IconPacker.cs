using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Gloamhold.Pack;

/// <summary>Packs the icon recipes of assets/icons.txt, and beside them the shapes of the icon package that they use (icons.json: name, path data).</summary>
sealed partial class IconPacker : IPacker
{
    public void Pack(Packing packing)
    {
        string file = Path.Combine(packing.Assets, "icons.txt");
        if (!File.Exists(file) || packing.Package("@iconify-json/game-icons/icons.json") is not { } package)
            return;
        string recipes = File.ReadAllText(file);
        byte[] shapes = Shapes(recipes, JsonNode.Parse(package)!["icons"]!);
        foreach (string icon in IconBook.Read(recipes, Encoding.UTF8.GetString(shapes), (line, what) => packing.Fault(file, line, what)).Names)
            packing.Offer("icon", icon);
        packing.Add("icons.txt", Encoding.UTF8.GetBytes(recipes));
        packing.Add("icons.json", shapes);
    }

    /// <summary>The path data of all shapes that the recipes name and the package has.</summary>
    static byte[] Shapes(string recipes, JsonNode package)
    {
        var shapes = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (Match layer in Layer().Matches(recipes))
            if (package[layer.Value]?["body"]?.GetValue<string>() is { } body)
                shapes[layer.Value] = string.Concat(Outline().Matches(body).Select(outline => outline.Groups[1].Value));
        return JsonSerializer.SerializeToUtf8Bytes(shapes);
    }

    // The first word of each layer: "= cross-shield steel ; *disc@0,0,.7 gold". A star marks a shape of our own.
    [GeneratedRegex(@"(?<=[=;] *)[a-z0-9-]+")]
    private static partial Regex Layer();

    [GeneratedRegex(" d=\"([^\"]+)\"")]
    private static partial Regex Outline();
}
