namespace Gloamhold;

/// <summary>
/// Brings what comes by itself, one thing at a time, and only to a hero who has time: in the town, and never into a fight, a story, a lesson or a question.
/// Each time he comes home he sees all who have come to him for good, or else at most one other thing.
/// </summary>
public sealed class Herald : Component
{
    const float Glance = .25f, Quiet = 2.5f; // seconds; so long he looks round first

    float _glance, _quiet;

    static GameApplication Game => GameApplication.Instance;

    protected override void OnFrame()
    {
        if ((_glance -= Scene.Clock.RealDelta) > 0)
            return;
        _glance = Glance;
        if (Game.Run is not null)
            Game.GetPlayer()!.IsCalled = false; // there he needs his taps himself
        if (Game.GetPlayer() is not { HasName: true } hero || !HasTime(hero))
        {
            _quiet = 0;
            return;
        }
        bool reads = Game.Windows.HasDialog();
        _quiet = reads ? 0 : _quiet + Glance;
        if (!reads && _quiet < Quiet)
            return;
        if (hero.Newcomers.TryDequeue(out var who))
        {
            hero.IsCalled = true; // nobody sells him anything beside that
            Game.Windows.Of<uiOffsale>().Welcome(who.Kind, who.Id);
        }
        else if (!reads && !hero.IsCalled)
        {
            hero.IsCalled = true;
            Call(hero);
        }
    }

    /// <summary>He may be reading, but nobody waits for his answer.</summary>
    static bool HasTime(Player hero) => !Game.IsAtTitle && Game is { Run: null, Fight: null, Mode: FightMode.None } && hero.GetHp() > 0 && !Game.Windows.Of<uiHelp>().IsTrigger()
        && !Game.Windows.Open.Any(static window => window is { IsDialog: true, Floor: > 0 });

    /// <summary>How to play smoothly; what he has come upon below, then a present, then an offer, and last whom else he could have.</summary>
    static void Call(Player hero)
    {
        if (Game.FrameRate.IsLow && Game.Settings.Quality.Name != Quality.Fastest.Name)
        {
            Game.FrameRate.Told = true;
            Game.Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsChangeLowGraphic, static () => Game.Settings.Quality = Quality.Fastest);
        }
        else if (hero.Found is { } found && HasRoom(hero, found))
        {
            hero.Found = null;
            Game.Windows.Of<uiOffsale>().ShowGiftBox(found._id);
            Game.Sound.Interface.Play("getcoin");
        }
        else if (hero is { IsPromised: false, PetReward: not null, PetRewardWait: 0 })
        {
            hero.IsPromised = true; // from now on it waits in the town
            Game.Windows.Of<uiOffsale>().ShowPetReward();
        }
        else if (hero.GetLevelLimitBox() is { } box && HasRoom(hero, box))
            Game.Windows.Of<uiOffsale>().ShowGiftBox(box._id);
        else if (hero.NextShowcase is { } next)
            Game.Windows.Of<uiNewActor>().SetActor(next);
    }

    /// <summary>What he couldn't take he isn't shown: it waits until he has room.</summary>
    static bool HasRoom(Player hero, GiftBoxData box) => hero.Fits(hero.GetGifts(box));
}
