/*
 * Works out by reflection, and caches per type, how a value is carried over into a copied tree.
 * Copier calls Renew for each registered node or component and Copy for other values; both hand
 * nested values back to the copier, so the two classes recurse into each other.
 */
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Gloamhold.Engine;

/// <summary>What must be renewed in a bare copy of one type: found out once, by looking at its fields.</summary>
sealed class CopyPlan
{
    static readonly ConcurrentDictionary<Type, CopyPlan> _known = new();

    /// <summary>
    /// Each method must take its type parameters in the collection's order, as they are passed by
    /// position, and have a name unique among Copier's public methods.
    /// </summary>
    static readonly Dictionary<Type, string> _collections = new()
    {
        [typeof(List<>)] = nameof(Copier.List),
        [typeof(Dictionary<,>)] = nameof(Copier.Dictionary),
        [typeof(HashSet<>)] = nameof(Copier.Set),
    };

    readonly FieldInfo[] _fields;
    readonly Func<Copier, object, object>? _copy;

    CopyPlan(Type type)
    {
        _copy = CollectionCopy(type);
        _fields = type.IsValueType || typeof(Living).IsAssignableFrom(type) ? [.. Fields(type).Where(field => MayChange(field.FieldType))] : [];
    }

    public static CopyPlan Of(Type type) => _known.GetOrAdd(type, static t => new(t));

    /// <summary>Renews the fields of a bare copy.</summary>
    public void Renew(object copy, Copier copier)
    {
        // Compares references: an unchanged value comes back as the same object, while a renewed
        // struct is a new box that must be written back.
        foreach (var field in _fields)
            if (field.GetValue(copy) is { } value && copier.Renew(value) is var renewed && renewed != value)
                field.SetValue(copy, renewed);
    }

    /// <summary>Copies a collection, or a value that holds references; other objects are shared between original and copy.</summary>
    public object Copy(object value, Copier copier)
    {
        if (_copy is not null)
            return _copy(copier, value);
        if (_fields.Length == 0)
            return value;
        // Makes a new box, so that Renew leaves the original's untouched.
        object copy = RuntimeHelpers.GetObjectValue(value);
        Renew(copy, copier);
        return copy;
    }

    // Nodes and components start their own base fields anew, so these are left out.
    static IEnumerable<FieldInfo> Fields(Type type)
    {
        // Goes up level by level, because reflection omits a base class's private fields. Classes
        // of the core library end the walk, but its structs are read: a tuple (int, Node) yields
        // both fields.
        for (Type? level = type; level is not null && level.Assembly != typeof(object).Assembly || level is { IsValueType: true }; level = level.BaseType)
            if (level != typeof(Node) && level != typeof(Component) && level != typeof(Living))
                foreach (var field in level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                    yield return field;
    }

    /// <summary>
    /// Judges by the declared type. Primitives must be excluded: int itself holds a field of type
    /// int, so the recursion would not end.
    /// </summary>
    static bool MayChange(Type type) =>
        type == typeof(object) || type.IsInterface || type.IsArray || typeof(Living).IsAssignableFrom(type) || typeof(Delegate).IsAssignableFrom(type)
        || type.IsGenericType && _collections.ContainsKey(type.GetGenericTypeDefinition())
        || type is { IsValueType: true, IsPrimitive: false, IsEnum: false } && Fields(type).Any(field => MayChange(field.FieldType));

    static Func<Copier, object, object>? CollectionCopy(Type type)
    {
        string? name = type.IsArray ? nameof(Copier.Array) : type.IsGenericType ? _collections.GetValueOrDefault(type.GetGenericTypeDefinition()) : null;
        if (name is null)
            return null;
        var copy = typeof(Copier).GetMethod(name)!.MakeGenericMethod(type.IsArray ? [type.GetElementType()!] : type.GetGenericArguments());
        var untyped = typeof(CopyPlan).GetMethod(nameof(Untyped), BindingFlags.Static | BindingFlags.NonPublic)!;
        return (Func<Copier, object, object>)untyped.MakeGenericMethod(copy.ReturnType).Invoke(null, [copy])!;
    }

    /// <summary>
    /// T is the whole collection type, not its element. The delegate spares later copies a
    /// reflective call.
    /// </summary>
    static Func<Copier, object, object> Untyped<T>(MethodInfo copy) where T : class
    {
        var typed = copy.CreateDelegate<Func<Copier, T, T>>();
        return (copier, value) => typed(copier, (T)value);
    }
}
