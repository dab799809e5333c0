namespace Gloamhold;

/// <summary>The hand on the wheel. It draws back, turns fast, and slows down towards its place.</summary>
public sealed class WheelHand(Action<int> passed, Action landed) : Component
{
    const float TurnSeconds = 3, DrawBackSeconds = .3f, FullTurns = 5, FullAngle = 360, PlaceAngle = FullAngle / SlotRewardData.SLOTITEM_MAX;
    const float DrawBackAngle = 14, MaxStopOffset = 12; // degrees; the hand stops slightly beside the middle of a place

    float _startAngle, _angleToTurn, _time = TurnSeconds;
    float _angle; // degrees clockwise from the top

    public bool IsTurning => _time < TurnSeconds;

    /// <summary>The index of the place that the hand points at.</summary>
    public int Place => (int)MathF.Round(_angle / PlaceAngle) % SlotRewardData.SLOTITEM_MAX;

    public void TurnTo(int place)
    {
        float target = place * PlaceAngle + Scene.Dice.Between(-MaxStopOffset, MaxStopOffset);
        (_startAngle, _time) = (_angle, 0);
        _angleToTurn = FullTurns * FullAngle + (target - _angle + 2 * FullAngle) % FullAngle;
    }

    public void Finish()
    {
        if (IsTurning)
            SetTime(TurnSeconds);
    }

    protected override void OnFrame()
    {
        if (IsTurning)
            SetTime(_time + Scene.Clock.RealDelta);
    }

    void SetTime(float time)
    {
        int before = Place;
        _time = MathF.Min(time, TurnSeconds);
        float rest = 1 - (_time - DrawBackSeconds) / (TurnSeconds - DrawBackSeconds);
        float turned = rest > 1 ? -DrawBackAngle * MathF.Sin(_time / DrawBackSeconds * MathF.PI / 2) : float.Lerp(-DrawBackAngle, _angleToTurn, 1 - rest * rest * rest);
        _angle = (_startAngle + turned + FullAngle) % FullAngle;
        Node.Angles = new(0, 0, -_angle);
        if (Place != before)
            passed(Place);
        if (!IsTurning)
            landed();
    }
}
