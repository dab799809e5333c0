using System.Collections.Concurrent;
using System.Reflection;

namespace Gloamhold.Engine;

/// <summary>Which of the methods that run in every frame a type of component overrides. The others are never called, so they cost nothing.</summary>
readonly record struct Hooks(bool Frame, bool LateFrame, bool FixedStep)
{
    static readonly ConcurrentDictionary<Type, Hooks> _known = new();

    public static Hooks Of(Type type) => _known.GetOrAdd(type, static t => new(
        Overrides(t, nameof(Component.OnFrame)),
        Overrides(t, nameof(Component.OnLateFrame)),
        Overrides(t, nameof(Component.OnFixedStep))));

    static bool Overrides(Type type, string call) =>
        type.GetMethod(call, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, [])!.DeclaringType != typeof(Component);
}
