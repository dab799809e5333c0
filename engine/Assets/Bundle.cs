using System.Numerics;
using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Gloamhold.Engine;

/// <summary>The file with all assets: a header, an index with checksums, then the entries. Any thread may read it.</summary>
public sealed class Bundle : IDisposable
{
    const ulong Signature = 0x31444C4F484D4C47; // "GLMHOLD1"

    readonly string _path;
    readonly SafeFileHandle _file;
    readonly Dictionary<string, Entry> _entries = [];

    Bundle(string path, SafeFileHandle file) => (_path, _file) = (path, file);

    public IReadOnlyCollection<string> Names => _entries.Keys;

    /// <summary>Writes a bundle. An existing file is only replaced once the new one is complete.</summary>
    public static void Write(string path, IEnumerable<KeyValuePair<string, byte[]>> entries)
    {
        var all = entries.ToList();
        byte[] index = Index(all);
        var head = new Head(Signature, Head.Size + index.Length + all.Sum(entry => (long)entry.Value.Length), index.Length, GetChecksum(index));
        new SafeFile(path).Write(file =>
        {
            file.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<Head>(in head)));
            file.Write(index);
            foreach (var (_, data) in all)
                file.Write(data);
        });
    }

    /// <summary>Opens a bundle. Its entries are read from the disk when they are needed.</summary>
    /// <exception cref="BundleDamaged">The file is missing, incomplete or no bundle.</exception>
    public static Bundle Open(string path)
    {
        Bundle? bundle = null;
        try
        {
            bundle = new Bundle(path, File.OpenHandle(path, share: FileShare.Read | FileShare.Delete));
            bundle.ReadIndex();
            return bundle;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            bundle?.Dispose();
            throw new BundleDamaged(path, "is missing or can't be read", fault);
        }
        catch (BundleDamaged)
        {
            bundle?.Dispose();
            throw;
        }
    }

    /// <summary>Returns the size of an entry in bytes, by its full name; 0 if there is none.</summary>
    public int Length(string name) => _entries.GetValueOrDefault(name).Length;

    /// <summary>Returns the content of an entry, by its full name, or null if there is none.</summary>
    /// <exception cref="BundleDamaged">The entry is damaged.</exception>
    public byte[]? Read(string name)
    {
        if (!_entries.TryGetValue(name, out var entry))
            return null;
        byte[] data = Read(entry.At, entry.Length);
        return GetChecksum(data) == entry.Sum ? data : throw new BundleDamaged(_path, $"is damaged at {name}");
    }

    /// <summary>Reads all entries once, so that damage is found before the game starts, and the system has the file in its cache.</summary>
    /// <exception cref="BundleDamaged">An entry is damaged.</exception>
    public void Check(Action<float>? progress = null)
    {
        const int Piece = 1 << 18; // bytes; a multiple of 8, so that the checksum can go on from piece to piece
        byte[] buffer = new byte[Piece];
        long done = 0, all = Math.Max(1, _entries.Values.Sum(entry => (long)entry.Length));
        foreach (var (name, entry) in _entries)
        {
            uint sum = uint.MaxValue;
            for (int at = 0; at < entry.Length; at += Piece)
            {
                var piece = buffer.AsSpan(0, Math.Min(Piece, entry.Length - at));
                Read(entry.At + at, piece);
                sum = GetChecksum(piece, sum);
            }
            if (sum != entry.Sum)
                throw new BundleDamaged(_path, $"is damaged at {name}");
            done += entry.Length;
            progress?.Invoke((float)done / all);
        }
    }

    public void Dispose() => _file.Dispose();

    static byte[] Index(List<KeyValuePair<string, byte[]>> entries)
    {
        var index = new MemoryStream();
        var writer = new BinaryWriter(index);
        writer.Write(entries.Count);
        foreach (var (name, data) in entries)
        {
            writer.Write(name);
            writer.Write(data.Length);
            writer.Write(GetChecksum(data));
        }
        return index.ToArray();
    }

    void ReadIndex()
    {
        var head = RandomAccess.GetLength(_file) < Head.Size ? default : MemoryMarshal.Read<Head>(Read(0, Head.Size));
        if (head.Signature != Signature)
            throw new BundleDamaged(_path, "is damaged or belongs to another version");
        if (head.Length != RandomAccess.GetLength(_file))
            throw new BundleDamaged(_path, "is not whole");
        if (head.IndexLength < 0 || head.IndexLength > head.Length)
            throw new BundleDamaged(_path, "is damaged");
        byte[] index = Read(Head.Size, head.IndexLength);
        if (GetChecksum(index) != head.IndexSum)
            throw new BundleDamaged(_path, "is damaged");
        var reader = new BinaryReader(new MemoryStream(index));
        long at = Head.Size + index.Length;
        for (int left = reader.ReadInt32(); left > 0; left--)
        {
            string name = reader.ReadString();
            var entry = new Entry(at, reader.ReadInt32(), reader.ReadUInt32());
            _entries.Add(name, entry);
            at += entry.Length;
        }
    }

    byte[] Read(long at, int length)
    {
        byte[] data = GC.AllocateUninitializedArray<byte>(length);
        Read(at, data);
        return data;
    }

    void Read(long at, Span<byte> data)
    {
        for (int got = 0; got < data.Length;)
        {
            int more = RandomAccess.Read(_file, data[got..], at + got);
            got += more > 0 ? more : throw new BundleDamaged(_path, "is not whole");
        }
    }

    static uint GetChecksum(ReadOnlySpan<byte> data, uint sum = uint.MaxValue)
    {
        var words = MemoryMarshal.Cast<byte, ulong>(data);
        foreach (ulong word in words)
            sum = BitOperations.Crc32C(sum, word);
        foreach (byte rest in data[(words.Length * sizeof(ulong))..])
            sum = BitOperations.Crc32C(sum, rest);
        return sum;
    }

    readonly record struct Head(ulong Signature, long Length, int IndexLength, uint IndexSum)
    {
        public const int Size = 24;
    }

    readonly record struct Entry(long At, int Length, uint Sum);
}
