/*
 * Compares the hero's money, gems, energy, pet food and dropped items with those of the last
 * frame, and sends icons for what was gained. OnFrame finds the gains, Send and Pack start flights
 * from a pool, and Step moves the ones under way. The first frame with a hero only records what he
 * has, so that nothing he already owned flies.
 */
using System.Numerics;

namespace Gloamhold;

/// <summary>Lets the icons of what the hero gets on a layer fly from the place where he found it to the number that counts it.</summary>
public sealed class Spoils(Widget gold, Widget gems, Widget energy, Widget bag) : Component
{
    const int Most = 24, Coins = 6;
    const float Seconds = .7f, Apart = .06f, Size = 40, Leap = 1.16f, LeapSeconds = .18f, Chest = 1;

    readonly List<Flight> _flights = [];
    (long Gold, long Gems, int Energy, long Food) _had;
    /// <summary>
    /// The last item that Pack has dealt with; the next search starts behind it.
    /// </summary>
    Item? _found;
    Player? _hero;

    protected override void OnFrame()
    {
        if (GameApplication.Instance.GetPlayer() is not { } hero)
            return;
        long mined = hero._dug.GetValueOrDefault(Resource.Gold); // gold from a mine is shown in the town
        // While the bag is hidden the old food count is kept, so the gain stays open: with 10
        // before a fight and 15 after it, the icons fly once the bag is back.
        var has = (hero.GetMoney() - mined, hero.GetGem(), (int)hero.GetEnergy(), bag.Shown || hero != _hero ? hero.GetPetFood() : _had.Food);
        if (hero == _hero)
        {
            if (has.Item1 > _had.Gold)
                Send("coin", gold, Coins);
            if (has.Item2 > _had.Gems)
                Send("gem", gems, 3);
            if (has.Item3 > _had.Energy)
                Send("energy", energy, 1);
            if (has.Item4 > _had.Food)
                Send("petfood", bag, 3);
            if (bag.Shown) // hidden in a fight: what a foe leaves is shown after that
                Pack(hero._dropItems);
        }
        else
            _found = hero._dropItems.LastOrDefault();
        (_hero, _had, hero.FoundAt) = (hero, has, null);
        foreach (var flight in _flights)
            if (flight.Goal is not null)
                Step(flight);
    }

    protected override void OnHidden()
    {
        _hero = null; // what the hero gets elsewhere isn't shown here later
        foreach (var flight in _flights)
            (flight.Goal, flight.Thing.Active) = (null, false);
    }

    void Pack(List<Item> things)
    {
        // If the list no longer holds the last item, IndexOf gives -1 and the search starts at 0.
        for (int i = _found is null ? 0 : things.IndexOf(_found) + 1; i < things.Count; i++)
        {
            _found = things[i];
            if (_found is { _idData: > CommonDefine._CalcuteMaxItemID, _itemData: { } thing })
                Send(thing._icon, bag, 1);
        }
    }

    void Send(string icon, Widget goal, int count)
    {
        // FoundAt must be read here, before OnFrame clears it at the end of the frame. Without it
        // the icons start at the hero's body, and without a body or a camera at the centre of the
        // canvas.
        var from = HeadBars.EyeOf(Scene) is { } eye && _hero!.GetTransform() is { Gone: false } body ? eye.ToScreen((_hero.FoundAt ?? body.WorldPosition) + new Vector3(0, Chest, 0)) : new(Canvas.Whole.Centre, 0);
        for (int i = 0; i < count && Idle() is { } flight; i++)
        {
            // Ages below zero delay the start: the sixth coin begins at -0.3 and waits 0.3
            // seconds.
            flight.Thing.Icon = icon;
            (flight.Goal, flight.Age) = (goal, -i * Apart);
            (flight.From, flight.Aside) = (new(from.X, from.Y), new(Scene.Dice.Between(-130, 130), Scene.Dice.Between(20, 150)));
        }
    }

    void Step(Flight flight)
    {
        flight.Age += Scene.Clock.RealDelta;
        float part = flight.Age / Seconds;
        flight.Thing.Active = part is >= 0 and < 1;
        if (part < 0)
            return;
        // If the goal is hidden, the icon returns to its start.
        var goal = flight.Goal!.Shown ? flight.Goal.Box.Centre : flight.From;
        if (part >= 1)
        {
            flight.Goal.Scale = new(Leap);
            flight.Goal.ScaleTo(1, LeapSeconds);
            flight.Goal = null;
            return;
        }
        float on = part * part; // the icon stays near the hero first
        // The icon drifts aside until half time, while the pull to the goal grows with the square:
        // at half time it has covered a quarter of the way from there.
        flight.Thing.WorldPosition = new(Vector2.Lerp(Vector2.Lerp(flight.From, flight.From + flight.Aside, MathF.Min(1, part * 2)), goal, on), 0);
        flight.Thing.Scale = new(1.2f - .4f * on);
    }

    Flight? Idle()
    {
        // A flight without a goal is free. With 24 under way, Send drops the remaining icons.
        foreach (var flight in _flights)
            if (flight.Goal is null)
                return flight;
        if (_flights.Count == Most)
            return null;
        var made = new Flight(new("thing", Node) { Size = new(Size, Size), Active = false });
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
