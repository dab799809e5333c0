namespace Gloamhold.Engine;

/// <summary>
/// A file that holds its old or its new content, whole, at whatever moment the game or the machine stops.
/// The new content is written beside it and flushed to disk; the old one stays as the fallback until the new one is in place.
/// What could not be read is never written over.
/// </summary>
/// <param name="keepsLast">The content before stays as the fallback for good: damage that comes later costs only what was written last.</param>
public sealed class SafeFile(string path, bool keepsLast = false)
{
    readonly string _new = path + ".new", _back = path + ".back";
    readonly List<string> _damaged = [];

    bool _isGivenUp;

    public string Path => path;

    /// <summary>The last reading could not open the file, as while a backup runs. Read it again later: until then nothing is written.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>What the last reading opened but could not understand, or null. It stays there until something is written; then it gets another name.</summary>
    public string? Damaged => _damaged.FirstOrDefault();

    /// <summary>Hears of each step before it is taken, and of the file: a test stops the write there, or looks what a start would find now.</summary>
    public static event Action<string>? Stepping;

    public void Write(byte[] data) => Write(file => file.Write(data));

    public void Write(Action<Stream> write)
    {
        if (IsHeld)
            throw new IOException($"{path} was not read yet.");
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(System.IO.Path.GetFullPath(path))!);
        Stepping?.Invoke(path);
        try
        {
            using var file = File.Create(_new);
            write(file);
            Stepping?.Invoke(path);
            file.Flush(flushToDisk: true);
        }
        catch (IOException)
        {
            File.Delete(_new); // half a file must not fill the disk that was too full for it
            throw;
        }
        Stepping?.Invoke(path);
        SetAside();
        if (File.Exists(path))
            File.Move(path, _back, overwrite: true);
        Stepping?.Invoke(path);
        File.Move(_new, path);
        using (var file = File.OpenHandle(path, access: FileAccess.ReadWrite))
            RandomAccess.FlushToDisk(file); // the new name too: else a power cut may bring the old content back seconds later
        Stepping?.Invoke(path);
        if (!keepsLast)
            File.Delete(_back);
    }

    /// <summary>Reads the file, or its fallback if the file can't be understood; null if there is neither, or it <see cref="IsHeld"/>. <paramref name="parse"/> throws on damage.</summary>
    public T? Read<T>(Func<byte[], T> parse) where T : class
    {
        bool known = IsHeld;
        IsHeld = false;
        _damaged.Clear();
        var content = Try(path, parse, known);
        return IsHeld ? null : content ?? Try(_back, parse, known);
    }

    /// <summary>The same for small things that are needed before there is a window: it waits a moment for whoever holds the file.</summary>
    public T? ReadPatiently<T>(Func<byte[], T> parse) where T : class
    {
        var content = Read(parse);
        for (int tries = 20; IsHeld && tries > 0; tries--)
        {
            Thread.Sleep(100);
            content = Read(parse);
        }
        return content;
    }

    /// <summary>Whoever can't open it has waited long enough: from now on that counts as damage. It may be locked for good.</summary>
    public void GiveUp()
    {
        _isGivenUp = true;
        if (!IsHeld)
            return;
        IsHeld = false;
        _damaged.Add(path);
    }

    public void Delete()
    {
        File.Delete(_back);
        File.Delete(path);
        IsHeld = false;
        _damaged.Clear();
    }

    T? Try<T>(string file, Func<byte[], T> parse, bool known) where T : class
    {
        byte[] data;
        try
        {
            data = File.ReadAllBytes(file);
        }
        catch (Exception fault) when (fault is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            if (_isGivenUp)
                _damaged.Add(file);
            else
                IsHeld = true;
            if (!known)
                Log.Warn($"{file} can't be opened now: {fault.Message}");
            return null;
        }
        try
        {
            return parse(data);
        }
        catch (Exception fault)
        {
            _damaged.Add(file);
            Log.Error($"{file} can't be understood", fault);
            return null;
        }
    }

    void SetAside()
    {
        foreach (string file in _damaged.Where(File.Exists)) // somebody may have taken one away, or only the first could be moved the last time
        {
            string aside = $"{file}.damaged-{DateTime.Now:yyyyMMdd-HHmmss-fff}";
            File.Move(file, aside);
            Log.Warn($"{file} was set aside as {aside}");
        }
        _damaged.Clear();
    }
}
