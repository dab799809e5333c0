namespace Gloamhold.Engine;

/// <summary>
/// A file that always has its complete old or new content, even if the game is killed or the power fails during a write.
/// The new content is written to a second file and flushed to disk; the old one stays as a backup until the new one is in place.
/// A file that could not be read is never overwritten.
/// </summary>
/// <param name="keepsLast">Keeps the previous content as a backup after each write, so that later damage costs only the last write.</param>
public sealed class SafeFile(string path, bool keepsLast = false)
{
    readonly string _newPath = path + ".new", _backupPath = path + ".back";
    readonly List<string> _damagedPaths = [];

    bool _isGivenUp;

    public string Path => path;

    /// <summary>True if the last read could not open the file, for example because a backup program uses it. Nothing can be written until a later read succeeds.</summary>
    public bool IsLocked { get; private set; }

    /// <summary>The path of the damaged file that the last read found, or null. The next write renames this file instead of overwriting it.</summary>
    public string? DamagedPath => _damagedPaths.FirstOrDefault();

    /// <summary>Raised with the file's path before each step of a write. Tests stop the write there, or check what the next start of the game would find.</summary>
    public static event Action<string>? Stepping;

    public void Write(byte[] data) => Write(file => file.Write(data));

    public void Write(Action<Stream> write)
    {
        if (IsLocked)
            throw new IOException($"{path} was not read yet.");
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(System.IO.Path.GetFullPath(path))!);
        Stepping?.Invoke(path);
        try
        {
            using var file = File.Create(_newPath);
            write(file);
            Stepping?.Invoke(path);
            file.Flush(flushToDisk: true);
        }
        catch (IOException)
        {
            File.Delete(_newPath); // an incomplete file must not fill a disk that is already full
            throw;
        }
        Stepping?.Invoke(path);
        RenameDamaged();
        if (File.Exists(path))
            File.Move(path, _backupPath, overwrite: true);
        Stepping?.Invoke(path);
        File.Move(_newPath, path);
        using (var file = File.OpenHandle(path, access: FileAccess.ReadWrite))
            RandomAccess.FlushToDisk(file); // flushes the new name too: otherwise a power cut seconds later could bring back the old content
        Stepping?.Invoke(path);
        if (!keepsLast)
            File.Delete(_backupPath);
    }

    /// <summary>Reads the file, or its backup if the file is missing or damaged. Returns null if there is neither, or if the file <see cref="IsLocked"/>. <paramref name="parse"/> throws on damage.</summary>
    public T? Read<T>(Func<byte[], T> parse) where T : class
    {
        bool wasLocked = IsLocked;
        IsLocked = false;
        _damagedPaths.Clear();
        var content = TryRead(path, parse, wasLocked);
        return IsLocked ? null : content ?? TryRead(_backupPath, parse, wasLocked);
    }

    /// <summary>Reads the file like <see cref="Read"/>, but tries for two seconds if another program has locked it. This blocks, so it is for small files before the window opens.</summary>
    public T? ReadPatiently<T>(Func<byte[], T> parse) where T : class
    {
        var content = Read(parse);
        for (int tries = 20; IsLocked && tries > 0; tries--)
        {
            Thread.Sleep(100);
            content = Read(parse);
        }
        return content;
    }

    /// <summary>Stops waiting for a file that can't be opened, and treats it as damaged: it may be locked forever.</summary>
    public void GiveUp()
    {
        _isGivenUp = true;
        if (!IsLocked)
            return;
        IsLocked = false;
        _damagedPaths.Add(path);
    }

    public void Delete()
    {
        File.Delete(_backupPath);
        File.Delete(path);
        IsLocked = false;
        _damagedPaths.Clear();
    }

    T? TryRead<T>(string file, Func<byte[], T> parse, bool wasLocked) where T : class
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
                _damagedPaths.Add(file);
            else
                IsLocked = true;
            if (!wasLocked)
                Log.Warn($"{file} can't be opened now: {fault.Message}");
            return null;
        }
        try
        {
            return parse(data);
        }
        catch (Exception fault)
        {
            _damagedPaths.Add(file);
            Log.Error($"{file} can't be understood", fault);
            return null;
        }
    }

    void RenameDamaged()
    {
        foreach (string file in _damagedPaths.Where(File.Exists)) // the player may have removed a file, or the last attempt may have renamed only the first one
        {
            string aside = $"{file}.damaged-{DateTime.Now:yyyyMMdd-HHmmss-fff}";
            File.Move(file, aside);
            Log.Warn($"{file} was set aside as {aside}");
        }
        _damagedPaths.Clear();
    }
}
