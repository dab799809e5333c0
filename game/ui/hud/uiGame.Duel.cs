using Gloamhold.Engine;

namespace Gloamhold;

// What is different in a fight outside the dungeon: it is counted in, and it has a clock.
public sealed partial class uiGame
{
    const float Hurry = 10; // the last seconds can be felt

    readonly Widget _clock = null!, _clockTime = null!, _call = null!;

    int _count, _time = -1;

    /// <summary>Whom he looks at: in a duel he knows that before the first blow.</summary>
    static IRole? Faced() => Game.Fight is Duel duel ? duel.Foe : Hero.GetAttackTarget();

    void ShowClock()
    {
        var duel = Game.Fight as Duel;
        _clock.Active = duel is not null;
        if (duel is null)
            return;
        bool limited = duel.Left > 0;
        int count = (int)MathF.Ceiling(duel.Wait), time = limited ? (int)MathF.Ceiling(duel.Left) : (int)duel.Passed;
        if (count != _count)
            Count(count);
        if (time == _time)
            return;
        _time = time;
        _clockTime.Text = $"{time / 60}:{time % 60:00}";
        _clockTime.TextColour = limited && time <= Hurry ? Colour.Of(0xFF6A50) : null;
    }

    /// <summary>Three, two, one, fight. Before a monster there is only time for the last word.</summary>
    void Count(int left)
    {
        bool wasLast = _count == 1;
        _count = left;
        if (left > 0 && Game.Fight is Duel { Foe: Monster } || left == 0 && !wasLast)
            return;
        _call.Announce(left > 0 ? left.ToString() : Game.Texts["@duelGo"]);
        Game.Sound.Interface.Play(left > 0 ? "racecount" : "racego");
    }
}
