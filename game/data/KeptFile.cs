using Gloamhold.Engine;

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
    double _next;

    static double Now => GameApplication.Instance.Scene.Clock.RealNow;

    /// <inheritdoc cref="SafeFile.Damaged"/>
    public string? Damaged => _file.Damaged;

    /// <inheritdoc cref="SafeFile.IsHeld"/>
    public bool IsHeld => _file.IsHeld;

    /// <summary>The disk took no file the last time.</summary>
    public bool IsRefused { get; private set; }

    public bool IsWriting => _writing is { IsCompleted: false };

    public void Mark() => _marked = true;

    /// <inheritdoc cref="SafeFile.Read"/>
    public T? Read<T>(Func<byte[], T> parse) where T : class => _file.Read(parse);

    /// <inheritdoc cref="SafeFile.ReadPatiently"/>
    public T? ReadPatiently<T>(Func<byte[], T> parse) where T : class => _file.ReadPatiently(parse);

    /// <summary>Writes what is marked, unless it failed just now.</summary>
    /// <param name="atOnce">All is on the disk when this returns, if the disk lets it.</param>
    public void Write(bool atOnce = false)
    {
        if (_writing is not null && (atOnce || !IsWriting))
            Finish();
        if (!_marked || _writing is not null || !atOnce && Now < _next)
            return;
        _marked = false;
        Try(() => _writing = pack() is { } file ? Task.Run(() => Put(file())) : null);
        if (atOnce)
            Finish();
    }

    /// <inheritdoc cref="SafeFile.KeepCopy"/>
    public void KeepCopy()
    {
        Finish();
        _file.KeepCopy();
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
            IsRefused = false;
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
            Log.Error($"{_file.Path} could not be written", fault);
            (_marked, _next, IsRefused) = (true, Now + Pause, true);
        }
    }
}
