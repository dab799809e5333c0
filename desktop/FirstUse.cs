using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>Makes all of the game's code ready beside the title, so that nothing stumbles when it happens for the first time.</summary>
sealed class FirstUse
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    const string Arithmetic = "System.Runtime.Intrinsics"; // the compiler writes those itself

    static readonly MethodInfo _use = typeof(FirstUse).GetMethod(nameof(Use), Own)!;

    static readonly Dictionary<short, OperandType> _operands = typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value, static code => code.OperandType);

    /// <summary>What the runtime makes of Where.</summary>
    static readonly Type[] _filters = [.. typeof(Enumerable).GetNestedTypes(BindingFlags.NonPublic).Where(static type => type.Name.EndsWith("WhereIterator`1", StringComparison.Ordinal))];

    readonly HashSet<Type> _types = [], _values = [];
    readonly HashSet<MethodBase> _methods = [];
    readonly Stack<MethodBase> _waiting = [];

    /// <param name="others">Whoever plays the game in place of a person.</param>
    public static Thread Prepare(params Assembly[] others)
    {
        var work = new Thread(() =>
        {
            try
            {
                new FirstUse().PrepareAll([typeof(Scene).Assembly, typeof(GameApplication).Assembly, .. others]);
            }
            catch (Exception fault) // then the rest is made ready when it is needed
            {
                Log.Warn($"Not all code could be made ready: {fault.Message}");
            }
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false); // what this and all loading have left behind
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
                foreach (var method in MethodsOf(type))
                    Prepare(method);
                foreach (var told in type.GetEvents(Own))
                    if (_types.Add(told.EventHandlerType!))
                        Tell(told.EventHandlerType!);
            }
        while (_waiting.TryPop(out var method))
            PrepareUsed(method);
    }

    void Prepare(MethodBase method)
    {
        if (method.IsAbstract || method.ContainsGenericParameters || method.Attributes.HasFlag(MethodAttributes.PinvokeImpl) || !_methods.Add(method)) // other systems' libraries aren't here
            return;
        _waiting.Push(method);
        if (method.IsVirtual)
            method.MethodHandle.GetFunctionPointer(); // else the runtime takes it for done when it isn't
        var given = method.DeclaringType!.GetGenericArguments().Concat(method.IsGenericMethod ? method.GetGenericArguments() : []);
        RuntimeHelpers.PrepareMethod(method.MethodHandle, [.. given.Select(static argument => argument.TypeHandle)]);
    }

    /// <summary>Lists, dictionaries and queries of small values can't be compiled ahead, for their code is the runtime's; so it is followed from call to call.</summary>
    void PrepareUsed(MethodBase method)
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
            {
                Follow(used);
                if (used is MethodInfo { Name: nameof(Enumerable.Select) } select && used.DeclaringType == typeof(Enumerable))
                    PrepareJoined(select);
            }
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

    void Follow(MethodBase used)
    {
        foreach (var value in (used.DeclaringType?.GetGenericArguments() ?? []).Concat(used.IsGenericMethod ? used.GetGenericArguments() : []).Select(Shared))
            if (value is { IsValueType: true, IsByRefLike: false } && Nullable.GetUnderlyingType(value) is null && _values.Add(value))
                _use.MakeGenericMethod(value).Invoke(null, null);
        if (used.DeclaringType is not { IsInterface: false } type || type.IsSubclassOf(typeof(Delegate)) || type.Namespace?.StartsWith(Arithmetic, StringComparison.Ordinal) == true)
            return;
        if (used is MethodInfo { IsGenericMethod: true } generic)
        {
            if (type == typeof(Enumerable) || HoldsValues(generic.GetGenericArguments()) || HoldsValues(type.GetGenericArguments())) // sums and the like are about values, whatever they add up
                Prepare(Shared(generic));
        }
        else if (type.IsValueType || type == typeof(Enumerable) || HoldsValues(type.GetGenericArguments()))
        {
            var shared = type.IsGenericType ? Shared(type) : type;
            Prepare(shared == type ? used : MethodBase.GetMethodFromHandle(used.MethodHandle, shared.TypeHandle)!);
            if (used.IsConstructor)
                PrepareAnswers(shared);
            else if (used is { Name: "get_Default", IsStatic: true } && type.Namespace == typeof(List<>).Namespace && used.Invoke(null, null) is { } chosen) // how values are compared: the runtime picks a type for each
                PrepareAnswers(chosen.GetType());
        }
    }

    /// <summary>A query that was filtered before joins both steps in one, by a call that can't be followed.</summary>
    void PrepareJoined(MethodInfo select)
    {
        if (select.GetGenericArguments() is not [var source, var result] || !HoldsValues([source, result]))
            return;
        foreach (var filter in _filters)
            if (filter.MakeGenericType(Shared(source)).GetMethod(select.Name, Own) is { } joined)
                Prepare(joined.MakeGenericMethod(Shared(result)));
    }

    /// <summary>What is made can be asked for all that its bases and interfaces promise.</summary>
    void PrepareAnswers(Type made)
    {
        for (var type = made; type is not null && type != typeof(object) && _types.Add(type); type = type.BaseType)
            foreach (var method in MethodsOf(type))
                if (method.IsVirtual || method == type.TypeInitializer)
                    Prepare(method);
    }

    /// <summary>All that isn't a value shares its code, unless a rule of the type forbids it.</summary>
    static Type Shared(Type type)
    {
        if (!type.IsGenericType || !type.IsValueType && !HoldsValues(type.GetGenericArguments()))
            return type.IsValueType ? type : typeof(object);
        try
        {
            return type.GetGenericTypeDefinition().MakeGenericType(Array.ConvertAll(type.GetGenericArguments(), Shared));
        }
        catch (ArgumentException)
        {
            return type;
        }
    }

    static MethodInfo Shared(MethodInfo method)
    {
        try
        {
            return method.GetGenericMethodDefinition().MakeGenericMethod(Array.ConvertAll(method.GetGenericArguments(), Shared));
        }
        catch (ArgumentException)
        {
            return method;
        }
    }

    static bool HoldsValues(Type[] given) => given.Any(static argument => argument.IsValueType);

    /// <summary>What the runtime makes for each kind of value without being called by name.</summary>
    static void Use<T>() where T : struct
    {
        const int Some = 20; // more than it keeps without a spare array
        Walk<T>(Enumerable.Range(0, Some).Select(static _ => default(T)).Where(static _ => true).OrderBy(static _ => 0).ToArray());
    }

    /// <summary>It mustn't know that this is an array.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static void Walk<T>(IList<T> list) where T : struct
    {
        list.CopyTo(new T[list.Count], 0);
        foreach (T? value in list)
            _ = value!.Value;
        _ = list[0];
        using var nothing = ((IEnumerable<T>)Array.Empty<T>()).GetEnumerator();
    }

    /// <summary>Whoever tells several listeners needs code for that.</summary>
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

    static IEnumerable<MethodBase> MethodsOf(Type type) => type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own));
}
