using System.Diagnostics;

namespace Gloamhold.Desktop;

/// <summary>Lets the packer make a table of a floor plan that somebody has drawn, so that he can walk over it in the running game.</summary>
public static class PlanTable
{
    static readonly string _packer = Path.Combine(AppContext.BaseDirectory, "../../../../pack/bin/Release/net10.0/Gloamhold.Pack.dll");

    /// <exception cref="InvalidDataException">It can't be finished, or there is no packer here: only those who build the game have one.</exception>
    public static byte[] Read(string plan)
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
