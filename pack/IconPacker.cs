using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Gloamhold.Pack;

/// <summary>Packs the icon recipes of assets/icons.txt, and beside them the outlines of the package's icons that they start from (icons.json: name, path data).</summary>
sealed partial class IconPacker : IPacker
{
    public void Pack(Packing packing)
    {
        string file = Path.Combine(packing.Assets, "icons.txt");
        if (!File.Exists(file) || packing.Package("@iconify-json/game-icons/icons.json") is not { } package)
            return;
        var icons = JsonNode.Parse(package)!["icons"]!;
        var outlines = new JsonObject();
        string[] lines = File.ReadAllLines(file);
        for (int i = 0; i < lines.Length; i++)
        {
            if (lines[i].Length == 0 || lines[i][0] is '#' or '*') // a comment, or an outline of our own
                continue;
            foreach (Match source in Source().Matches(lines[i]))
                if (icons[source.Value]?["body"]?.GetValue<string>() is not { } body)
                    packing.Fault(file, i + 1, $"the icon package has no {source.Value}");
                else
                    outlines[source.Value] = string.Concat(Outline().Matches(body).Select(m => m.Groups[1].Value));
            packing.Offer("icon", lines[i][..lines[i].IndexOf('=')].Trim());
        }
        packing.Add("icons.txt", File.ReadAllBytes(file));
        packing.Add("icons.json", JsonSerializer.SerializeToUtf8Bytes(outlines));
    }

    // The first word of each layer, unless it is an outline of our own: "= cross-shield steel ; *disc@0,0,.7 gold".
    [GeneratedRegex(@"(?<=[=;]\s*)[a-z0-9-]+")]
    private static partial Regex Source();

    [GeneratedRegex(" d=\"([^\"]+)\"")]
    private static partial Regex Outline();
}
