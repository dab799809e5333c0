namespace Gloamhold;

// The showcases that the hero has seen.
public sealed partial class Player
{
    /// <summary>How often the hero has seen each showcase, by id.</summary>
    [Saved("showcases")] readonly Dictionary<uint, uint> _showcases = [];

    /// <summary>The ids of the showcases that were shown since the game started. They aren't shown again before the next start.</summary>
    readonly HashSet<uint> _arrShowed = [];

    /// <summary>The next showcase for the hero, the one that he has seen least often; null if there is none.</summary>
    public Showcase? NextShowcase => DataManager.Instance()._showcases
        .Where(show => show.Layer <= GetMaxMapLev() && _showcases.GetValueOrDefault(show.Id) < show.Times && !_arrShowed.Contains(show.Id) && !show.IsOwnedBy(this))
        .MinBy(show => _showcases.GetValueOrDefault(show.Id));

    public void DidSee(Showcase show)
    {
        _arrShowed.Add(show.Id);
        _showcases[show.Id] = _showcases.GetValueOrDefault(show.Id) + 1;
        DataManager.Instance().SaveUserData();
    }

    /// <summary>The highest id of a showcase that the hero has seen, for the server; 0 for none.</summary>
    public uint LastSeenShowcase => _showcases.Keys.DefaultIfEmpty().Max();
}
