namespace Gloamhold;

/// <summary>
/// A file of the player's data. However often it is marked in a frame, it is packed once, when the next one begins; another thread then hides
/// and writes it, so that the picture goes on. If the disk refuses, it is tried again a little later.
/// </summary>
/// <param name="pack">Takes what is to be written, and gives what makes the file of it; null if there is nothing.</param>
sealed class KeptFile(string name, Func<Func<byte[]>?> pack)
{
    const double Pause = 5; // seconds until the next try

    readonly SafeFile _file = new(DataFolder.File(name), keepsLast: true);

    Task? _writing;
    bool _marked;
    int _refusals; // in a row
    double _next;

    static double Now => GameApplication.Instance.Scene.Clock.RealNow;

    public string Name => name;

    /// <inheritdoc cref="SafeFile.Damaged"/>
    public string? Damaged => _file.Damaged;

    /// <inheritdoc cref="SafeFile.IsHeld"/>
    public bool IsHeld => _file.IsHeld;

    /// <summary>The disk takes no file, and that is no hiccup: the next try failed as well.</summary>
    public bool IsRefused => _refusals > 1;

    public bool IsWriting => _writing is { IsCompleted: false };

    public void Mark() => _marked = true;

    /// <inheritdoc cref="SafeFile.Read"/>
    public T? Read<T>(Func<byte[], T> parse) where T : class => _file.Read(parse);

    /// <inheritdoc cref="SafeFile.GiveUp"/>
    public void GiveUp() => _file.GiveUp();

    /// <inheritdoc cref="SafeFile.ReadPatiently"/>
    public T? ReadPatiently<T>(Func<byte[], T> parse) where T : class => _file.ReadPatiently(parse);

    /// <summary>Writes what is marked, unless it failed just now.</summary>
    /// <param name="atOnce">All is on the disk when this returns, if the disk lets it.</param>
    /// <returns>False if something is still to be written.</returns>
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
        catch (Exception fault) // whatever it is, the game goes on and the mark stays
        {
            if (_refusals++ == 0)
                Log.Error($"{_file.Path} could not be written", fault);
            (_marked, _next) = (true, Now + Pause);
        }
    }
}
