using System.Security.Cryptography;
using ICSharpCode.SharpZipLib.Zip;

namespace Gloamhold.Pack;

/// <summary>Makes the signed archive that changes the game between two releases.</summary>
static class PatchMaker
{
    const int KeySize = 256, AesKeySize = 256;

    public const string Usage = """
               dotnet run --project pack -- patch FOLDER ARCHIVE KEY PASSWORD
        FOLDER holds what changes: plain tables such as item.csv, pictures and other assets by their names, a whole gloamhold.bundle, a newer Gloamhold.dll.
        KEY is the private key, a file that stays with you: openssl ecparam -name prime256v1 -genkey -noout -out KEY
        """;

    /// <summary>Writes the archive and prints the public key that builds need to accept it. Returns the exit code.</summary>
    public static int Run(string folder, string archive, string keyFile, string password)
    {
        try
        {
            using var key = ECDsa.Create();
            key.ImportFromPem(File.ReadAllText(keyFile));
            byte[] patch = Make(folder, key, password);
            new SafeFile(archive).Write(patch);
            Console.WriteLine($"{archive}: {patch.Length / 1e6:0.0} MB, for builds with -p:PatchKey={PublicKey(key)}");
            return 0;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or ArgumentException or CryptographicException)
        {
            Console.Error.WriteLine(fault.Message);
            return 1;
        }
    }

    /// <summary>Returns a zip of the folder's files with its signature in front.</summary>
    public static byte[] Make(string folder, ECDsa key, string password)
    {
        if (key.KeySize != KeySize)
            throw new ArgumentException("The key must be one of the curve P-256.");
        var data = new MemoryStream();
        using (var zip = new ZipOutputStream(data) { Password = password })
            foreach (string file in Directory.EnumerateFiles(folder).Order(StringComparer.Ordinal))
            {
                var (name, content) = Entry(Path.GetFileName(file), File.ReadAllBytes(file), key);
                zip.PutNextEntry(new ZipEntry(name) { AESKeySize = password.Length > 0 ? AesKeySize : 0 });
                zip.Write(content);
                zip.CloseEntry();
            }
        return Sign(data.ToArray(), key);
    }

    public static byte[] Sign(byte[] zip, ECDsa key) => [.. key.SignData(zip, HashAlgorithmName.SHA256), .. zip];

    /// <summary>Returns the value of the build property PatchKey with which a game accepts this key's archives.</summary>
    public static string PublicKey(ECDsa key) => Convert.ToBase64String(key.ExportSubjectPublicKeyInfo());

    static (string Name, byte[] Content) Entry(string file, byte[] content, ECDsa key) => file switch
    {
        "gloamhold.bundle" => ("tvbundle", content), // the name by which the game looks for the bundle
        "Gloamhold.dll" => ("Gloamhold.patch.bytes", Sign(content, key)), // signed by itself too, because the game stores it as a file of its own
        _ when Path.GetExtension(file) is ".txt" or ".csv" => (file, TableScrambler.Encode(content)),
        _ => (file, content),
    };
}
