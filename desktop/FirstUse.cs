using System.Reflection;
using System.Runtime.CompilerServices;
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>Makes all of the game's code ready beside the title, so that nothing stumbles when it happens for the first time.</summary>
static class FirstUse
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;
    const int Members = 0x0A000000, Specialised = 0x2B000000; // the tables in which an assembly lists what it uses of others

    public static Thread Prepare()
    {
        var work = new Thread(static () =>
        {
            try
            {
                Assembly[] ours = [typeof(Scene).Assembly, typeof(GameApplication).Assembly];
                foreach (var type in ours.SelectMany(static assembly => assembly.GetTypes()))
                    Prepare(type);
                foreach (var assembly in ours)
                    PrepareUsed(assembly.ManifestModule);
            }
            catch (Exception fault) // then the rest is made ready when it is needed
            {
                Log.Warn($"Not all code could be made ready: {fault.Message}");
            }
        })
        { IsBackground = true, Priority = ThreadPriority.BelowNormal };
        work.Start();
        return work;
    }

    static void Prepare(Type type)
    {
        if (type.ContainsGenericParameters || type.IsSubclassOf(typeof(Delegate)))
            return;
        var given = Array.ConvertAll(type.GetGenericArguments(), static argument => argument.TypeHandle);
        foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own & ~BindingFlags.Static)))
            if (!method.IsAbstract && !method.IsGenericMethodDefinition && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl)) // other systems' libraries aren't here
                RuntimeHelpers.PrepareMethod(method.MethodHandle, given);
    }

    /// <summary>Lists, dictionaries and queries of small values of our own: those can't be compiled ahead, for their code is the runtime's.</summary>
    static void PrepareUsed(Module module)
    {
        var known = new HashSet<Type>();
        foreach (var method in Used(module))
        {
            var type = method.DeclaringType!;
            if (type is { IsGenericType: true, IsInterface: false } && type.GetGenericArguments().Any(static argument => argument.IsValueType) && known.Add(type))
                Prepare(type);
            if (method.IsGenericMethod && method.GetGenericArguments().Any(static argument => argument.IsValueType))
                RuntimeHelpers.PrepareMethod(method.MethodHandle, [.. type.GetGenericArguments().Concat(method.GetGenericArguments()).Select(static argument => argument.TypeHandle)]);
        }
    }

    static IEnumerable<MethodBase> Used(Module module)
    {
        foreach (int table in (int[])[Members, Specialised])
            for (int row = 1; Find(module, table + row, out var method); row++)
                if (method is { ContainsGenericParameters: false, DeclaringType.ContainsGenericParameters: false })
                    yield return method;
    }

    /// <summary>False behind the end of the table. What only code with open types uses is no method yet.</summary>
    static bool Find(Module module, int token, out MethodBase? method)
    {
        method = null;
        try
        {
            method = module.ResolveMember(token) as MethodBase;
            return true;
        }
        catch (Exception fault) when (fault is ArgumentException or BadImageFormatException)
        {
            return fault is not ArgumentOutOfRangeException;
        }
    }
}
