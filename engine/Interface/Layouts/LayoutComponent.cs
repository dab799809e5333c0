using System.Globalization;
using System.Reflection;

namespace Gloamhold.Engine;

/// <summary>A component that a layout puts on a widget, with the values of its public fields and properties.</summary>
sealed class LayoutComponent(string file, int line, string type, List<(string Name, string Text)> values)
{
    ConstructorInfo? _constructor;

    public void Build(Widget widget, LayoutBinder binder)
    {
        _constructor ??= Find().GetConstructor([]) ?? throw new LayoutFault(file, line, $"the component {type} can't be made without arguments");
        var component = (Component)_constructor.Invoke(null);
        foreach (var (name, text) in values)
            if (text.StartsWith('@')) // the path of a node, which may not be built yet
                binder.RunAtEnd(() => Set(component, name, Nearest(widget, text[1..])));
            else
                Set(component, name, text);
        widget.Add(component);
    }

    // The game's components live in assemblies that the engine does not know.
    Type Find() => AppDomain.CurrentDomain.GetAssemblies()
        .Where(assembly => assembly == typeof(Component).Assembly || assembly.GetReferencedAssemblies().Any(other => other.Name == typeof(Component).Assembly.GetName().Name))
        .SelectMany(assembly => assembly.GetTypes())
        .FirstOrDefault(candidate => candidate.Name == type && candidate.IsSubclassOf(typeof(Component)))
        ?? throw new LayoutFault(file, line, $"there is no component {type}");

    /// <summary>Returns the node at a path below the widget, or else below its nearest parent that has one.</summary>
    Node Nearest(Widget widget, string path)
    {
        for (Node? from = widget; from is not null; from = from.Parent)
            if (from.Find(path) is { } found)
                return found;
        throw new LayoutFault(file, line, $"there is no node \"{path}\" for {type}");
    }

    void Set(Component component, string name, object value)
    {
        var field = component.GetType().GetField(name);
        var property = component.GetType().GetProperty(name);
        var wanted = field?.FieldType ?? property?.PropertyType ?? throw new LayoutFault(file, line, $"{type} has no public field {name}");
        if (value is string text)
            value = Read(text, wanted) ?? throw new LayoutFault(file, line, $"\"{text}\" is no {wanted.Name} for {type}.{name}");
        else if (!wanted.IsInstanceOfType(value))
            value = ((Node)value).Components.FirstOrDefault(wanted.IsInstanceOfType) ?? throw new LayoutFault(file, line, $"{type}.{name} wants a {wanted.Name}");
        field?.SetValue(component, value);
        property?.SetValue(component, value);
    }

    static object? Read(string text, Type type)
    {
        if (type == typeof(bool))
            return text switch { "1" => true, "0" => false, _ => null };
        if (type.IsEnum)
            return Enum.TryParse(type, text, out object? value) ? value : null;
        try
        {
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception fault) when (fault is FormatException or InvalidCastException or OverflowException)
        {
            return null;
        }
    }
}
