/*
 * Keeps painted pictures on disk between runs, so that they need not be painted again. Save writes
 * the pictures of a scale to one binary file, and Load gives them back with their keys. Each file
 * opens with a version text, and a file whose text differs counts as empty. Failures to read or
 * write that the code foresees end in a warning, and the caller goes on without the cache.
 */
using System.Globalization;
using System.Runtime.InteropServices;

namespace Gloamhold.Engine;

/// <summary>A disk cache of painted pictures, with one file per scale. Files of other recipes or another build are ignored.</summary>
sealed class PictureCache(string folder, string recipes)
{
    const int MaxFiles = 3;
    const long MinFreeSpace = 256 << 20; // bytes of the disk that stay free for save files and other programs

    // Changes with the recipes and with each build of the engine, whose code paints the pictures.
    readonly string _version = $"{typeof(PictureCache).Module.ModuleVersionId:N} {recipes}";

    /// <summary>
    /// The invariant culture keeps the name the same under any regional setting: 1.25 gives
    /// "1.2500.pictures". Scales that agree to four decimals share a file.
    /// </summary>
    string PathFor(float scale) => Path.Combine(folder, $"{scale.ToString("0.0000", CultureInfo.InvariantCulture)}.pictures");

    public IEnumerable<(PictureKey, Picture)> Load(float scale)
    {
        string path = PathFor(scale);
        try
        {
            // Read builds the whole list before it returns, so faults in a damaged file arise
            // inside this try. A file cut short gives an IOException or ArgumentException.
            return File.Exists(path) ? Read(File.ReadAllBytes(path)) : [];
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or ArgumentException or FormatException or OverflowException)
        {
            Log.Warn($"Painted pictures are painted anew, since {path} can't be read: {fault.Message}");
            return [];
        }
    }

    /// <summary>Writes the pictures for a scale. If that fails, the next start only takes longer.</summary>
    public void Save(float scale, IEnumerable<(PictureKey Key, Picture Picture)> pictures)
    {
        string path = PathFor(scale), fresh = path + ".new";
        try
        {
            string place = Directory.CreateDirectory(folder).FullName;
            if (new DriveInfo(OperatingSystem.IsWindows() ? Path.GetPathRoot(place)! : place).AvailableFreeSpace < MinFreeSpace)
                return;
            try
            {
                using (var writer = new BinaryWriter(File.Create(fresh)))
                    Write(writer, [.. pictures]);
                // The writer must be closed by now. Moving the complete file over the old one
                // keeps the former pictures if writing fails midway.
                File.Move(fresh, path, overwrite: true);
            }
            finally
            {
                File.Delete(fresh); // half a file must not stay on the disk
            }
            // The file just written is normally the newest, so it survives, and older scales go
            // first.
            foreach (var old in new DirectoryInfo(folder).GetFiles("*.pictures").OrderByDescending(file => file.LastWriteTimeUtc).Skip(MaxFiles))
                old.Delete();
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or ArgumentException) // a network folder has no drive
        {
            Log.Warn($"Painted pictures can't be kept in {path}: {fault.Message}");
        }
    }

    /// <summary>
    /// Read must take the fields in exactly this order and with these types. The pixel count isn't
    /// stored, since it follows from width and height.
    /// </summary>
    void Write(BinaryWriter writer, (PictureKey Key, Picture Picture)[] pictures)
    {
        writer.Write(_version);
        writer.Write(pictures.Length);
        foreach (var (key, picture) in pictures)
        {
            writer.Write(key.Name);
            writer.Write(key.Size);
            writer.Write(key.Grey);
            writer.Write((byte)key.Mood);
            writer.Write(picture.Width);
            writer.Write(picture.Height);
            writer.Write(picture.Scale);
            Write(writer, picture.Slices);
            Write(writer, picture.Outset);
            writer.Write(MemoryMarshal.AsBytes(picture.Pixels.AsSpan()));
        }
    }

    List<(PictureKey, Picture)> Read(byte[] data)
    {
        using var reader = new BinaryReader(new MemoryStream(data));
        if (reader.ReadString() != _version)
            return [];
        var pictures = new List<(PictureKey, Picture)>();
        for (int left = reader.ReadInt32(); left > 0; left--)
        {
            var key = new PictureKey(reader.ReadString(), reader.ReadInt32(), reader.ReadBoolean(), (Mood)reader.ReadByte());
            int width = reader.ReadInt32(), height = reader.ReadInt32();
            var (scale, slices, outset) = (reader.ReadSingle(), ReadEdges(reader), ReadEdges(reader));
            // The pixels are cut straight from the data at the reader's position; 2 by 3 pixels
            // take 24 bytes. An overflow throws here, and Load catches it.
            int from = (int)reader.BaseStream.Position, length = checked(width * height * 4);
            uint[] pixels = MemoryMarshal.Cast<byte, uint>(data.AsSpan(from, length)).ToArray();
            // The reader hasn't seen the pixels, so it must skip them to reach the next key.
            reader.BaseStream.Position += length;
            pictures.Add((key, new(width, height, pixels) { Scale = scale, Slices = slices, Outset = outset }));
        }
        return pictures;
    }

    static void Write(BinaryWriter writer, Edges edges)
    {
        writer.Write(edges.Left);
        writer.Write(edges.Top);
        writer.Write(edges.Right);
        writer.Write(edges.Bottom);
    }

    /// <summary>
    /// Arguments are evaluated from left to right, which matches the order of writing.
    /// </summary>
    static Edges ReadEdges(BinaryReader reader) => new(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
}
