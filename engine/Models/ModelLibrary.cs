using System.Collections.Concurrent;

namespace Gloamhold.Engine;

/// <summary>All models by name. Each is read and built when it is first needed, and then cached. Any thread may use it.</summary>
public sealed class ModelLibrary(Assets assets)
{
    const int MaxCachedLooks = 40;
    const string Placeholder = "model missing\ngem .5 1 .5 @0 .5 0 pink\n";

    static readonly ConcurrentDictionary<ModelFault, bool> _reportedFaults = new(); // reported faults: models that are based on a faulty one would report them again

    readonly ConcurrentDictionary<string, Lazy<ModelText?>> _texts = new();
    readonly ConcurrentDictionary<(string, string), Lazy<Model>> _models = new();
    readonly ConcurrentDictionary<(string, string, bool), Lazy<BakedModel>> _defaultLooks = new();
    readonly ConcurrentDictionary<(string, string, string, bool), Lazy<BakedModel>> _dressedLooks = new();
    readonly Lazy<Palette> _palette = new(() => Palette.Read("colours.palette", assets.Text("colours.palette") ?? "pink ff7fb4", Report));

    /// <summary>The model with this name, or a pink gem if there is none.</summary>
    public Model this[string name] => Get(name);

    /// <summary>Returns a model, with new colours if given: "moss 5f8a5a cape blue".</summary>
    Model Get(string name, string tint = "") => _models.GetOrAdd((name, tint), key => new(() => Read(key.Item1, key.Item2))).Value;

    /// <summary>Returns the meshes of a model with its default items.</summary>
    /// <param name="coarse">True for fewer vertices, for a model that is small on the screen.</param>
    public BakedModel Bake(string name, string tint = "", bool coarse = false) => GetLook(name, tint, coarse).Value;

    /// <summary>Returns the meshes of a model with its default items. They are built when the value is first read.</summary>
    public Lazy<BakedModel> GetLook(string name, string tint = "", bool coarse = false) =>
        _defaultLooks.GetOrAdd((name, tint, coarse), key => new(() => Baker.Bake(Dress(Get(key.Item1, key.Item2)), key.Item3)));

    /// <summary>Returns the meshes of a model with other items on some sockets; an empty name leaves a socket bare. They are built when the value is first read.</summary>
    public Lazy<BakedModel> GetLook(string name, IReadOnlyDictionary<string, string> worn, string tint = "", bool coarse = false)
    {
        if (worn.Count == 0)
            return GetLook(name, tint, coarse);
        if (_dressedLooks.Count > MaxCachedLooks) // figures keep the looks that they wear; others are built again if needed
            _dressedLooks.Clear();
        string look = string.Join(' ', worn.OrderBy(static own => own.Key, StringComparer.Ordinal).Select(static own => $"{own.Key} {own.Value}"));
        return _dressedLooks.GetOrAdd((name, look, tint, coarse), _ => new(() => Baker.Bake(Dress(Get(name, tint), worn), coarse)));
    }

    Model Dress(Model model, IReadOnlyDictionary<string, string>? worn = null)
    {
        var dresser = new Dresser(model);
        foreach (var (socket, item) in model.DefaultItems.Where(own => worn?.ContainsKey(own.Key) != true).Concat(worn ?? new Dictionary<string, string>()))
            if (item.Length == 0)
                continue;
            else if (model.Sockets.TryGetValue(socket, out var place))
                dresser.Wear(place, this[item]);
            else
                Log.Warn($"The model {model.Name} has no place {socket} for {item}.");
        return dresser.Model;
    }

    Model Read(string name, string tint)
    {
        var text = Find(name) ?? ModelText.Read(name, Placeholder, Report)[0];
        return new ModelReader(name, Find, _palette.Value, Report).Read(text, tint);
    }

    ModelText? Find(string name) => _texts.GetOrAdd(name, key => new(() =>
        assets.Text(key + ".model") is { } text ? ModelText.Read(key + ".model", text, Report).Find(model => model.Name == key) : null)).Value;

    static void Report(ModelFault fault)
    {
        if (_reportedFaults.TryAdd(fault, true))
            Log.Warn(fault.ToString());
    }
}
