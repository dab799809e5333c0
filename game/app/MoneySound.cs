namespace Gloamhold;

/// <summary>Money can be heard when it comes and when it goes: once for all that a deed moves, and not where the deed has a sound of its own.</summary>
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

    /// <summary>What he does now will be heard in a moment.</summary>
    public void Cover() => _covered = true;

    /// <summary>Call it when all of a frame is done.</summary>
    public void Step()
    {
        if (_waits is { } sound && !_covered)
            _player.Interface.Play(sound);
        (_waits, _covered) = (null, false);
    }
}
