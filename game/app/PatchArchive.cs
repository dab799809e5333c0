using System.Reflection;
using System.Security.Cryptography;

namespace Gloamhold;

/// <summary>What changes the game between two releases: a signature, and behind it the zip that it vouches for.</summary>
static class PatchArchive
{
    const int SignatureLength = 64; // ECDSA over P-256
    const long Largest = 1 << 28;

    /// <summary>The public key that this build was given as its property PatchKey.</summary>
    public static string BuildKey { get; } =
        typeof(PatchArchive).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(static data => data.Key == "PatchKey")?.Value ?? "";

    /// <summary>All that an archive holds. Null if any of it can't be trusted; the log says why.</summary>
    public static Dictionary<string, byte[]>? Open(string path, string password, string key)
    {
        try
        {
            using var file = File.OpenRead(path);
            if (file.Length is < SignatureLength or > Largest)
                throw new InvalidDataException($"It has {file.Length} bytes.");
            byte[] data = new byte[file.Length];
            file.ReadExactly(data);
            if (!IsSigned(data, key))
                throw new InvalidDataException("It is damaged or signed by somebody else.");
            using var patch = new Assets();
            if (!patch.Overlay(new MemoryStream(Content(data)), password))
                throw new InvalidDataException("It can't be unpacked.");
            return patch.Names.ToDictionary(static name => name, name => patch.Bytes(name)!);
        }
        catch (Exception fault) // a foreign file and a foreign key fail in many ways
        {
            Log.Error("The patch is left out and the game goes on as it was shipped", fault);
            return null;
        }
    }

    /// <summary>What stands behind a signature.</summary>
    public static byte[] Content(byte[] signed) => signed[SignatureLength..];

    /// <summary>Whether the owner of the key vouches for what stands behind the signature. Without a key nobody does.</summary>
    public static bool IsSigned(ReadOnlySpan<byte> data, string key)
    {
        if (key.Length == 0 || data.Length < SignatureLength)
            return false;
        using var signer = ECDsa.Create();
        signer.ImportSubjectPublicKeyInfo(Convert.FromBase64String(key), out _);
        return signer.VerifyData(data[SignatureLength..], data[..SignatureLength], HashAlgorithmName.SHA256);
    }
}
