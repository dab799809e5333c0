using System.Numerics;

namespace Gloamhold;

/// <summary>Shows what opens at a new depth: an icon trembles, lights up and flies to the button behind which the hero finds it. <see cref="uiDoorman"/> tells what opens in the town.</summary>
/// <param name="plate">The widget that contains the named parts.</param>
/// <param name="town">The button that leads home, where the first pet waits.</param>
/// <param name="cards">The button that leads to the monster cards.</param>
public sealed class UnlockReveal(Widget plate, Widget town, Widget cards) : Component
{
    public const uint FirstPetLayer = 10;

    const float ArrivalDelay = 5; // seconds after the arrival on a layer: first the player reads its name, and that the bag has grown
    const float TrembleSeconds = .9f, ShownSeconds = 1.9f, FlightSeconds = .45f, ArrivalScale = 1.25f;

    static readonly Vector3 _tremble = new(9, 3, 0);

    static readonly (Type Room, string Icon, string Name, string About)[] _unlocks =
    [
        (typeof(uiPet), "pets", "@firstPet", "@petWaits"), (typeof(uiMonsterCard), "cards", "@cards", "@cardsOpen"),
    ];

    readonly Queue<(Type Room, string Icon, string Name, string About)> _waiting = [];
    float _wait;

    /// <summary>Queues what opens between the deepest layer so far and the new one.</summary>
    public void QueueUnlocks(uint from, uint to)
    {
        foreach (var room in _unlocks)
            if (LayerOf(room.Room) is var layer && layer > from && layer <= to && (room.Room != typeof(uiPet) || GameApplication.Instance.GetPlayer()!._listPet.Count == 0))
                _waiting.Enqueue(room);
        _wait = ArrivalDelay;
    }

    protected override void OnFrame()
    {
        var game = GameApplication.Instance;
        if (game.Fight is not null)
            (plate.Active, _wait) = (false, float.PositiveInfinity); // waits for the next layer: after a fight, the hero might go home at once and leave things behind
        else if (!plate.Active && _waiting.Count > 0 && !game.Windows.HasDialog() && (_wait -= Scene.Clock.RealDelta) <= 0)
        {
            plate.Active = true;
            plate.Run(Unveil(_waiting.Peek()));
            if (game.Run is { IsWalking: true } run)
                run.TurnBack(); // the hero stops, so that the player can look
        }
    }

    protected override void OnHidden()
    {
        _waiting.Clear(); // the hero is in the town, where the player sees it anyway
        plate.Active = false;
    }

    static uint LayerOf(Type room) => room == typeof(uiPet) ? FirstPetLayer : Door.LayerOf(room);

    IEnumerator<Wait> Unveil((Type Room, string Icon, string Name, string About) found)
    {
        var (thing, light, name, about) = (plate["icon"], plate["rays"], plate["txt"], plate["about"]);
        var sound = GameApplication.Instance.Sound.Interface;
        thing.StopTweens(); // the last flight may not have ended
        light.StopTweens();
        (thing.Icon, thing.Tint, thing.Position, thing.Scale) = (found.Icon, Colour.Of(0x283060), new(0, 36, 0), Vector3.One);
        light.Active = name.Active = about.Active = false;
        thing.Shake(_tremble, TrembleSeconds).Real();
        sound.Play("count");
        yield return Wait.RealSeconds(TrembleSeconds);

        sound.Play("foundhiddenarea");
        light.Active = name.Active = about.Active = true;
        name.Say(found.Name);
        about.Say(found.About);
        (thing.Tint, thing.Scale, light.Scale) = (Colour.White, new(1.6f), new(.3f));
        thing.ScaleTo(1, FlightSeconds).Ease(Ease.OutBack).Real();
        light.ScaleTo(1, FlightSeconds).Ease(Ease.OutBack).Real();
        light.TurnBy(new(0, 0, 60), ShownSeconds).Real();
        yield return Wait.RealSeconds(ShownSeconds);

        _waiting.Dequeue(); // only now: what a fight interrupts is shown again on the next layer
        var goal = found.Room == typeof(uiMonsterCard) ? cards : town;
        light.Active = name.Active = about.Active = false;
        thing.MoveToWorld(new(goal.Box.Centre, 0), FlightSeconds).Ease(Ease.InQuad).Real();
        thing.ScaleTo(.3f, FlightSeconds).Real();
        yield return Wait.RealSeconds(FlightSeconds);

        goal.Scale = new(ArrivalScale);
        goal.ScaleTo(1, FlightSeconds).Ease(Ease.OutBack).Real();
        plate.Active = false;
    }
}
