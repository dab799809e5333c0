namespace Gloamhold;

/// <summary>A file of the player's data. All changes of a frame are written together when the next one begins, on another thread. If that fails, it is tried again a few seconds later.</summary>
/// <param name="pack">Collects the data, and returns a function that another thread can call to make the file. Returns null if there is nothing to write.</param>
sealed class PlayerFile(string name, Func<Func<byte[]>?> pack)
{
    const double RetryDelay = 5; // seconds until the next try

    readonly SafeFile _file = new(DataFolder.File(name), keepsLast: true);

    Task? _writing;
    bool _needsWriting;
    int _failures; // failed writes in a row
    double _nextTry;

    static double Now => GameApplication.Instance.Scene.Clock.RealNow;

    public string Name => name;

    /// <inheritdoc cref="SafeFile.DamagedPath"/>
    public string? Damaged => _file.DamagedPath;

    /// <inheritdoc cref="SafeFile.IsLocked"/>
    public bool IsLocked => _file.IsLocked;

    /// <summary>True if two writes in a row have failed, which is more than a short disturbance.</summary>
    public bool IsFailing => _failures > 1;

    public bool IsWriting => _writing is { IsCompleted: false };

    public void RequestWrite() => _needsWriting = true;

    /// <inheritdoc cref="SafeFile.Read"/>
    public T? Read<T>(Func<byte[], T> parse) where T : class => _file.Read(parse);

    /// <inheritdoc cref="SafeFile.GiveUp"/>
    public void GiveUp() => _file.GiveUp();

    /// <inheritdoc cref="SafeFile.ReadPatiently"/>
    public T? ReadPatiently<T>(Func<byte[], T> parse) where T : class => _file.ReadPatiently(parse);

    /// <summary>Writes the file if it has changed, unless the last try has just failed.</summary>
    /// <param name="atOnce">True to try even after a recent failure, and to wait until the file is on the disk.</param>
    /// <returns>False if the file is not written yet.</returns>
    public bool Write(bool atOnce = false)
    {
        if (_writing is not null && (atOnce || !IsWriting))
            FinishWriting();
        if (_needsWriting && _writing is null && (atOnce || Now >= _nextTry))
        {
            _needsWriting = false;
            TryStep(() => _writing = pack() is { } file ? Task.Run(() => WriteFile(file())) : null);
            if (atOnce)
                FinishWriting();
        }
        return !_needsWriting && _writing is null;
    }

    void WriteFile(byte[] data)
    {
        try
        {
            _file.Write(data);
        }
        catch (IOException) when (!_file.IsLocked && DataFolder.FreeDiskSpace())
        {
            _file.Write(data);
        }
    }

    void FinishWriting()
    {
        if (_writing is not { } writing)
            return;
        _writing = null;
        TryStep(() =>
        {
            writing.GetAwaiter().GetResult();
            _failures = 0;
        });
    }

    void TryStep(Action step)
    {
        try
        {
            step();
        }
        catch (Exception fault) // after any error, the game goes on, and the file is written later
        {
            if (_failures++ == 0)
                Log.Error($"{_file.Path} could not be written", fault);
            (_needsWriting, _nextTry) = (true, Now + RetryDelay);
        }
    }
}
