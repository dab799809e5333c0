namespace Gloamhold;

// Whom the world has shown him.
public sealed partial class Player
{
    /// <summary>How often he has seen each showcase.</summary>
    [Saved("showcases")] readonly Dictionary<uint, uint> _showcases = [];

    /// <summary>Those that he has seen since the game started: once is enough for a day.</summary>
    readonly HashSet<uint> _arrShowed = [];

    /// <summary>The showcase for him now, the one that he has seen least; null if there is none.</summary>
    public Showcase? NextShowcase => DataManager.Instance()._showcases
        .Where(show => show.Layer <= GetMaxMapLev() && _showcases.GetValueOrDefault(show.Id) < show.Times && !_arrShowed.Contains(show.Id) && !show.IsOwnedBy(this))
        .MinBy(show => _showcases.GetValueOrDefault(show.Id));

    public void DidSee(Showcase show)
    {
        _arrShowed.Add(show.Id);
        _showcases[show.Id] = _showcases.GetValueOrDefault(show.Id) + 1;
        DataManager.Instance().SaveUserData();
    }

    /// <summary>The last one that the world needn't tell him again.</summary>
    public uint LastShowcase => _showcases.Keys.DefaultIfEmpty().Max();
}
