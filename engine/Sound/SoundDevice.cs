using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Gloamhold.Engine;

/// <summary>The sound output of the computer. Only one can be open at a time.</summary>
sealed unsafe class SoundDevice : IDisposable
{
    /// <summary>Fills a buffer with samples that alternate between left and right.</summary>
    public delegate void Source(Span<float> mix);

    const int ClosingTimeout = 1000; // milliseconds

    static Source? _source;

    readonly AudioStream _stream;

    SoundDevice()
    {
        _stream = Raylib.LoadAudioStream(Qoa.SampleRate, 32, 2); // 32 bits for each sample, two channels
        Raylib.SetAudioStreamCallback(_stream, &Fill);
        Raylib.PlayAudioStream(_stream);
    }

    /// <summary>Opens the sound output. Returns null if there is none, and logs that.</summary>
    public static SoundDevice? Open(Source source)
    {
        if (OperatingSystem.IsLinux())
            QuietAlsa();
        Raylib.SetTraceLogLevel(TraceLogLevel.None); // the message below is clearer than the library's
        Raylib.InitAudioDevice();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        if (!Raylib.IsAudioDeviceReady())
        {
            Log.Info("No sound device could be opened; the game plays on in silence.");
            return null;
        }
        _source = source;
        return new SoundDevice();
    }

    public void Dispose()
    {
        Raylib.UnloadAudioStream(_stream);
        if (OperatingSystem.IsLinux())
            Task.Run(Raylib.CloseAudioDevice).Wait(ClosingTimeout); // this never ends if the sound server has stopped in the meantime
        else
            Raylib.CloseAudioDevice();
        _source = null;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* mix, uint length) => _source?.Invoke(new Span<float>(mix, (int)length * 2));

    /// <summary>Silences the sound library of Linux, which writes twenty lines to the console if there is no sound card.</summary>
    static void QuietAlsa()
    {
        if (NativeLibrary.TryLoad("libasound.so.2", out nint alsa) && NativeLibrary.TryGetExport(alsa, "snd_lib_error_set_handler", out nint setHandler))
            ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore(byte* file, int line, byte* function, int error, byte* message) { }
}
