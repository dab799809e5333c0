using System.Globalization;

namespace Gloamhold.Engine;

// Operations that are called by name: by animation events, layouts and messages.
public abstract partial class Component
{
    Dictionary<string, Action<object?>>? _answers;

    /// <summary>Registers an operation that <see cref="Node.Call"/> runs by this name.</summary>
    protected void Answer(string name, Action<object?> operation) => (_answers ??= [])[name] = operation;

    protected void Answer(string name, Action operation) => Answer(name, _ => operation());

    /// <summary>Registers an operation with an argument, which is converted to its type if necessary.</summary>
    protected void Answer<T>(string name, Action<T> operation) =>
        Answer(name, argument => operation(argument is T fits ? fits : (T)Convert.ChangeType(argument, typeof(T), CultureInfo.InvariantCulture)!));

    internal bool Call(string name, object? argument)
    {
        if (_answers is null || !_answers.TryGetValue(name, out var operation))
            return false;
        Scene.Guard(this, (operation, argument), static call => call.operation(call.argument));
        return true;
    }
}
