/*
 * Checks that named values survive writing and reading, and that missing names, wrong types and
 * cut-off data raise errors instead of giving false values.
 */
namespace Gloamhold.Tests;

public class EntriesTests
{
    [Fact]
    public void Every_value_comes_back_as_what_it_was()
    {
        var entries = new Entries();
        entries.Set("name", "Крышка 盖盖");
        entries.Set("gems", long.MinValue);
        byte[] data = entries.Write();

        var read = Entries.Read(data);
        Assert.Equal("Крышка 盖盖", read.Get<string>("name"));
        Assert.Equal(long.MinValue, read.Get<long>("gems"));
        // Writing again must give the same bytes, so nothing is lost or reordered on the way.
        Assert.Equal(data, read.Write());

        Assert.Throws<KeyNotFoundException>(() => read.Get<int>("wings"));
        // The smallest long doesn't fit an int and must not be cut down silently.
        Assert.Throws<InvalidDataException>(() => read.Get<int>("gems"));
        const int Checksum = 32;
        // Tries every shorter length, including 0; only the cut that removes exactly the 32 bytes
        // of the checksum is left out.
        for (int length = 0; length < data.Length; length++)
            if (length != data.Length - Checksum) // older files end here, without a checksum
                Assert.Throws<InvalidDataException>(() => Entries.Read(data.AsMemory(0, length)));
        Assert.Throws<InvalidDataException>(() => Entries.Read(new byte[] { 0xDF, 0xFF, 0xFF, 0xFF, 0xFF })); // "four billion entries follow"
    }
}
