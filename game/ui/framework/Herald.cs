namespace Gloamhold;

/// <summary>
/// Opens windows by itself, one at a time, and only while the hero is idle in the town: never in a fight, a story, a lesson or a question.
/// Each time he comes home he sees all his new pets, rides and skins, or else at most one other thing, such as an offer.
/// </summary>
public sealed class Herald : Component
{
    const float CheckInterval = .25f, RestSeconds = 2.5f; // seconds between two checks; seconds without a dialog before a window opens

    float _untilCheck, _restedSeconds;

    static GameApplication Game => GameApplication.Instance;

    protected override void OnFrame()
    {
        if ((_untilCheck -= Scene.Clock.RealDelta) > 0)
            return;
        _untilCheck = CheckInterval;
        if (Game.Run is not null)
            Game.GetPlayer()!.HasHeraldCalled = false; // the next return to the town may open something again
        if (Game.GetPlayer() is not { HasName: true } hero || !IsHeroIdle(hero))
        {
            _restedSeconds = 0;
            return;
        }
        bool hasDialog = Game.Windows.HasDialog();
        _restedSeconds = hasDialog ? 0 : _restedSeconds + CheckInterval;
        if (!hasDialog && _restedSeconds < RestSeconds)
            return;
        if (hero.Newcomers.TryDequeue(out var who))
        {
            hero.HasHeraldCalled = true; // no offer follows a new companion
            Game.Windows.Of<uiOffsale>().Welcome(who.Kind, who.Id);
        }
        else if (!hasDialog && Game.Windows.Existing<uiSealedLand>() is { HasLatePrizes: true } land)
            land.ShowGifts();
        else if (!hasDialog && !hero.HasHeraldCalled)
        {
            hero.HasHeraldCalled = true;
            OpenNext(hero);
        }
    }

    /// <summary>True if the hero is in the town and nothing needs an answer. A window for reading may be open.</summary>
    static bool IsHeroIdle(Player hero) => !Game.IsAtTitle && Game is { Run: null, Fight: null, Mode: FightMode.None } && hero.GetHp() > 0 && !Game.Windows.Of<uiHelp>().IsTrigger()
        && !Game.Windows.Open.Any(static window => window is { IsDialog: true, Floor: > 0 });

    /// <summary>Opens the first thing that is due: advice for slow graphics, an offer found on a layer, the free pet, an offer for the depth reached, or a <see cref="Showcase"/>.</summary>
    static void OpenNext(Player hero)
    {
        if (Game.FrameRate.IsLow && Game.Settings.Quality.Name != Quality.Fastest.Name)
        {
            Game.FrameRate.HasAskedPlayer = true;
            Game.Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsChangeLowGraphic, static () => Game.Settings.Quality = Quality.Fastest);
        }
        else if (hero.FoundOffer is { } found && FitsInBag(hero, found))
        {
            hero.FoundOffer = null;
            Game.Windows.Of<uiOffsale>().ShowGiftBox(found._id);
            Game.Sound.Interface.Play("getcoin");
        }
        else if (hero is { IsPetRewardAnnounced: false, PetReward: not null, PetRewardWait: 0 })
        {
            hero.IsPetRewardAnnounced = true; // from now on the pet waits in the town
            Game.Windows.Of<uiOffsale>().ShowPetReward();
        }
        else if (hero.GetLevelLimitBox() is { } box && FitsInBag(hero, box))
            Game.Windows.Of<uiOffsale>().ShowGiftBox(box._id);
        else if (hero.NextShowcase is { } next)
            Game.Windows.Of<uiNewActor>().SetActor(next);
    }

    /// <summary>True if the bag has room for an offer. One that doesn't fit is shown later.</summary>
    static bool FitsInBag(Player hero, GiftBoxData box) => hero.Fits(hero.GetGifts(box));
}
