namespace Gloamhold;

/// <summary>Plays a sound when the hero gets or pays money: at most once per frame, and only if the interface plays no other sound in that frame.</summary>
public sealed class MoneySound
{
    readonly SoundPlayer _player;
    string? _waits;
    bool _covered;

    public MoneySound(SoundPlayer player)
    {
        _player = player;
        player.Played += (layer, sound) => _covered |= layer == player.Interface && sound is not ("uiclick" or "uiTab");
    }

    public void Tell(uint money) => _waits = money switch
    {
        Resource.Gold => _waits ?? "getcoin",
        Resource.Gems or Resource.Obsidian => "gem",
        _ => _waits,
    };

    /// <summary>Mutes the money in this frame. For actions whose own sound comes a moment later.</summary>
    public void Cover() => _covered = true;

    /// <summary>Called at the end of each frame.</summary>
    public void Step()
    {
        if (_waits is { } sound && !_covered)
            _player.Interface.Play(sound);
        (_waits, _covered) = (null, false);
    }
}
