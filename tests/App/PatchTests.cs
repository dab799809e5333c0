/*
 * Tests how the game takes up a patch, which is a signed zip with a password whose entries lie
 * over the shipped assets and which can also carry a newer build of the game's code. The
 * constructor points the static data folder at a temporary one and builds a game with small assets
 * and a public key. Apply then writes the patch to the data folder, sets its name and password and
 * calls OnPatch. Afterwards the tests read tables and assets through the game, and ask a fresh
 * PatchBuild which build the next start would run. Errors from the static log are gathered in
 * _errors for the whole life of a test.
 */
using System.Buffers.Binary;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Security.Cryptography;
using Gloamhold.Desktop;
using Gloamhold.Pack;
using ICSharpCode.SharpZipLib.Zip;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class PatchTests : IDisposable
{
    const string Password = "lantern";

    readonly TempFolder _folder = new();
    readonly ECDsa _key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
    readonly Assets _assets = new();
    readonly List<string> _errors = [];
    readonly GameApplication _game;

    public PatchTests()
    {
        // The path has to be set first, because the game's preferences and the patch files are all
        // located through DataFolder.
        DataFolder.Path = _folder.File("data");
        // The interface assets are the real ones. The assets below hold only the word "shipped",
        // so that one word tells a test which source has won.
        foreach (string name in GameAssets.All.Names.Where(static name => name.StartsWith("interface/")))
            _assets.Put(name, GameAssets.All.Bytes(name)!);
        _assets.Put("tables/@item", TableScrambler.Encode("id\r\nshipped"u8));
        _assets.Put("tables/@pet", TableScrambler.Encode("id\r\nshipped"u8));
        _assets.Put("pictures/face.png", [.. "shipped"u8]);
        _assets.Put("texts.csv", [.. "shipped"u8]);
        _game = new(_assets, new(DataFolder.File("preferences.json"))) { PatchKey = PatchMaker.PublicKey(_key) };
        Log.Written += CollectError;
    }

    public void Dispose()
    {
        // The log is static, so a handler left behind would keep this object alive and collect the
        // errors of later tests.
        Log.Written -= CollectError;
        _game.Dispose();
        _key.Dispose();
        _folder.Dispose();
    }

    [Fact]
    public void A_patch_lies_over_what_was_shipped()
    {
        // Both tables are shipped and also lie in this bundle, and item.txt below competes with
        // them too, so the results show the order of precedence.
        Bundle.Write(SourceFile("gloamhold.bundle"), new Dictionary<string, byte[]>
        {
            ["tables/@item"] = TableScrambler.Encode("id\r\nbundled"u8),
            ["tables/@pet"] = TableScrambler.Encode("id\r\nbundled"u8),
            ["credits.txt"] = [.. "bundled"u8],
        });
        foreach (var (name, text) in new[] { ("item.txt", "id\r\npatched"), ("item.csv", "id\r\nnever"), ("Pet.txt", "id\r\nnever"), ("ride.csv", "id\r\nnew"), ("face.png", "patched"), ("texts.csv", "patched") })
            File.WriteAllText(SourceFile(name), text);
        Apply(PatchMaker.Make(_folder.File("source"), _key, Password));

        Assert.Equal(["patched", "bundled", "new"], new[] { "@item", "@pet", "@ride" }.Select(ReadTable));
        Assert.Equal(["patched", "patched", "bundled"], new[] { "face.png", "texts.csv", "credits.txt" }.Select(_assets.Text));
        Assert.Equal((0, "patch 7"), (_errors.Count, _game.Data._patchName));
        Assert.False(File.Exists(DataFolder.File("patch.bundle")));
    }

    [Theory]
    [InlineData("empty")]
    [InlineData("not signed")]
    [InlineData("signed by somebody else")]
    [InlineData("damaged")]
    [InlineData("cut off")]
    [InlineData("another password")]
    [InlineData("too large")]
    [InlineData("too large when unpacked")]
    [InlineData("longer than it says")]
    public void Nothing_is_used_of_a_patch_that_is(string what)
    {
        // The key is on the same curve, so the signature is well formed and only its owner is
        // wrong.
        using var stranger = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        // The zip holds a table and a build, so that the checks below can show that neither of
        // them gets through.
        byte[] zip = Zip(what == "another password" ? "torch" : Password, ("item.txt", TableScrambler.Encode("id\r\npatched"u8)), ("Gloamhold.patch.bytes", PatchMaker.Sign(NewerBuild(), _key)));
        // Both size changes come before the signing. The signature therefore fits, and the refusal
        // has to come from the unpacking.
        if (what == "too large when unpacked")
            ChangeStatedSize(zip, int.MaxValue);
        if (what == "longer than it says")
            ChangeStatedSize(zip, 3);
        byte[] patch = what == "not signed" ? zip : PatchMaker.Sign(zip, what == "signed by somebody else" ? stranger : _key);
        // One bit is flipped after the signing, so contents and signature no longer belong
        // together.
        if (what == "damaged")
            patch[^200] ^= 1;
        if (what == "cut off")
            patch = patch[..^1];
        Apply(what == "empty" ? [] : patch, what == "too large" ? 1L << 40 : 0);

        Assert.Equal("shipped", ReadTable("@item"));
        // The refused patch must not leave a build behind for the next start either.
        Assert.Null(new PatchBuild(_game.PatchKey).GetBuildToStart());
        Assert.Contains(_errors, static error => error.Contains("goes on as it was shipped"));
        Assert.Empty(_game.Data._patchName); // so that the game downloads the patch again
    }

    [Fact]
    public void Names_in_a_patch_are_no_paths()
    {
        string outside = _folder.File("item.txt");
        // The names try a parent folder, an absolute path and a backslash. The build under "../"
        // is newer and properly signed, so its name is the only reason to leave it out.
        Apply(PatchMaker.Sign(Zip(Password, ("../item.txt", [1]), (outside, [1]), ("..\\face.png", [1]), ("../Gloamhold.patch.bytes", PatchMaker.Sign(NewerBuild(), _key))), _key));
        Assert.Equal(("shipped", "shipped"), (ReadTable("@item"), _assets.Text("face.png")));
        Assert.False(File.Exists(outside));
        Assert.Null(new PatchBuild(_game.PatchKey).GetBuildToStart());
    }

    [Fact]
    public void A_newer_build_runs_from_the_next_start_on_until_it_fails_twice()
    {
        // The build is signed on its own and then once more as part of the zip, because PatchBuild
        // checks it again at each start, long after the zip was read.
        byte[] build = NewerBuild(), patch = PatchMaker.Sign(Zip(Password, ("Gloamhold.patch.bytes", PatchMaker.Sign(build, _key))), _key);
        Apply(patch);
        // A start that is confirmed uses up no attempt, so three rounds change nothing. Each call
        // has a new PatchBuild, as a new process would, so what is remembered must lie outside the
        // object.
        for (int start = 0; start < 3; start++)
        {
            Assert.Equal(build, new PatchBuild(_game.PatchKey).GetBuildToStart());
            new PatchBuild(_game.PatchKey).ConfirmStart();
        }
        // Nobody confirms these starts. The build is handed out twice, and the third request gets
        // null and logs the single error.
        Assert.Equal(build, new PatchBuild(_game.PatchKey).GetBuildToStart());
        Assert.Equal(build, new PatchBuild(_game.PatchKey).GetBuildToStart());
        Assert.Null(new PatchBuild(_game.PatchKey).GetBuildToStart());
        Assert.Single(_errors);
        Apply(patch); // the server still offers the patch that has failed
        Assert.Null(new PatchBuild(_game.PatchKey).GetBuildToStart());

        using (var stranger = ECDsa.Create(ECCurve.NamedCurves.nistP256))
            File.WriteAllBytes(DataFolder.File("Gloamhold.patch.bytes"), PatchMaker.Sign(NewerBuild(), stranger));
        Assert.Null(new PatchBuild(_game.PatchKey).GetBuildToStart()); // a build that somebody else has signed isn't used either

        // The failure belongs to the contents of the build, so one changed byte makes it a new
        // build with fresh attempts. The earlier patch array is a copy and stays as it was.
        build[^1] ^= 1; // another build, without the fault
        Apply(PatchMaker.Sign(Zip(Password, ("Gloamhold.patch.bytes", PatchMaker.Sign(build, _key))), _key));
        Assert.Equal(build, new PatchBuild(_game.PatchKey).GetBuildToStart());
        _game.Data._patchName = "";
        _game.OnPatch(); // the server has withdrawn the patch
        Assert.Null(new PatchBuild(_game.PatchKey).GetBuildToStart());

        // This build has the version of the running game, so there is nothing newer to start.
        Apply(PatchMaker.Sign(Zip(Password, ("Gloamhold.patch.bytes", PatchMaker.Sign(File.ReadAllBytes(typeof(GameApplication).Assembly.Location), _key))), _key)); // the installed game is already as new as the patch
        Assert.Null(new PatchBuild(_game.PatchKey).GetBuildToStart());
    }

    [Fact]
    public void The_program_plays_the_newer_build()
    {
        // Only the game's own assembly may be loaded a second time. If the one with Assets were
        // loaded twice as well, its type would have the same name but would not equal
        // typeof(Assets), and the two sides could not exchange objects.
        var host = new HotFix(NewerBuild()).LoadFromAssemblyName(typeof(GameHost).Assembly.GetName()).GetType(typeof(GameHost).FullName!)!;
        var game = host.GetProperty(nameof(GameHost.Game))!.PropertyType;
        Assert.Equal((99, typeof(Assets)), (game.Assembly.GetName().Version!.Major, game.GetProperty(nameof(GameApplication.Assets))!.PropertyType));
    }

    /// <summary>The game's own code, but of version 99.</summary>
    static byte[] NewerBuild()
    {
        const int VersionOffset = 4; // bytes; in the table's only row, the version follows the hash algorithm
        byte[] build = File.ReadAllBytes(typeof(GameApplication).Assembly.Location);
        using var file = new PEReader(new MemoryStream(build));
        // The 16-bit major version is overwritten in place, so the length and the remaining bytes
        // stay those of the installed assembly.
        BinaryPrimitives.WriteUInt16LittleEndian(build.AsSpan(file.PEHeaders.MetadataStartOffset + file.GetMetadataReader().GetTableMetadataOffset(TableIndex.Assembly) + VersionOffset), 99);
        return build;
    }

    /// <summary>
    /// Disposing the zip stream writes the index at the end, so the bytes are taken after the using
    /// block. ToArray still works on a closed MemoryStream.
    /// </summary>
    static byte[] Zip(string password, params (string Name, byte[] Data)[] entries)
    {
        var data = new MemoryStream();
        using (var zip = new ZipOutputStream(data) { Password = password })
            foreach (var (name, content) in entries)
            {
                zip.PutNextEntry(new ZipEntry(name) { AESKeySize = 256 });
                zip.Write(content);
                zip.CloseEntry();
            }
        return data.ToArray();
    }

    /// <summary>Changes the size that a zip states for its first entry.</summary>
    static void ChangeStatedSize(byte[] zip, int size)
    {
        // Counted in bytes from the signature of an entry in the zip's central index to its
        // unpacked size. The entry's data and its local header stay unchanged.
        const int SizeInIndex = 24;
        BinaryPrimitives.WriteInt32LittleEndian(zip.AsSpan(zip.AsSpan().IndexOf("PK\x01\x02"u8) + SizeInIndex), size);
    }

    string SourceFile(string name) => Path.Combine(Directory.CreateDirectory(_folder.File("source")).FullName, name);

    string ReadTable(string name) => _game.LoadCsv(name).getData(1, 0);

    /// <summary>
    /// Puts a patch where a finished download lies and lets the game take it up. A fileSize above
    /// the patch's length pads the file, and a smaller one changes nothing.
    /// </summary>
    void Apply(byte[] patch, long fileSize = 0)
    {
        // The file must be closed before OnPatch opens it.
        using (var file = File.Create(DataFolder.File("patch.dat")))
        {
            file.Write(patch);
            file.SetLength(Math.Max(file.Length, fileSize));
        }
        (_game.Data._patchName, _game.Data._patchKeyWord) = ("patch 7", Password);
        _game.OnPatch();
    }

    void CollectError(LogLine line)
    {
        if (line.Level >= LogLevel.Error)
            _errors.Add(line.Message);
    }
}
