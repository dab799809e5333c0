namespace Gloamhold;

/// <summary>The hand on the wheel. It draws back, turns fast, and slows down towards its place.</summary>
public sealed class WheelHand(Action<int> passed, Action landed) : Component
{
    const float Seconds = 3, DrawsBack = .3f, Rounds = 5, Whole = 360, Sector = Whole / SlotRewardData.SLOTITEM_MAX;
    const float Back = 14, Near = 12; // degrees; the hand stops slightly beside the middle of a place

    float _from, _way, _time = Seconds;
    float _turn; // degrees clockwise from the top

    public bool Turns => _time < Seconds;

    /// <summary>The index of the place that the hand points at.</summary>
    public int Place => (int)MathF.Round(_turn / Sector) % SlotRewardData.SLOTITEM_MAX;

    public void TurnTo(int place)
    {
        float target = place * Sector + Scene.Dice.Between(-Near, Near);
        (_from, _time) = (_turn, 0);
        _way = Rounds * Whole + (target - _turn + 2 * Whole) % Whole;
    }

    /// <summary>Ends the turn at once.</summary>
    public void Finish()
    {
        if (Turns)
            Move(Seconds);
    }

    protected override void OnFrame()
    {
        if (Turns)
            Move(_time + Scene.Clock.RealDelta);
    }

    void Move(float time)
    {
        int before = Place;
        _time = MathF.Min(time, Seconds);
        float rest = 1 - (_time - DrawsBack) / (Seconds - DrawsBack);
        float gone = rest > 1 ? -Back * MathF.Sin(_time / DrawsBack * MathF.PI / 2) : float.Lerp(-Back, _way, 1 - rest * rest * rest);
        _turn = (_from + gone + Whole) % Whole;
        Node.Angles = new(0, 0, -_turn);
        if (Place != before)
            passed(Place);
        if (!Turns)
            landed();
    }
}
