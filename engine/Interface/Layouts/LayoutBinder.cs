/*
 * Collects, while LayoutPart builds widgets, which of them belong to which field of the object
 * behind the window, and turns the names of click methods into actions. The fields are not written
 * until Finish, which has to come after the whole tree is built: it runs the delayed actions first
 * and then sets the fields. Without an object behind the layout, fields and click methods are
 * ignored.
 */
using System.Collections;
using System.Reflection;

namespace Gloamhold.Engine;

/// <summary>Connects a layout to the class behind it while it is built: fills the fields, also private ones, and finds the methods for clicks.</summary>
sealed class LayoutBinder(object? code)
{
    const BindingFlags OwnMembers = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    readonly Dictionary<string, (LayoutPart Part, List<Widget> Widgets)> _fields = [];
    readonly List<Action> _finalActions = [];

    public void AddToField(LayoutPart part, string field, Widget widget)
    {
        if (code is null)
            return;
        // Widgets with the same field join one list in the order they are built. Only the part of
        // the first is kept, as the place for fault messages.
        if (!_fields.TryGetValue(field, out var found))
            _fields[field] = found = (part, []);
        found.Widgets.Add(widget);
    }

    /// <summary>Runs an action once the whole layout is built.</summary>
    public void RunAtEnd(Action action) => _finalActions.Add(action);

    /// <summary>
    /// A method with one parameter that the widget fits gets the widget. Any other must match
    /// Action, without parameters or result, or CreateDelegate throws. DoNotWrapExceptions lets an
    /// exception in the method come out as itself, not inside a TargetInvocationException.
    /// </summary>
    public Action? Handler(LayoutPart part, string method, Widget widget)
    {
        if (code is null)
            return null;
        var found = Search(type => type.GetMethod(method, OwnMembers)) ?? throw new LayoutFault(part.File, part.Line, $"{code.GetType().Name} has no method {method}");
        return found.GetParameters() is [{ } one] && one.ParameterType.IsInstanceOfType(widget)
            ? () => found.Invoke(code, BindingFlags.DoNotWrapExceptions, binder: null, [widget], culture: null)
            : found.CreateDelegate<Action>(code);
    }

    public Widget BuildCell(LayoutPart part, Widget content)
    {
        // With a binder of its own, the cell's Finish sets only the fields named in this cell.
        // They are in the same object for all cells, so each new cell replaces their values.
        var own = new LayoutBinder(code);
        var cell = part.Build(content, own);
        own.Finish();
        return cell;
    }

    /// <summary>Runs the delayed actions and fills all fields.</summary>
    public void Finish()
    {
        foreach (var action in _finalActions)
            action();
        var values = new List<(FieldInfo Field, object Value)>(); // found first, so that a fault leaves all fields unchanged
        foreach (var (name, (part, widgets)) in _fields)
        {
            var field = Search(type => type.GetField(name, OwnMembers)) ?? throw new LayoutFault(part.File, part.Line, $"{code!.GetType().Name} has no field {name}");
            values.Add((field, ValueFor(field, part, widgets)));
        }
        foreach (var (field, value) in values)
            field.SetValue(code, value);
    }

    static object ValueFor(FieldInfo field, LayoutPart part, List<Widget> widgets)
    {
        var type = field.FieldType;
        // Button[] and List<Button> both give Button and take any number of widgets; a type that
        // gives null takes exactly one.
        var elementType = type.IsArray ? type.GetElementType()! : type.IsGenericType && type.IsAssignableTo(typeof(IList)) ? type.GetGenericArguments()[0] : null;
        if (elementType is null && widgets.Count > 1)
            throw new LayoutFault(part.File, part.Line, $"{field.Name} stands {widgets.Count} times, but the field is no array");
        if (elementType is null)
            return As(type, widgets[0]);
        var array = Array.CreateInstance(elementType, widgets.Count);
        for (int i = 0; i < widgets.Count; i++)
            array.SetValue(As(elementType, widgets[i]), i);
        // The variable's type is Array, not object[], so the list's constructor gets it as one
        // argument instead of one for each element.
        return type.IsArray ? array : Activator.CreateInstance(type, array)!;

        object As(Type wanted, Widget widget) => wanted.IsInstanceOfType(widget) ? widget
            : widget.Components.FirstOrDefault(wanted.IsInstanceOfType)
            ?? throw new LayoutFault(part.File, part.Line, $"{field.Name} is a {wanted.Name}, but the layout has a {widget.GetType().Name}");
    }

    // Private members of a base class are only found in that class itself.
    T? Search<T>(Func<Type, T?> find) where T : class
    {
        // Goes from the most derived class upwards, so a member there wins over one of the same
        // name in a base class.
        for (var type = code!.GetType(); type is not null; type = type.BaseType)
            if (find(type) is { } found)
                return found;
        return null;
    }
}
