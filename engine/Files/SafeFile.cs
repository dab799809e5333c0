namespace Gloamhold.Engine;

/// <summary>
/// A file that holds its old or its new content, whole, at whatever moment the game or the machine stops.
/// The new content is written beside it and flushed to disk; the old one stays as the fallback until the new one is in place.
/// </summary>
public sealed class SafeFile(string path)
{
    readonly string _new = path + ".new", _back = path + ".back";

    public string Path => path;

    public bool Exists => File.Exists(path) || File.Exists(_back);

    /// <summary>Where the last reading put a file that it could not understand, or null.</summary>
    public string? SetAside { get; private set; }

    /// <summary>Called before each step of a write; a test stops the write there.</summary>
    public Action? BeforeStep { get; init; }

    public void Write(byte[] data) => Write(file => file.Write(data));

    public void Write(Action<Stream> write)
    {
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(System.IO.Path.GetFullPath(path))!);
        BeforeStep?.Invoke();
        try
        {
            using var file = File.Create(_new);
            write(file);
            BeforeStep?.Invoke();
            file.Flush(flushToDisk: true);
        }
        catch (IOException)
        {
            File.Delete(_new); // half a file must not fill the disk that was too full for it
            throw;
        }
        BeforeStep?.Invoke();
        if (File.Exists(path))
            File.Move(path, _back, overwrite: true);
        BeforeStep?.Invoke();
        File.Move(_new, path);
        using (var file = File.OpenHandle(path, access: FileAccess.ReadWrite))
            RandomAccess.FlushToDisk(file); // the new name too: else a power cut may bring the old content back seconds later
        BeforeStep?.Invoke();
        File.Delete(_back);
    }

    /// <summary>Reads the file, or its fallback if the file can't be understood; null if there is neither. <paramref name="parse"/> throws on damage.</summary>
    public T? Read<T>(Func<byte[], T> parse) where T : class
    {
        SetAside = null;
        return Try(path, parse) ?? Try(_back, parse);
    }

    public void Delete()
    {
        File.Delete(_back);
        File.Delete(path);
    }

    T? Try<T>(string file, Func<byte[], T> parse) where T : class
    {
        if (!File.Exists(file))
            return null;
        try
        {
            return parse(File.ReadAllBytes(file));
        }
        catch (Exception fault)
        {
            SetAside = $"{file}.damaged-{DateTime.Now:yyyyMMdd-HHmmss-fff}";
            File.Move(file, SetAside);
            Log.Error($"{file} can't be read and was set aside as {SetAside}", fault);
            return null;
        }
    }
}
