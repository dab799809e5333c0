namespace Gloamhold;

// The clock in a fight: the countdown and the time of a duel, or the time until a gatekeeper loses patience.
public sealed partial class uiGame
{
    const float RedClockSeconds = 10;

    readonly Widget _clock = null!, _clockIcon = null!, _clockTime = null!, _call = null!;

    int _shownCountdown, _shownTime = -1;

    /// <summary>Returns the foe whom the hero faces, in a duel even before the first blow.</summary>
    static IRole? CurrentFoe() => Game.Fight is Duel duel ? duel.Foe : Hero.GetAttackTarget();

    void ShowClock()
    {
        var duel = Game.Fight as Duel;
        float patience = duel is null && IsFighting && CurrentFoe() is Monster foe ? foe.SecondsUntilCrazy : 0, left = duel?.SecondsLeft ?? patience;
        _clock.Active = duel is not null || patience > 0 || IsFighting && CurrentFoe() is Monster { Tricks: [] }; // the player should watch a foe with tricks, not the clock
        if (!_clock.Active)
            return;
        bool limited = left > 0 || duel is { IsTimeUp: true };
        int countdown = (int)MathF.Ceiling(duel?.StartDelay ?? 0), time = limited ? (int)MathF.Ceiling(left) : (int)(duel?.SecondsPassed ?? Hero.FightSeconds);
        if (countdown != _shownCountdown)
            AnnounceCountdown(countdown);
        if (time == _shownTime)
            return;
        _shownTime = time;
        _clockIcon.Icon = patience > 0 ? "b-rage" : "clock";
        _clockTime.Text = $"{time / 60}:{time % 60:00}";
        _clockTime.TextColour = limited && time <= RedClockSeconds ? Colour.Of(0xFF6A50) : null;
    }

    /// <summary>Announces the countdown: 3, 2, 1, fight. Against a monster there is only the last word.</summary>
    void AnnounceCountdown(int left)
    {
        bool wasLast = _shownCountdown == 1;
        _shownCountdown = left;
        if (left > 0 && Game.Fight is Duel { Foe: Monster } || left == 0 && !wasLast)
            return;
        _call.Announce(left > 0 ? left.ToString() : Game.Texts["@duelGo"]);
        Game.Sound.Interface.Play(left > 0 ? "racecount" : "racego");
    }
}
