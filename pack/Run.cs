using System.Security.Cryptography;
using System.Text;

namespace Gloamhold.Pack;

/// <summary>Packs the assets folder into a bundle, unless nothing has changed since the last run.</summary>
sealed class Run(IPacker[] packers, string assets, string bundle)
{
    /// <summary>Packs the assets. Returns the faults; if there are any, nothing is written.</summary>
    public IReadOnlyList<string> PackIfChanged()
    {
        string stamp = HashInputs(), stampFile = bundle + ".stamp";
        if (File.Exists(bundle) && File.Exists(stampFile) && File.ReadAllText(stampFile) == stamp)
            return [];

        var packing = new Packing(assets, Path.Combine(Path.GetDirectoryName(Path.GetFullPath(bundle))!, "kept"));
        Parallel.ForEach(packers, packer => packer.Pack(packing));
        packing.CheckNeeds();
        if (packing.Faults.Count > 0)
            return packing.Faults;

        Bundle.Write(bundle, packing.Entries);
        File.WriteAllText(stampFile, stamp);
        packing.DeleteUnusedResults();
        return [];
    }

    /// <summary>Returns a hash that changes whenever an asset or the packer's code does.</summary>
    string HashInputs()
    {
        var stamp = new StringBuilder();
        foreach (var module in new[] { typeof(Run).Module, typeof(Bundle).Module })
            stamp.AppendLine(module.ModuleVersionId.ToString());
        foreach (string folder in Directory.EnumerateDirectories(assets).Append(assets).Where(f => Path.GetFileName(f) != "node_modules"))
            foreach (var file in new DirectoryInfo(folder).EnumerateFiles("*", folder == assets ? SearchOption.TopDirectoryOnly : SearchOption.AllDirectories))
                stamp.AppendLine($"{file.FullName} {file.Length} {file.LastWriteTimeUtc.Ticks}");
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(stamp.ToString())));
    }
}
