using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>A file of the player's data. However often it is marked in a frame, it is written once, when the frame ends; if the disk refuses, again a little later.</summary>
sealed class KeptFile(string name, Func<byte[]?> pack)
{
    const double Pause = 5; // seconds until the next try

    readonly SafeFile _file = new(DataFolder.File(name));

    bool _marked;
    double _next;

    static double Now => GameApplication.Instance.Scene.Clock.RealNow;

    /// <summary>Where a file was put that nobody could read, or null.</summary>
    public string? SetAside => _file.SetAside;

    public void Mark() => _marked = true;

    /// <inheritdoc cref="SafeFile.Read"/>
    public T? Read<T>(Func<byte[], T> parse) where T : class => _file.Read(parse);

    /// <summary>Writes what is marked, unless it failed just now.</summary>
    public void Write(bool atOnce = false)
    {
        if (!_marked || !atOnce && Now < _next)
            return;
        try
        {
            if (pack() is { } data)
                _file.Write(data);
            (_marked, _next) = (false, 0);
        }
        catch (Exception fault) // whatever it is, the game goes on and the mark stays
        {
            Log.Error($"{_file.Path} could not be written", fault);
            _next = Now + Pause;
        }
    }

    /// <summary>Deletes it, and what was to be written too.</summary>
    public void Delete()
    {
        _marked = false;
        _file.Delete();
    }
}
