using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Gloamhold.Desktop;

/// <summary>
/// Compiles the game's remaining code in the background while the title is shown, so that the game doesn't stutter when something happens for the first time.
/// Generic code of the runtime for value types, such as List&lt;Vector3&gt;, can't be compiled with the game. This class finds it by following all calls in the game's code.
/// </summary>
sealed class CodeWarmup
{
    const BindingFlags AllDeclared = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    const string IntrinsicsNamespace = "System.Runtime.Intrinsics"; // the compiler has its own code for these methods

    static readonly MethodInfo _use = typeof(CodeWarmup).GetMethod(nameof(Use), AllDeclared)!;

    static readonly Dictionary<short, OperandType> _operands = typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value, static code => code.OperandType);

    readonly HashSet<Type> _created = [], _initialized = [], _listElements = [], _eventHandlers = [];
    readonly HashSet<MethodBase> _methods = [];
    readonly Dictionary<Type, HashSet<MethodInfo>> _virtualCalls = []; // virtual methods that are called, by the type that declares them
    readonly Dictionary<Type, List<Type>> _createdByBase = []; // types of which there are objects, by each of their base types and interfaces
    readonly Stack<MethodBase> _unvisited = [];

    /// <param name="others">More assemblies to prepare, such as one that plays the game in place of a person.</param>
    public static Thread Prepare(params Assembly[] others)
    {
        var work = new Thread(() =>
        {
            try
            {
                new CodeWarmup().PrepareAll([typeof(Scene).Assembly, typeof(GameApplication).Assembly, .. others]);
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
                foreach (var method in type.GetMethods(AllDeclared).Concat<MethodBase>(type.GetConstructors(AllDeclared)))
                    Prepare(method);
                foreach (var declaredEvent in type.GetEvents(AllDeclared))
                    if (_eventHandlers.Add(declaredEvent.EventHandlerType!))
                        PrepareMulticast(declaredEvent.EventHandlerType!);
            }
        while (_unvisited.TryPop(out var method))
            FollowCalls(method);
    }

    void Prepare(MethodBase method)
    {
        if (method.IsAbstract || method.ContainsGenericParameters || method.Attributes.HasFlag(MethodAttributes.PinvokeImpl) || !_methods.Add(method)) // skips native methods, because the libraries of other systems are missing
            return;
        _unvisited.Push(method);
        if (method.IsVirtual)
            method.MethodHandle.GetFunctionPointer(); // without this, the runtime wrongly takes virtual methods for prepared
        var typeArguments = method.DeclaringType!.GetGenericArguments().Concat(method.IsGenericMethod ? method.GetGenericArguments() : []);
        RuntimeHelpers.PrepareMethod(method.MethodHandle, [.. typeArguments.Select(static argument => argument.TypeHandle)]);
    }

    void FollowCalls(MethodBase method)
    {
        if (method.GetMethodBody()?.GetILAsByteArray() is not { } code)
            return;
        Type[] ofType = method.DeclaringType!.GetGenericArguments(), ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : [];
        for (int at = 0; at < code.Length;)
        {
            short opCode = code[at++];
            if (opCode == 0xFE) // the first of two bytes
                opCode = (short)(0xFE00 | code[at++]);
            var operand = _operands[opCode];
            if (operand is OperandType.InlineMethod && method.Module.ResolveMethod(BitConverter.ToInt32(code, at), ofType, ofMethod) is { } used)
                AddCall(used);
            else if (operand is OperandType.InlineField && method.Module.ResolveField(BitConverter.ToInt32(code, at), ofType, ofMethod) is { IsStatic: true } field)
                PrepareInitializer(GetSharedForm(field.DeclaringType!));
            else if (opCode == OpCodes.Constrained.Value)
                AddCreated(GetSharedForm(method.Module.ResolveType(BitConverter.ToInt32(code, at), ofType, ofMethod)));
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

    void AddCall(MethodBase named)
    {
        if (named.DeclaringType is not { } owner || owner.IsSubclassOf(typeof(Delegate)) || owner == typeof(Unsafe) || owner.Namespace?.StartsWith(IntrinsicsNamespace, StringComparison.Ordinal) == true)
            return;
        var used = GetSharedForm(named);
        var type = used.DeclaringType!;
        if (used is MethodInfo { IsVirtual: true, IsStatic: false } calledMethod)
            AddVirtualCall(calledMethod);
        if (!type.IsValueType && !IsCompiledAtRuntime(type) && !(used.IsGenericMethod && used.GetGenericArguments().Any(static given => given.IsValueType)))
            return; // this code is compiled with the game
        Prepare(used);
        PrepareInitializer(type);
        if (used.IsConstructor)
            AddCreated(type);
        else if (used is { Name: "get_Default", IsStatic: true } && type.Namespace == typeof(List<>).Namespace && used.Invoke(null, null) is { } chosen) // the runtime chooses a comparer class for each type
            AddCreated(chosen.GetType());
    }

    /// <summary>Prepares a type's static constructor, which runs at the first use of the type.</summary>
    void PrepareInitializer(Type type)
    {
        if (IsCompiledAtRuntime(type) && _initialized.Add(type) && type.TypeInitializer is { } initializer)
            Prepare(initializer);
    }

    /// <summary>Notes that there can be objects of a type, and prepares its versions of all virtual methods that are called.</summary>
    void AddCreated(Type type)
    {
        if (!type.IsValueType && !IsCompiledAtRuntime(type) || type.IsInterface || type.IsArray || !_created.Add(type))
            return;
        for (var part = type; part is not null; part = part.BaseType)
            AddAs(part);
        foreach (var interfaceType in type.GetInterfaces())
            AddAs(interfaceType);

        void AddAs(Type part)
        {
            if (!_createdByBase.TryGetValue(part, out var all))
                _createdByBase.Add(part, all = []);
            all.Add(type);
            if (_virtualCalls.TryGetValue(part, out var calledMethods))
                foreach (var calledMethod in calledMethods)
                    PrepareOverride(type, calledMethod);
        }
    }

    /// <summary>Notes that a virtual method is called, and prepares the versions of all types of which there are objects.</summary>
    void AddVirtualCall(MethodInfo used)
    {
        var calledMethod = used.DeclaringType!.IsInterface || used.IsGenericMethod ? used : used.GetBaseDefinition();
        var type = calledMethod.DeclaringType!;
        if (!_virtualCalls.TryGetValue(type, out var all))
            _virtualCalls.Add(type, all = []);
        if (!all.Add(calledMethod))
            return;
        if (type.IsInterface && type.GetGenericArguments() is [{ IsValueType: true, IsByRefLike: false } value] && Nullable.GetUnderlyingType(value) is null && type.IsAssignableFrom(value.MakeArrayType()) && _listElements.Add(value))
            _use.MakeGenericMethod(value).Invoke(null, null); // arrays implement this interface, such as IList<int>
        if (_createdByBase.TryGetValue(type, out var createdTypes))
            foreach (var createdType in createdTypes.ToArray())
                PrepareOverride(createdType, calledMethod);
    }

    void PrepareOverride(Type createdType, MethodInfo calledMethod)
    {
        if (calledMethod.IsGenericMethod && createdType.GetGenericArguments().Length > 1) // the steps of LINQ queries could be combined without end
            return;
        var plain = calledMethod.IsGenericMethod ? calledMethod.GetGenericMethodDefinition() : calledMethod;
        MethodInfo? implementation = null;
        if (calledMethod.DeclaringType!.IsInterface)
        {
            var map = createdType.GetInterfaceMap(calledMethod.DeclaringType);
            implementation = map.TargetMethods.ElementAtOrDefault(Array.IndexOf(map.InterfaceMethods, plain));
        }
        else
            for (var type = createdType; type is not null && implementation is null; type = type.BaseType)
                implementation = type.GetMethods(AllDeclared).FirstOrDefault(method => method.IsVirtual && method.GetBaseDefinition() == plain.GetBaseDefinition());
        if (implementation is not null)
            Prepare(calledMethod.IsGenericMethod ? implementation.MakeGenericMethod(calledMethod.GetGenericArguments()) : implementation);
    }

    /// <summary>Replaces all classes among a type's arguments by object, because the runtime shares the code for them, unless a constraint forbids that.</summary>
    static Type GetSharedForm(Type type)
    {
        if (!type.IsGenericType)
            return type;
        try
        {
            return type.GetGenericTypeDefinition().MakeGenericType(Array.ConvertAll(type.GetGenericArguments(), GetSharedArgument));
        }
        catch (ArgumentException)
        {
            return type;
        }
    }

    static MethodBase GetSharedForm(MethodBase method)
    {
        var owner = GetSharedForm(method.DeclaringType!);
        if (!method.IsGenericMethod)
            return owner == method.DeclaringType ? method : MethodBase.GetMethodFromHandle(method.MethodHandle, owner.TypeHandle)!;
        var plain = ((MethodInfo)method).GetGenericMethodDefinition();
        if (owner != method.DeclaringType)
            plain = (MethodInfo)MethodBase.GetMethodFromHandle(plain.MethodHandle, owner.TypeHandle)!;
        try
        {
            return plain.MakeGenericMethod(Array.ConvertAll(method.GetGenericArguments(), GetSharedArgument));
        }
        catch (ArgumentException)
        {
            return method;
        }
    }

    static Type GetSharedArgument(Type type) => type.IsValueType ? GetSharedForm(type) : typeof(object);

    /// <summary>True if a type's code may not be compiled with the game: generic types with value types as arguments, and LINQ.</summary>
    static bool IsCompiledAtRuntime(Type type) => type == typeof(Enumerable) || type.DeclaringType == typeof(Enumerable) || type.GetGenericArguments().Any(static given => given.IsValueType);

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
    static void PrepareMulticast(Type listener)
    {
        var call = listener.GetMethod(nameof(Action.Invoke))!;
        if (call.ReturnType != typeof(void))
            return;
        Type[] parameterTypes = Array.ConvertAll(call.GetParameters(), static parameter => parameter.ParameterType);
        var emptyHandler = new DynamicMethod("", null, parameterTypes);
        emptyHandler.GetILGenerator().Emit(OpCodes.Ret);
        var handler = emptyHandler.CreateDelegate(listener);
        Delegate.Combine(handler, handler).DynamicInvoke(Array.ConvertAll(parameterTypes, static type => type.IsValueType ? RuntimeHelpers.GetUninitializedObject(type) : null));
    }
}
