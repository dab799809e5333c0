namespace Gloamhold;

/// <summary>Plays a sound when the hero gets or pays money: at most once per frame, and only if the interface plays no other sound in that frame.</summary>
public sealed class MoneySound
{
    readonly SoundPlayer _player;
    string? _nextSound;
    bool _isMuted;

    public MoneySound(SoundPlayer player)
    {
        _player = player;
        player.Played += (layer, sound) => _isMuted |= layer == player.Interface && sound is not ("uiclick" or "uiTab");
    }

    public void OnMoneyMoved(uint money) => _nextSound = money switch
    {
        Resource.Gold => _nextSound ?? "getcoin",
        Resource.Gems or Resource.Obsidian => "gem",
        _ => _nextSound,
    };

    /// <summary>Mutes the money in this frame. For actions whose own sound comes a moment later.</summary>
    public void MuteThisFrame() => _isMuted = true;

    /// <summary>Called at the end of each frame.</summary>
    public void Step()
    {
        if (_nextSound is { } sound && !_isMuted)
            _player.Interface.Play(sound);
        (_nextSound, _isMuted) = (null, false);
    }
}
