namespace Gloamhold.Engine;

/// <summary>The log on disk. A full file is renamed to ".old", in place of the one before, and a new file begins.</summary>
sealed class LogFile(string path) : IDisposable
{
    const long MaxBytes = 1 << 20;

    StreamWriter? _writer;
    bool _broken;

    public void Write(LogLine line)
    {
        if (_broken)
            return;
        try
        {
            _writer ??= Open();
            _writer.WriteLine(line);
            if (line.Stack.Length > 0)
                _writer.WriteLine(line.Stack.TrimEnd());
            _writer.Flush();
            if (_writer.BaseStream.Length > MaxBytes)
                Rotate();
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            _broken = true; // the game continues without a log file
            Log.Print($"The log {path} can't be written: {fault.Message}");
        }
    }

    public void Dispose() => _writer?.Dispose();

    StreamWriter Open()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        return new StreamWriter(new FileStream(path, FileMode.Append, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete));
    }

    void Rotate()
    {
        _writer!.Dispose();
        _writer = null;
        File.Move(path, path + ".old", overwrite: true);
    }
}
