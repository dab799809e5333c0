/*
 * Tests looking up assets by name and laying a zip with a password over them. The constructor
 * writes a bundle with two entries to a temporary folder and opens it as Assets. Dispose closes
 * the assets before it deletes the folder that holds their file.
 */
using System.Collections.Concurrent;
using System.Text;
using ICSharpCode.SharpZipLib.Zip;

namespace Gloamhold.Tests;

public sealed class AssetsTests : IDisposable
{
    readonly TempFolder _folder = new();
    readonly Assets _assets;

    public AssetsTests()
    {
        string path = _folder.File("assets.bundle");
        Bundle.Write(path, new Dictionary<string, byte[]> { ["tables/item.csv"] = [.. "old items"u8], ["credits.txt"] = [.. "thanks"u8] });
        _assets = Assets.Open(path);
    }

    public void Dispose()
    {
        _assets.Dispose();
        _folder.Dispose();
    }

    [Fact]
    public void Assets_answer_to_their_full_name_and_their_last_segment()
    {
        Assert.Equal(("old items", "old items", "thanks"), (_assets.Text("tables/item.csv"), _assets.Text("item.csv"), _assets.Text("credits.txt")));

        var warnings = new ConcurrentQueue<string>(); // other tests may log at the same time
        Action<LogLine> listener = line => warnings.Enqueue(line.Message);
        Log.Written += listener;
        // Names are case-sensitive, so both calls miss. The same missing name is warned of only
        // once.
        Assert.Null(_assets.Bytes("Item.csv"));
        Assert.Null(_assets.Text("Item.csv"));
        Log.Written -= listener;
        Assert.Single(warnings, warning => warning.Contains("Item.csv"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(256)]
    public void A_zip_with_the_right_password_lies_over_single_entries(int aesKeySize)
    {
        byte[] zip = Zip("secret", aesKeySize, ("item.csv", "new items"), ("../../evil.csv", "evil"));
        // The old encryption checks a password by a single byte, so about one wrong guess in 256
        // passes. Among 1000 guesses a few should get that far, and they must be refused by a
        // later check.
        for (int guess = 0; guess < (aesKeySize == 0 ? 1000 : 2); guess++) // the old zip encryption accepts some wrong passwords
            Assert.False(_assets.Overlay(new MemoryStream(zip), $"guess {guess}"));
        // The password is right here, but the end of the zip's index is cut off.
        Assert.False(_assets.Overlay(new MemoryStream(zip[..^30]), "secret"));
        // None of the refused zips may have left an entry behind.
        Assert.Equal("old items", _assets.Text("item.csv"));

        Assert.True(_assets.Overlay(new MemoryStream(zip), "secret"));
        // The zip names only item.csv, yet the full name tables/item.csv leads to the new text
        // too.
        Assert.Equal(("new items", "new items", "thanks"), (_assets.Text("item.csv"), _assets.Text("tables/item.csv"), _assets.Text("credits.txt")));
        // Only the last segment of the name counts, so the path in front of it leads nowhere.
        Assert.Equal("evil", _assets.Text("evil.csv"));
    }

    /// <summary>
    /// A key size of 0 selects the old zip encryption.
    /// </summary>
    static byte[] Zip(string password, int aesKeySize, params (string Name, string Text)[] entries)
    {
        var data = new MemoryStream();
        using (var zip = new ZipOutputStream(data) { Password = password })
            foreach (var (name, text) in entries)
            {
                zip.PutNextEntry(new ZipEntry(name) { AESKeySize = aesKeySize });
                zip.Write(Encoding.UTF8.GetBytes(text));
                zip.CloseEntry();
            }
        return data.ToArray();
    }
}
