/*
 * Compares the hero's amounts and found items with those of the frame before, and sends icons to a
 * counter for whatever has grown. OnFrame does the comparing, Send starts the flights, and Step
 * moves each one by real time until it reaches its goal. The first frame with a hero only records
 * what he has, so nothing flies for what he already owned. Flights are reused: a null Goal marks
 * one as idle.
 */
using System.Numerics;

namespace Gloamhold;

/// <summary>Lets the icons of what the hero gets on a layer fly from the place where he found it to the number that counts it.</summary>
public sealed class FlyingLoot(Widget gold, Widget gems, Widget energy, Widget bag) : Component
{
    const int MaxIcons = 24, CoinIcons = 6;
    const float FlightSeconds = .7f, IconDelay = .06f, IconSize = 40, ArrivalScale = 1.16f, ArrivalSeconds = .18f, ChestHeight = 1;

    readonly List<Flight> _flights = [];
    (long Gold, long Gems, int Energy, long Food) _lastAmounts;
    /// <summary>
    /// The newest item already dealt with; null makes SendItems begin at the start of the list.
    /// </summary>
    Item? _lastShown;
    Player? _hero;

    protected override void OnFrame()
    {
        if (GameApplication.Instance.GetPlayer() is not { } hero)
            return;
        long mined = hero._untoldYields.GetValueOrDefault(Resource.Gold); // gold from a mine is shown in the town
        // While the bag is hidden the old food count is kept, so the growth is still noticed once
        // the bag is shown again.
        var has = (hero.GetMoney() - mined, hero.GetGem(), (int)hero.GetEnergy(), bag.Shown || hero != _hero ? hero.GetPetFood() : _lastAmounts.Food);
        if (hero == _hero)
        {
            if (has.Item1 > _lastAmounts.Gold)
                Send("coin", gold, CoinIcons);
            if (has.Item2 > _lastAmounts.Gems)
                Send("gem", gems, 3);
            if (has.Item3 > _lastAmounts.Energy)
                Send("energy", energy, 1);
            if (has.Item4 > _lastAmounts.Food)
                Send("petfood", bag, 3);
            if (bag.Shown) // hidden in a fight: what a foe leaves is shown after that
                SendItems(hero._dropItems);
        }
        else
            _lastShown = hero._dropItems.LastOrDefault();
        (_hero, _lastAmounts, hero.FoundAt) = (hero, has, null);
        foreach (var flight in _flights)
            if (flight.Goal is not null)
                Step(flight);
    }

    protected override void OnHidden()
    {
        // Without a known hero, the next OnFrame takes new starting amounts instead of comparing.
        _hero = null; // what the hero gets elsewhere isn't shown here later
        foreach (var flight in _flights)
            (flight.Goal, flight.Thing.Active) = (null, false);
    }

    void SendItems(List<Item> things)
    {
        // If the last item is no longer in the list, IndexOf gives -1 and the loop starts at 0.
        for (int i = _lastShown is null ? 0 : things.IndexOf(_lastShown) + 1; i < things.Count; i++)
        {
            _lastShown = things[i];
            if (_lastShown is { _idData: > CommonDefine._CalcuteMaxItemID, _itemData: { } thing }) // lower ids are currencies, which fly when their amount has grown
                Send(thing._icon, bag, 1);
        }
    }

    void Send(string icon, Widget goal, int count)
    {
        var from = HeadBars.WorldCameraOf(Scene) is { } eye && _hero!.GetTransform() is { Gone: false } body ? eye.ToScreen((_hero.FoundAt ?? body.WorldPosition) + new Vector3(0, ChestHeight, 0)) : new(Canvas.Bounds.Centre, 0);
        // When all 24 icons are flying, the rest are dropped, not queued.
        for (int i = 0; i < count && GetIdleFlight() is { } flight; i++)
        {
            flight.Thing.Icon = icon;
            (flight.Goal, flight.Age) = (goal, -i * IconDelay);
            (flight.From, flight.Aside) = (new(from.X, from.Y), new(Scene.Dice.Between(-130, 130), Scene.Dice.Between(20, 150)));
        }
    }

    void Step(Flight flight)
    {
        flight.Age += Scene.Clock.RealDelta;
        float progress = flight.Age / FlightSeconds;
        flight.Thing.Active = progress is >= 0 and < 1;
        if (progress < 0)
            return;
        // If the counter is hidden, the icon curves back to where it started.
        var goal = flight.Goal!.Shown ? flight.Goal.Box.Centre : flight.From;
        if (progress >= 1)
        {
            flight.Goal.Scale = new(ArrivalScale);
            flight.Goal.ScaleTo(1, ArrivalSeconds);
            flight.Goal = null;
            return;
        }
        float towardsGoal = progress * progress; // the icon stays near the hero first
        // The inner Lerp reaches the sideways point at half time, while the outer one pulls
        // towards the goal by the square of progress. At progress .5 the icon is a quarter of the
        // way from that point to the goal, at scale 1.1.
        flight.Thing.WorldPosition = new(Vector2.Lerp(Vector2.Lerp(flight.From, flight.From + flight.Aside, MathF.Min(1, progress * 2)), goal, towardsGoal), 0);
        flight.Thing.Scale = new(1.2f - .4f * towardsGoal);
    }

    Flight? GetIdleFlight()
    {
        foreach (var flight in _flights)
            if (flight.Goal is null)
                return flight;
        if (_flights.Count == MaxIcons)
            return null;
        var made = new Flight(new("thing", Node) { Size = new(IconSize, IconSize), Active = false });
        _flights.Add(made);
        return made;
    }

    sealed class Flight(Widget thing)
    {
        public readonly Widget Thing = thing;
        public Widget? Goal;
        public Vector2 From, Aside;
        public float Age;
    }
}
