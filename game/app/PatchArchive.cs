using System.Reflection;
using System.Security.Cryptography;

namespace Gloamhold;

/// <summary>Reads patches, which change the game between two releases: a signature, followed by the signed zip file.</summary>
static class PatchArchive
{
    const int SignatureLength = 64; // bytes; ECDSA over P-256
    const long MaxFileLength = 1 << 28;

    /// <summary>The public key in the build property PatchKey; empty if the build got none.</summary>
    public static string BuildKey { get; } =
        typeof(PatchArchive).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(static data => data.Key == "PatchKey")?.Value ?? "";

    /// <summary>Returns the files in a patch by name. If any part can't be trusted, logs the reason and returns null.</summary>
    public static Dictionary<string, byte[]>? Open(string path, string password, string key)
    {
        try
        {
            using var file = File.OpenRead(path);
            if (file.Length is < SignatureLength or > MaxFileLength)
                throw new InvalidDataException($"It has {file.Length} bytes.");
            byte[] data = new byte[file.Length];
            file.ReadExactly(data);
            if (!IsSigned(data, key))
                throw new InvalidDataException("It is damaged or signed by somebody else.");
            using var patch = new Assets();
            if (!patch.Overlay(new MemoryStream(WithoutSignature(data)), password))
                throw new InvalidDataException("It can't be unpacked.");
            return patch.Names.ToDictionary(static name => name, name => patch.Bytes(name)!);
        }
        catch (Exception fault) // a wrong file or key can cause exceptions of any kind
        {
            Log.Error("The patch is left out and the game goes on as it was shipped", fault);
            return null;
        }
    }

    public static byte[] WithoutSignature(byte[] signed) => signed[SignatureLength..];

    /// <summary>True if the data was signed by the owner of the key. Always false with an empty key.</summary>
    public static bool IsSigned(ReadOnlySpan<byte> data, string key)
    {
        if (key.Length == 0 || data.Length < SignatureLength)
            return false;
        using var signer = ECDsa.Create();
        signer.ImportSubjectPublicKeyInfo(Convert.FromBase64String(key), out _);
        return signer.VerifyData(data[SignatureLength..], data[..SignatureLength], HashAlgorithmName.SHA256);
    }
}
