using System.Diagnostics;

namespace Gloamhold.Desktop;

/// <summary>Converts a drawn floor plan to a table with the packer, so that a developer can try it in the running game.</summary>
public static class FloorPlanConverter
{
    static readonly string _packer = Path.Combine(AppContext.BaseDirectory, "../../../../pack/bin/Release/net10.0/Gloamhold.Pack.dll");

    /// <exception cref="InvalidDataException">The plan has errors, or there is no packer: only those who build the game have one.</exception>
    public static byte[] Convert(string plan)
    {
        if (!File.Exists(_packer))
            throw new InvalidDataException("Drawings can be read only where the game is built.");
        using var packer = Process.Start(new ProcessStartInfo("dotnet", [_packer, "table", Path.GetFullPath(plan)]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        var faults = packer.StandardError.ReadToEndAsync();
        using var table = new MemoryStream();
        packer.StandardOutput.BaseStream.CopyTo(table);
        packer.WaitForExit();
        return packer.ExitCode == 0 ? table.ToArray() : throw new InvalidDataException(faults.Result.Trim());
    }
}
