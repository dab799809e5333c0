using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Gloamhold.Desktop;

/// <summary>
/// Compiles the game's remaining code in the background while the title is shown, so that the game doesn't stutter when something happens for the first time.
/// Generic code of the runtime for value types, such as List&lt;Vector3&gt;, can't be compiled with the game. This class finds it by following all calls in the game's code.
/// </summary>
sealed class FirstUse
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    const string Arithmetic = "System.Runtime.Intrinsics"; // the compiler has its own code for these methods

    static readonly MethodInfo _use = typeof(FirstUse).GetMethod(nameof(Use), Own)!;

    static readonly Dictionary<short, OperandType> _operands = typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value, static code => code.OperandType);

    readonly HashSet<Type> _made = [], _begun = [], _listed = [], _told = [];
    readonly HashSet<MethodBase> _methods = [];
    readonly Dictionary<Type, HashSet<MethodInfo>> _asked = []; // virtual methods that are called, by the type that declares them
    readonly Dictionary<Type, List<Type>> _answering = []; // types of which there are objects, by each of their base types and interfaces
    readonly Stack<MethodBase> _waiting = [];

    /// <param name="others">More assemblies to prepare, such as one that plays the game in place of a person.</param>
    public static Thread Prepare(params Assembly[] others)
    {
        var work = new Thread(() =>
        {
            try
            {
                new FirstUse().PrepareAll([typeof(Scene).Assembly, typeof(GameApplication).Assembly, .. others]);
            }
            catch (Exception fault) // the rest is compiled when it is first used
            {
                Log.Warn($"Not all code could be made ready: {fault.Message}");
            }
        })
        { IsBackground = true, Priority = ThreadPriority.BelowNormal };
        work.Start();
        return work;
    }

    void PrepareAll(Assembly[] ours)
    {
        foreach (var type in ours.SelectMany(static assembly => assembly.GetTypes()))
            if (!type.ContainsGenericParameters && !type.IsSubclassOf(typeof(Delegate)))
            {
                foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
                    Prepare(method);
                foreach (var told in type.GetEvents(Own))
                    if (_told.Add(told.EventHandlerType!))
                        Tell(told.EventHandlerType!);
            }
        while (_waiting.TryPop(out var method))
            Follow(method);
    }

    void Prepare(MethodBase method)
    {
        if (method.IsAbstract || method.ContainsGenericParameters || method.Attributes.HasFlag(MethodAttributes.PinvokeImpl) || !_methods.Add(method)) // skips native methods, because the libraries of other systems are missing
            return;
        _waiting.Push(method);
        if (method.IsVirtual)
            method.MethodHandle.GetFunctionPointer(); // without this, the runtime wrongly takes virtual methods for prepared
        var given = method.DeclaringType!.GetGenericArguments().Concat(method.IsGenericMethod ? method.GetGenericArguments() : []);
        RuntimeHelpers.PrepareMethod(method.MethodHandle, [.. given.Select(static argument => argument.TypeHandle)]);
    }

    void Follow(MethodBase method)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } code)
            return;
        Type[] ofType = method.DeclaringType!.GetGenericArguments(), ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : [];
        for (int at = 0; at < code.Length;)
        {
            short name = code[at++];
            if (name == 0xFE)
                name = (short)(0xFE00 | code[at++]);
            var operand = _operands[name];
            if (operand is OperandType.InlineMethod && method.Module.ResolveMethod(BitConverter.ToInt32(code, at), ofType, ofMethod) is { } used)
                Call(used);
            else if (operand is OperandType.InlineField && method.Module.ResolveField(BitConverter.ToInt32(code, at), ofType, ofMethod) is { IsStatic: true } field)
                Begin(Shared(field.DeclaringType!));
            else if (name == OpCodes.Constrained.Value)
                Make(Shared(method.Module.ResolveType(BitConverter.ToInt32(code, at), ofType, ofMethod)));
            at += operand switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }

    void Call(MethodBase named)
    {
        if (named.DeclaringType is not { } owner || owner.IsSubclassOf(typeof(Delegate)) || owner == typeof(Unsafe) || owner.Namespace?.StartsWith(Arithmetic, StringComparison.Ordinal) == true)
            return;
        var used = Shared(named);
        var type = used.DeclaringType!;
        if (used is MethodInfo { IsVirtual: true, IsStatic: false } promise)
            Ask(promise);
        if (!type.IsValueType && !IsMadeHere(type) && !(used.IsGenericMethod && used.GetGenericArguments().Any(static given => given.IsValueType)))
            return;
        Prepare(used);
        Begin(type);
        if (used.IsConstructor)
            Make(type);
        else if (used is { Name: "get_Default", IsStatic: true } && type.Namespace == typeof(List<>).Namespace && used.Invoke(null, null) is { } chosen) // how values are compared: the runtime chooses a type for each
            Make(chosen.GetType());
    }

    /// <summary>Prepares a type's static constructor, which runs at the first use of the type.</summary>
    void Begin(Type type)
    {
        if (IsMadeHere(type) && _begun.Add(type) && type.TypeInitializer is { } first)
            Prepare(first);
    }

    /// <summary>Notes that there can be objects of a type, and prepares its versions of all virtual methods that are called.</summary>
    void Make(Type type)
    {
        if (!type.IsValueType && !IsMadeHere(type) || type.IsInterface || type.IsArray || !_made.Add(type))
            return;
        for (var part = type; part is not null; part = part.BaseType)
            Stand(part);
        foreach (var promised in type.GetInterfaces())
            Stand(promised);

        void Stand(Type part)
        {
            if (!_answering.TryGetValue(part, out var all))
                _answering.Add(part, all = []);
            all.Add(type);
            if (_asked.TryGetValue(part, out var promises))
                foreach (var promise in promises)
                    Answer(type, promise);
        }
    }

    /// <summary>Notes that a virtual method is called, and prepares the versions of all types of which there are objects.</summary>
    void Ask(MethodInfo used)
    {
        var promise = used.DeclaringType!.IsInterface || used.IsGenericMethod ? used : used.GetBaseDefinition();
        var type = promise.DeclaringType!;
        if (!_asked.TryGetValue(type, out var all))
            _asked.Add(type, all = []);
        if (!all.Add(promise))
            return;
        if (type.IsInterface && type.GetGenericArguments() is [{ IsValueType: true, IsByRefLike: false } value] && Nullable.GetUnderlyingType(value) is null && type.IsAssignableFrom(value.MakeArrayType()) && _listed.Add(value))
            _use.MakeGenericMethod(value).Invoke(null, null);
        if (_answering.TryGetValue(type, out var makers))
            foreach (var made in makers.ToArray())
                Answer(made, promise);
    }

    void Answer(Type made, MethodInfo promise)
    {
        if (promise.IsGenericMethod && made.GetGenericArguments().Length > 1) // the steps of LINQ queries could be combined without end
            return;
        var plain = promise.IsGenericMethod ? promise.GetGenericMethodDefinition() : promise;
        MethodInfo? answer = null;
        if (promise.DeclaringType!.IsInterface)
        {
            var map = made.GetInterfaceMap(promise.DeclaringType);
            answer = map.TargetMethods.ElementAtOrDefault(Array.IndexOf(map.InterfaceMethods, plain));
        }
        else
            for (var type = made; type is not null && answer is null; type = type.BaseType)
                answer = type.GetMethods(Own).FirstOrDefault(method => method.IsVirtual && method.GetBaseDefinition() == plain.GetBaseDefinition());
        if (answer is not null)
            Prepare(promise.IsGenericMethod ? answer.MakeGenericMethod(promise.GetGenericArguments()) : answer);
    }

    /// <summary>Replaces all classes among a type's arguments by object, because the runtime shares the code for them, unless a constraint forbids that.</summary>
    static Type Shared(Type type)
    {
        if (!type.IsGenericType)
            return type;
        try
        {
            return type.GetGenericTypeDefinition().MakeGenericType(Array.ConvertAll(type.GetGenericArguments(), Given));
        }
        catch (ArgumentException)
        {
            return type;
        }
    }

    static MethodBase Shared(MethodBase method)
    {
        var owner = Shared(method.DeclaringType!);
        if (!method.IsGenericMethod)
            return owner == method.DeclaringType ? method : MethodBase.GetMethodFromHandle(method.MethodHandle, owner.TypeHandle)!;
        var plain = ((MethodInfo)method).GetGenericMethodDefinition();
        if (owner != method.DeclaringType)
            plain = (MethodInfo)MethodBase.GetMethodFromHandle(plain.MethodHandle, owner.TypeHandle)!;
        try
        {
            return plain.MakeGenericMethod(Array.ConvertAll(method.GetGenericArguments(), Given));
        }
        catch (ArgumentException)
        {
            return method;
        }
    }

    static Type Given(Type type) => type.IsValueType ? Shared(type) : typeof(object);

    /// <summary>True if a type's code may not be compiled with the game: generic types with value types as arguments, and LINQ.</summary>
    static bool IsMadeHere(Type type) => type == typeof(Enumerable) || type.DeclaringType == typeof(Enumerable) || type.GetGenericArguments().Any(static given => given.IsValueType);

    /// <summary>Uses an array as a list, because the runtime only writes that code for a value type when it is called.</summary>
    static void Use<T>() where T : struct => Walk<T>(new T[1]);

    /// <summary>Not inlined, because the compiler must not know that the list is an array.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static void Walk<T>(IList<T> list) where T : struct
    {
        list.CopyTo(new T[list.Count], 0);
        foreach (var value in list)
            _ = value;
        _ = list[0];
        using var nothing = ((IEnumerable<T>)Array.Empty<T>()).GetEnumerator();
    }

    /// <summary>Prepares the code that calls several handlers of an event, by calling an empty one twice.</summary>
    static void Tell(Type listener)
    {
        var call = listener.GetMethod(nameof(Action.Invoke))!;
        if (call.ReturnType != typeof(void))
            return;
        Type[] told = Array.ConvertAll(call.GetParameters(), static parameter => parameter.ParameterType);
        var deaf = new DynamicMethod("", null, told);
        deaf.GetILGenerator().Emit(OpCodes.Ret);
        var one = deaf.CreateDelegate(listener);
        Delegate.Combine(one, one).DynamicInvoke(Array.ConvertAll(told, static type => type.IsValueType ? RuntimeHelpers.GetUninitializedObject(type) : null));
    }
}
