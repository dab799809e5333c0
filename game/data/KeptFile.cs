namespace Gloamhold;

/// <summary>A file of the player's data. All changes of a frame are written together when the next one begins, on another thread. If that fails, it is tried again a few seconds later.</summary>
/// <param name="pack">Collects the data, and returns a function that another thread can call to make the file. Returns null if there is nothing to write.</param>
sealed class KeptFile(string name, Func<Func<byte[]>?> pack)
{
    const double Pause = 5; // seconds until the next try

    readonly SafeFile _file = new(DataFolder.File(name), keepsLast: true);

    Task? _writing;
    bool _marked;
    int _refusals; // failed writes in a row
    double _next;

    static double Now => GameApplication.Instance.Scene.Clock.RealNow;

    public string Name => name;

    /// <inheritdoc cref="SafeFile.Damaged"/>
    public string? Damaged => _file.Damaged;

    /// <inheritdoc cref="SafeFile.IsHeld"/>
    public bool IsHeld => _file.IsHeld;

    /// <summary>True if two writes in a row have failed, which is more than a short disturbance.</summary>
    public bool IsRefused => _refusals > 1;

    public bool IsWriting => _writing is { IsCompleted: false };

    public void Mark() => _marked = true;

    /// <inheritdoc cref="SafeFile.Read"/>
    public T? Read<T>(Func<byte[], T> parse) where T : class => _file.Read(parse);

    /// <inheritdoc cref="SafeFile.GiveUp"/>
    public void GiveUp() => _file.GiveUp();

    /// <inheritdoc cref="SafeFile.ReadPatiently"/>
    public T? ReadPatiently<T>(Func<byte[], T> parse) where T : class => _file.ReadPatiently(parse);

    /// <summary>Writes the file if it has changed, unless the last try was a moment ago.</summary>
    /// <param name="atOnce">Tries even then, and waits until the file is on the disk.</param>
    /// <returns>False if the file is not written yet.</returns>
    public bool Write(bool atOnce = false)
    {
        if (_writing is not null && (atOnce || !IsWriting))
            Finish();
        if (_marked && _writing is null && (atOnce || Now >= _next))
        {
            _marked = false;
            Try(() => _writing = pack() is { } file ? Task.Run(() => Put(file())) : null);
            if (atOnce)
                Finish();
        }
        return !_marked && _writing is null;
    }

    void Put(byte[] data)
    {
        try
        {
            _file.Write(data);
        }
        catch (IOException) when (!_file.IsHeld && DataFolder.MakeRoom())
        {
            _file.Write(data);
        }
    }

    void Finish()
    {
        if (_writing is not { } writing)
            return;
        _writing = null;
        Try(() =>
        {
            writing.GetAwaiter().GetResult();
            _refusals = 0;
        });
    }

    void Try(Action step)
    {
        try
        {
            step();
        }
        catch (Exception fault) // after any error, the game goes on, and the file is written later
        {
            if (_refusals++ == 0)
                Log.Error($"{_file.Path} could not be written", fault);
            (_marked, _next) = (true, Now + Pause);
        }
    }
}
