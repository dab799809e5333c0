/*
 * Turns the XML of layout files into trees of LayoutPart and reports what it can't read through
 * Fault. ReadTemplates must run before the windows that use those templates are read, because Use
 * looks them up in _templates. Read walks the elements and adds the parts to its caller's list; it
 * hands "rep" to Repeat and "use" to Use, which call Read again with other values. A widget's
 * attributes pass through InsertValues to ReadAttribute, which stores them for the later build.
 * Whether fields, click methods and components exist only shows when a part is built.
 */
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Gloamhold.Engine;

/// <summary>Reads layout files into parts that can be built. It continues after a fault, so that one run reports all of them.</summary>
public sealed partial class LayoutReader
{
    /// <summary>
    /// The type decides which attributes a tag may have, and the function makes the widget. "rep",
    /// "use" and "comp" make no widget themselves, so Read handles them apart from this table.
    /// </summary>
    static readonly Dictionary<string, (Type Type, Func<string, Node, Widget> Make)> _tags = new()
    {
        ["window"] = Tag(static (name, parent) => new Widget(name, parent)),
        ["node"] = Tag(static (name, parent) => new Widget(name, parent)),
        ["img"] = Tag(static (name, parent) => new Widget(name, parent)),
        ["txt"] = Tag(static (name, parent) => new Widget(name, parent)),
        ["btn"] = Tag(static (name, parent) => new Button(name, parent)),
        ["tog"] = Tag(static (name, parent) => new Toggle(name, parent)),
        ["tab"] = Tag(static (name, parent) => new Tab(name, parent)),
        ["chk"] = Tag(static (name, parent) => new CheckBox(name, parent)),
        ["bar"] = Tag(static (name, parent) => new ProgressBar(name, parent)),
        ["slot"] = Tag(static (name, parent) => new Slot(name, parent)),
        ["field"] = Tag(static (name, parent) => new TextField(name, parent)),
        ["time"] = Tag(static (name, parent) => new Countdown(name, parent)),
        ["view"] = Tag(static (name, parent) => new CameraPicture(name, parent)),
        ["hole"] = Tag(static (name, parent) => new Highlight(name, parent)),
        ["scroll"] = Tag(static (name, parent) => new ScrollView(name, parent)),
        ["list"] = Tag(static (name, parent) => new ListView(name, parent)),
        ["row"] = Tag(static (name, parent) => new Group(name, parent, Flow.Row)),
        ["col"] = Tag(static (name, parent) => new Group(name, parent, Flow.Column)),
        ["grid"] = Tag(static (name, parent) => new Group(name, parent, Flow.Grid)),
    };

    /// <summary>
    /// ValueNames holds each x that stands as "{x}" or "{x=default}" in an attribute of the
    /// template, so that Use can tell values for the template from attributes for its root.
    /// </summary>
    readonly Dictionary<string, (string File, XElement Element, HashSet<string> ValueNames)> _templates = [];

    /// <summary>Called for each fault with the file, the line and a message.</summary>
    public required Action<string, int, string> Fault { get; init; }

    /// <summary>Called for each skin, icon, style and text that a layout names, with its kind, name, file and line.</summary>
    public Action<string, string, string, int>? AssetNamed { get; init; }

    /// <summary>Reads the templates of a file, for the windows that are read after it.</summary>
    public void ReadTemplates(string file, string xml)
    {
        foreach (var element in Parse(file, xml)?.Elements() ?? [])
            if ((string?)element.Attribute("id") is not { } id)
                Fault(file, LineOf(element), "a template needs an id");
            else if (!_templates.TryAdd(id, (file, element, [.. element.DescendantsAndSelf().Attributes().SelectMany(a => Value().Matches(a.Value)).Select(m => m.Groups[1].Value)])))
                Fault(file, LineOf(element), $"the template {id} stands twice");
    }

    /// <summary>Reads every template with its default values, only to find its faults.</summary>
    public void CheckTemplates()
    {
        foreach (string id in _templates.Keys)
            ReadTemplate(id, []);
    }

    /// <summary>Reads a window. Returns null if the file is not XML or has no widget.</summary>
    internal LayoutPart? ReadWindow(string file, string xml)
    {
        if (Parse(file, xml) is not { } root)
            return null;
        // The tree is still read after this fault, so that others in the same file are reported
        // too.
        if (root.Name != "window")
            Fault(file, LineOf(root), $"starts with \"{root.Name}\" instead of \"window\"");
        var parts = new List<LayoutPart>();
        Read(file, root, [], parts);
        return parts.FirstOrDefault();
    }

    /// <summary>Reads a template with values such as "z=116". Returns null if there is no such template.</summary>
    internal LayoutPart? ReadTemplate(string id, ReadOnlySpan<string> values)
    {
        var use = new XElement("use", new XAttribute("t", id));
        // Only the first "=" splits, so "a=b=c" gives a the text "b=c". Each value must have one,
        // or the range throws.
        foreach (string value in values)
            use.SetAttributeValue(value[..value.IndexOf('=')], value[(value.IndexOf('=') + 1)..]);
        var parts = new List<LayoutPart>();
        Read(_templates.TryGetValue(id, out var template) ? template.File : "code", use, [], parts);
        return parts.FirstOrDefault();
    }

    /// <summary>
    /// Adds one part for a widget tag, none for an unknown tag and any number for "rep", so callers
    /// take the first entry or compare the list's length.
    /// </summary>
    void Read(string file, XElement element, Dictionary<string, Given> values, List<LayoutPart> to)
    {
        string tag = element.Name.LocalName;
        if (tag == "rep")
            Repeat(file, element, values, to);
        else if (tag == "use")
            Use(file, element, values, to);
        else if (_tags.TryGetValue(tag, out var kind))
        {
            var part = new LayoutPart(file, LineOf(element), kind.Make);
            to.Add(part);
            foreach (var attribute in element.Attributes())
                ReadAttribute(part, tag, kind.Type, attribute.Name.LocalName, InsertValues(attribute.Value, values, file, LineOf(element)));
            foreach (var child in element.Elements())
                if (child.Name == "comp")
                    part.Components.Add(ReadComponent(file, child, values));
                else
                    Read(file, child, values, part.Children);
        }
        else
            Fault(file, LineOf(element), $"there is no tag \"{tag}\"");
    }

    void Repeat(string file, XElement element, Dictionary<string, Given> values, List<LayoutPart> to)
    {
        string each = InsertValues((string?)element.Attribute("each") ?? "", values, file, LineOf(element)).Text;
        string n = InsertValues((string?)element.Attribute("n") ?? "", values, file, LineOf(element)).Text;
        string[] items = each.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // A list in "each" goes before n. With n="3" the items are 0, 1 and 2; with n="0" there
        // are none, which is no fault.
        if (items.Length == 0 && int.TryParse(n, out int count) && count >= 0)
            items = [.. Enumerable.Range(0, count).Select(i => i.ToString())];
        else if (items.Length == 0)
            Fault(file, LineOf(element), "\"rep\" needs a number n, or a list each");
        // Without "as", the item takes the place of the index, since both go under "i" and the
        // item is stored second. With each="fire ice" and as="x", the second round has 1 for {i}
        // and ice for {x}. Each round copies the dictionary, so the outer values stay visible and
        // unchanged.
        string name = (string?)element.Attribute("as") ?? "i";
        for (int i = 0; i < items.Length; i++)
            foreach (var child in element.Elements())
                Read(file, child, new(values) { ["i"] = new(i.ToString()), [name] = new(items[i]) }, to);
    }

    void Use(string file, XElement element, Dictionary<string, Given> values, List<LayoutPart> to)
    {
        string id = (string?)element.Attribute("t") ?? "";
        if (!_templates.TryGetValue(id, out var template))
        {
            Fault(file, LineOf(element), $"there is no template \"{id}\"");
            return;
        }
        // The caller's values are inserted here, because the template is read with these
        // attributes alone and doesn't see the values around the "use".
        var given = element.Attributes().Where(a => a.Name != "t").ToDictionary(a => a.Name.LocalName, a => InsertValues(a.Value, values, file, LineOf(element)));
        int before = to.Count;
        Read(template.File, template.Element, given, to);
        if (to.Count == before)
            return;
        var root = to[before];
        string tag = template.Element.Name.LocalName;
        // These settings are added after the template's own, so they win where both assign the
        // same property.
        foreach (var (name, value) in given)
            if (!template.ValueNames.Contains(name) && _tags.TryGetValue(tag, out var kind)) // no value for the template, so an attribute of its root
                ReadAttribute(root, tag, kind.Type, name, value);
        // The children of the "use" go behind those that the template already has in this part.
        // They are read with the caller's file and values, not the template's.
        var content = root.Find("content") ?? root;
        foreach (var child in element.Elements())
            Read(file, child, values, content.Children);
    }

    void ReadAttribute(LayoutPart part, string tag, Type type, string name, Given given)
    {
        var (value, file, line) = given;
        // An empty text leaves the attribute out. A template can thus write tint="{tint}", and the
        // widget keeps its tint if none is given.
        if (value.Length == 0 || name is "id" || name is "class" && tag == "window")
            return;
        switch (name)
        {
            case "name":
                part.Name = value;
                return;
            // A missing field or method is only found by the binder, which reports the part's File
            // and Line; so these move to where the name was given.
            case "f":
                (part.Field, part.File, part.Line) = (value, file, line);
                return;
            case "click":
                (part.ClickMethod, part.File, part.Line) = (value, file, line);
                return;
        }
        // The key with the tag is tried first: "gap" on "list" finds "list gap" for ListView,
        // while on "row" it falls back to "gap" for Group.
        if (!LayoutAttribute.All.TryGetValue($"{tag} {name}", out var attribute) && !LayoutAttribute.All.TryGetValue(name, out attribute) || !type.IsAssignableTo(attribute.WidgetType))
            Fault(file, line, $"\"{tag}\" has no attribute \"{name}\"");
        else if (attribute.Read(value) is { } set)
            part.Settings.Add(set);
        else
            Fault(file, line, $"{name}=\"{value}\" can't be read");
        // Text and hint have no asset kind in the table, because only an id in them names a text;
        // a plain sentence is not reported.
        if (attribute?.AssetKind is { } named)
            AssetNamed?.Invoke(named, value, file, line);
        else if (name is "text" or "hint" && LayoutAttribute.IsTextId(value))
            AssetNamed?.Invoke("text", value, file, line);
    }

    LayoutComponent ReadComponent(string file, XElement element, Dictionary<string, Given> values)
    {
        string type = (string?)element.Attribute("t") ?? "";
        if (type.Length == 0)
            Fault(file, LineOf(element), "\"comp\" needs a type t");
        return new(file, LineOf(element), type, [.. element.Attributes().Where(a => a.Name != "t").Select(a => (a.Name.LocalName, InsertValues(a.Value, values, file, LineOf(element)).Text))]);
    }

    XElement? Parse(string file, string xml)
    {
        try
        {
            // Without SetLineInfo, LineOf would return 0 for each element.
            return XDocument.Parse(xml, LoadOptions.SetLineInfo).Root;
        }
        catch (XmlException fault)
        {
            Fault(file, fault.LineNumber, fault.Message);
            return null;
        }
    }

    /// <summary>Replaces "{x}" and "{x=default}" in a text by values. If a template was given one of them, the result has its place, because a fault is mostly there.</summary>
    static Given InsertValues(string text, Dictionary<string, Given> values, string file, int line)
    {
        if (text.Contains('{'))
            text = Value().Replace(text, match =>
            {
                // A name without a value gives its default, or nothing if it has none. With only y
                // given as 8, "{x=4} {y} 20" becomes "4 8 20".
                if (!values.TryGetValue(match.Groups[1].Value, out var given))
                    return match.Groups[2].Value;
                if (given.Line > 0)
                    (file, line) = (given.File, given.Line);
                return given.Text;
            });
        return new(text, file, line);
    }

    /// <summary>
    /// T comes from what the lambda makes, so the type that attributes are checked against always
    /// fits the widget that is built.
    /// </summary>
    static (Type, Func<string, Node, Widget>) Tag<T>(Func<string, Node, T> make) where T : Widget => (typeof(T), make);

    static int LineOf(XElement element) => ((IXmlLineInfo)element).LineNumber;

    /// <summary>A value, and where a layout gives it; line 0 if "rep" or the code does.</summary>
    readonly record struct Given(string Text, string File = "", int Line = 0);

    /// <summary>
    /// The first group is the name, which begins with a letter; the second is the default, up to
    /// the next "}". Other braces, such as "{0}", stay in the text.
    /// </summary>
    [GeneratedRegex(@"\{([a-zA-Z]\w*)(?:=([^}]*))?\}")]
    private static partial Regex Value();
}
