using System.Reflection;
using System.Runtime.Loader;

namespace Gloamhold.Desktop;

/// <summary>Runs a newer build of the game instead of the shipped one. Everything that refers to the game is loaded again with it; the engine and all libraries are shared.</summary>
public sealed class HotFix(byte[] build) : AssemblyLoadContext("hot fix")
{
    public void Play()
    {
        var program = LoadFromAssemblyName(typeof(Program).Assembly.GetName()).GetType(typeof(Program).FullName!, throwOnError: true)!;
        program.GetMethod(nameof(Program.Play), BindingFlags.Static | BindingFlags.Public)!.CreateDelegate<Action>()();
    }

    protected override Assembly? Load(AssemblyName name)
    {
        switch (name.Name)
        {
            case "Gloamhold":
                var game = LoadFromStream(new MemoryStream(build));
                Log.Info($"The game runs as patched to {game.GetName().Version}.");
                return game;
            case "Gloamhold.Server" or "Gloamhold.Desktop":
                return LoadFromAssemblyPath(Path.Combine(AppContext.BaseDirectory, name.Name + ".dll"));
            case "Gloamhold.Engine":
                return typeof(Log).Assembly; // even if the newer build was compiled with a newer engine
            default:
                return null;
        }
    }
}
