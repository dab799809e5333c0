namespace Gloamhold.Tests;

/// <summary>Calls a handler before each step of each write of a <see cref="SafeFile"/> in a folder, until it is disposed. Tests that run at the same time write to other folders.</summary>
sealed class WriteHook : IDisposable
{
    readonly Action<string> _handler;

    /// <param name="handler">Gets the path of the file that is written. It may throw, so that the write fails.</param>
    public WriteHook(TempFolder folder, Action<string> handler)
    {
        _handler = path =>
        {
            if (path.StartsWith(folder.Path))
                handler(path);
        };
        SafeFile.Stepping += _handler;
    }

    public void Dispose() => SafeFile.Stepping -= _handler;
}
