using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>All effects of the assets, by name.</summary>
public sealed class EffectLibrary
{
    static readonly EffectKind _unknown = EffectKind.Read("effect unknown\n  star life .5 size 1 colour FF40FF").First();

    readonly Dictionary<string, EffectKind> _kinds = [];

    public EffectLibrary(Assets assets)
    {
        foreach (string name in assets.Names.Where(static name => name.StartsWith("effects/") && name.EndsWith(".txt")))
            foreach (var kind in EffectKind.Read(assets.Text(name)!))
                _kinds[kind.Name] = kind;
    }

    public IEnumerable<string> Names => _kinds.Keys;

    public bool StartsOnGround(string name) => _kinds.TryGetValue(name, out var kind) && kind.StartsOnGround;

    /// <summary>Starts an effect on a new child of a node, with which it moves. A missing effect is logged once and shows a pink star.</summary>
    /// <param name="at">The position relative to the node.</param>
    /// <param name="size">The factor for the size of the pictures and for their movements.</param>
    public Effect Play(string name, Node on, Vector3 at = default, float size = 1)
    {
        if (!_kinds.TryGetValue(name, out var kind))
        {
            Log.Warn($"There is no effect {name}.");
            _kinds[name] = kind = _unknown;
        }
        return new Node(name, on) { Position = at, Scale = new(size) }.Add(new Effect(kind));
    }
}
