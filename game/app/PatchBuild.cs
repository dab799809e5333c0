using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;
using System.Runtime.Loader;
using System.Security.Cryptography;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A newer build of the game's code from a patch. It is stored with its signature, which each start checks again, and runs instead of the shipped build until it fails.</summary>
/// <param name="key">The public key that checks the signature; null for the one of the running build.</param>
public sealed class PatchBuild(string? key = null)
{
    const int MaxTries = 2;
    const string TriesKey = "tries", FailedKey = "failed";

    readonly SafeFile _file = new(DataFolder.File("Gloamhold.patch.bytes"));
    readonly Preferences _history = new(DataFolder.File("patch.json")); // the number of failed starts, and the hash of the last build that failed

    /// <summary>Stores a build for the next start; null returns to the shipped one. A build that has failed or isn't newer is not accepted.</summary>
    public void Store(byte[]? build)
    {
        try
        {
            if (build is null || !IsTrusted(build) || !IsNewer(build) || HashOf(build) == _history.Get(FailedKey, ""))
                _file.Delete();
            else if (_file.Read(static kept => kept) is not { } kept || !kept.AsSpan().SequenceEqual(build))
            {
                _file.Write(build);
                SaveValue(TriesKey, 0);
            }
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Error("The patch's build of the game could not be kept", fault);
        }
    }

    /// <summary>Returns the build to start, without its signature; null for the shipped one. The start counts as failed until <see cref="ConfirmStart"/> is called.</summary>
    public byte[]? GetBuildToStart()
    {
        if (_file.Read(static kept => kept) is not { } build)
            return null;
        int tries = _history.Get(TriesKey, 0);
        bool trusted = IsTrusted(build);
        if (tries < MaxTries && trusted && IsNewer(build))
            return SaveValue(TriesKey, tries + 1) ? PatchArchive.WithoutSignature(build) : null; // if the try can't be counted, a broken build would be started again and again
        if (tries >= MaxTries)
        {
            Log.Error($"The patch's build of the game failed to start {tries} times. The shipped one runs again.");
            SaveValue(FailedKey, HashOf(build));
        }
        _file.Delete();
        return null;
    }

    /// <summary>Called when the game has started successfully.</summary>
    public void ConfirmStart()
    {
        if (_history.Get(TriesKey, 0) > 0)
            SaveValue(TriesKey, 0);
    }

    bool IsTrusted(byte[] build)
    {
        bool signed = PatchArchive.IsSigned(build, key ?? PatchArchive.BuildKey);
        if (!signed)
            Log.Error("Somebody else's build of the game lies in the data folder. It isn't run.");
        return signed;
    }

    static bool IsNewer(byte[] build)
    {
        try
        {
            using var file = new PEReader(new MemoryStream(PatchArchive.WithoutSignature(build)));
            var name = file.GetMetadataReader().GetAssemblyDefinition().GetAssemblyName();
            var shipped = AssemblyLoadContext.Default.LoadFromAssemblyName(new("Gloamhold")).GetName();
            return name.Name == shipped.Name && name.Version > shipped.Version;
        }
        catch (Exception fault) when (fault is BadImageFormatException or InvalidOperationException)
        {
            Log.Error("The patch's build of the game is none", fault);
            return false;
        }
    }

    static string HashOf(byte[] build) => Convert.ToHexString(SHA256.HashData(build));

    bool SaveValue(string key, JsonNode value)
    {
        _history.Set(key, value);
        return _history.Save();
    }
}
