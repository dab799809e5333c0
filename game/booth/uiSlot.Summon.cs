/*
 * Plays the summon and keeps its page up to date. A click gets the items from the hero first, then
 * Call registers with Play what happens at the end, lights the runes and schedules Finish for when
 * the gate is open; with the skip box ticked it finishes at once. ShowSummons redraws prices,
 * progress and boxes, and OnFrame lets single runes glimmer while _finish is null, that is, while
 * no animation runs.
 */
using Gloamhold.Engine;

namespace Gloamhold;

// The summon: runes round a gate light up one after the other, faster and faster, until it opens.
public sealed partial class uiSlot
{
    const float RuneRadius = 228, Glow = .3f, FirstStep = .16f, Faster = .9f, Opens = .35f;
    const int Laps = 2;
    const float Glimmer = .5f; // seconds from one rune to the next while nobody calls

    static readonly int[] _callCounts = [1, 10];

    readonly Widget _beads = null!, _soulGems = null!, _gate = null!, _gateLight = null!, _flash = null!;
    readonly ProgressBar _summoned = null!, _wayToGem = null!;
    readonly Button[] _boxes = null!, _calls = null!;
    readonly Widget[] _runes = null!;

    float _idle;

    void LayCircle()
    {
        foreach (var (i, rune) in _runes.Index())
            rune.Position = Around(i, MathF.Tau / _runes.Length, RuneRadius);
        _gateLight.TurnBy(new(0, 0, 360), AuraTurns).Times(0).Real();
        foreach (var (i, button) in _calls.Index())
            button.Clicked = () => OnClickCall(_callCounts[i]);
        foreach (var (i, box) in _boxes.Index())
            box.Clicked = () => OnClickCallBox(i);
    }

    void ShowSummons()
    {
        _beads.Text = GameApplication.GetKMBTxt(Hero.GetSoulBead());
        _soulGems.Text = GameApplication.GetKMBTxt(Hero.GetSoulGem());
        ShowWay(_wayToGem, "80195", Hero.SummonsToSoulGem, GameSwitch._nCallSlotMustGet);
        foreach (var (i, button) in _calls.Index())
            if (i == 0 && Hero.VideosForSummons > 0)
                ShowFilm(button, Hero.VideosForSummons, GameSwitch._nCallSlotVideoTime);
            else
                ShowPrice(button, Resource.SoulBeads, Player.GetSummonPrice(_callCounts[i]), share: ShareNow(eEventType.eEventCallSlot));
        // The last box's id is the full mark: if it is 100, a value of 43 fills .43. Without box
        // data the divisor is 1, so nothing divides by zero.
        _summoned.Fill = Hero._callTimesLeft.data / (float)Math.Max(1, Data._arrCallBoxData.LastOrDefault()?.id ?? 1);
        _summoned.Text = Game.Texts.Format("90013", Hero._callTimesLeft.data);
        foreach (var (i, view) in _boxes.Index())
        {
            // Boxes below NextCallBox count as done and have their icon faded.
            bool ready = Hero.CanOpenCallBox(i), open = i < Hero.NextCallBox;
            view.Active = Data.GetCallBoxData(i) is not null;
            view["txt"].Text = Game.Texts.Format("90017", Data.GetCallBoxData(i)?.id ?? 0);
            (view["glow"].Active, view["new"].Active, view["done"].Active, view["icon"].Alpha) = (ready, ready, open, open ? .4f : 1);
        }
    }

    protected override void OnFrame()
    {
        // The order matters: _idle grows only if the first two tests let it, so time during an
        // animation or with the gate hidden isn't counted.
        if (_finish is not null || !_gate.Shown || (_idle += Scene.Clock.RealDelta) < Glimmer)
            return;
        _idle = 0;
        _runes[Scene.Dice.Whole(0, _runes.Length)]["light"].FadeTo(.6f, Glow).PingPong(2).Real().JumpIfHidden();
    }

    void OnClickCall(int times)
    {
        if (times == 1 && Hero.VideosForSummons > 0)
            BeginForFilm(Hero.WhyNotCall(1), () => Call(Hero.SummonForVideo()));
        else
            Begin(nameof(OnClickCall), () => Can(Hero.WhyNotSummon(times)), () => Call(Can(Hero.WhyNotSummon(times)) ? Hero.Summon(times) : null));
    }

    void Call(List<Item>? came)
    {
        if (came is null)
            return;
        // Registered before anything else, as both the skip and the timer end through it.
        // Cancelling "opens" keeps the timer from calling Finish again after an early end.
        Play(() =>
        {
            Cancel("opens");
            foreach (var rune in _runes)
                rune["light"].Flash(.5f);
            _flash.Flash(.6f);
            Windows.Of<uiGetTips>().ShowItems(came);
        });
        if (_skip.On)
        {
            Finish();
            return;
        }
        Game.Sound.Interface.Play("callsolt");
        float at = 0, step = FirstStep;
        // Each step is a tenth shorter than the last: the flashes start at 0, .16, .304 and .434
        // seconds. The steps add up to less than 1.6 seconds, however many runes there are.
        for (int flash = 0; flash < Laps * _runes.Length; flash++, at += step, step *= Faster)
            _runes[flash % _runes.Length]["light"].FadeTo(1, Glow).Delay(at).Ease(Ease.OutCubic).PingPong(2).Real().JumpIfHidden();
        _gate.ScaleTo(1.25f, at + Opens).Ease(Ease.InCubic).Real().JumpIfHidden().Then(() => _gate.ScaleTo(1, Opens).Ease(Ease.OutBack).Real().JumpIfHidden());
        // By now at is one step past the last flash; Finish comes just as the gate reaches its
        // full size.
        Later("opens", at + Opens, Finish, real: true);
    }

    /// <summary>
    /// A click during an animation only ends it. Otherwise the hero tries to open the box; if it
    /// isn't ready, its contents are listed instead, without the entries whose item id is 0.
    /// </summary>
    void OnClickCallBox(int box)
    {
        if (_finish is not null)
            Finish();
        else if (Hero.OpenCallBox(box) is { } gifts)
            Windows.Of<uiGetTips>().ShowRewards(gifts);
        else if (!Hero.CanOpenCallBox(box) && Data.GetCallBoxData(box) is { } data)
            Windows.Of<uiTip>().Ask(new("@boxHolds", "@boxHoldsThis"), words: [data.id, string.Join("  ", data._items.Where(static gift => gift._uItemID != 0).Select(static gift => $"<icon={Data.GetItemData(gift._uItemID)?._icon}> ×{gift._nItemNum}"))]);
    }

    void OnClickCallShop()
    {
        Finish();
        Windows.Show<uiSoulShop>();
    }
}
