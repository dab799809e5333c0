namespace Gloamhold;

// What a fight changes in the window.
public sealed partial class uiGame
{
    const float VeilSeconds = .45f, CheerIn = .3f, CheerStays = 1, CheerOut = .25f;
    const double DrinkAdviceHealth = .5, FleeAdviceHealth = .2; // shares of the hero's health below which he is told to drink, or to flee
    const uint LastDrinkAdviceLevel = 1, LastFleeAdviceLevel = 9; // the last levels with the advice to drink, or to flee
    const float HintFadeSpeed = 4;
    const float ButtonsYOnLayer = -268, ButtonsYInFight = -196; // units: the buttons at the right, below the map or (in a fight) above a boss's panel

    readonly HashSet<uint> _explainedSkills = []; // ids of monsters' skills

    FightBase? _fight;
    bool _hasBoss;

    /// <summary>Updates the window for the fight that is on; null if there is none.</summary>
    void UpdateFight(FightBase? fight)
    {
        if (fight != _fight)
        {
            (_fight, _hasBoss) = (fight, false);
            fight?.Ended += OnFightEnded;
            Game.Canvas.ClearSelection();
            _about.Active = false;
            _veil.Alpha = 1;
            _veil.FadeTo(0, VeilSeconds).Real(); // softens the change of scene
            Refresh();
            if (fight is not null && CurrentFoe() is Monster { Tricks: [{ Data: { } trick }, ..] })
                Explain(trick); // the trick's text says how to fight the foe
        }
        if (fight is not null)
        {
            ShowFoe();
            if (!_about.Active && CurrentFoe() is Monster { _lastSkill._data: { } skill } && _explainedSkills.Add(skill._id))
                Explain(skill.getName(), skill.getDesc());
        }
        Advise();
    }

    void Explain(AICtrlData trick) => Explain(Records.Text(trick._nameID), Records.Text(trick._descID));

    void ArrangeButtons()
    {
        (_flee.Active, _home.Active, _bag.Active, _mapPart.Active) = (Game.Fight is { Enabled: true }, !IsFighting, !IsFighting, !IsFighting); // the hero can't flee while he dances after a victory
        _rooms.Position = _rooms.Position with { Y = IsFighting ? ButtonsYInFight : ButtonsYOnLayer };
        ShowFoe();
    }

    void ShowFoe()
    {
        var target = IsFighting ? CurrentFoe() : null;
        bool boss = target is IPlayer or Monster { IsBoss: true } or Monster { _data._nHpBarCount: > 1 };
        (_foe.Active, _boss.Active) = (target is not null && !boss, target is not null && boss);
        _right.Active = _right["icon"].Icon is not null && !_boss.Active; // a boss's panel takes this place
        if (target is null)
            return;
        _hasBoss |= boss;
        (boss ? _bossPanel : _foePanel).Show(target);
    }

    /// <summary>Advises a beginner who has little health to drink a potion or to flee.</summary>
    void Advise()
    {
        string? advice = Hero.GetHp() == 0 || Game.IsHeldByLesson || _about.Active ? null // one text at a time
            : IsFighting && Hero.GetLevel() <= LastFleeAdviceLevel && Hero.GetHpRate() < FleeAdviceHealth ? "@hintFlee"
            : Hero.GetLevel() <= LastDrinkAdviceLevel && Hero.GetHpRate() < DrinkAdviceHealth && _quickBar.CanHeal && !Windows.Of<uiHelp>().IsTrigger() ? "@hintDrink"
            : null;
        if (advice is not null && advice != _hint.TextId)
            _hint.TextId = advice;
        _hint.Alpha = Math.Clamp(_hint.Alpha + (advice is null ? -1 : 1) * HintFadeSpeed * Scene.Clock.RealDelta, 0, 1);
    }

    void OnFightEnded(FightResult result)
    {
        Windows.Changed();
        _about.Active = false;
        if (result != FightResult.Won)
            return;
        if (_fight is not Duel && !Game.Sound.Effects.IsPlaying("levelupgrade")) // after a duel the audience cheers, and a new level has a fanfare
            Game.Sound.Interface.Play(_hasBoss ? "towerwin" : _fight!.IsPlain ? "fightwon" : "uigetreward");
        if (_fight!.IsPlain)
            return; // the hero goes on at once
        _cheer.StopTweens();
        (_cheer.Active, _cheer.Alpha, _cheer.Scale) = (true, 1, new(.3f));
        _cheer.ScaleTo(1, CheerIn).Ease(Ease.OutBack).Real();
        _cheer.FadeTo(0, CheerOut).Delay(CheerStays).Real().Then(() => _cheer.Active = false);
    }

    void OnClickFlee()
    {
        if (Game.Run?.Fight is { } fight)
            Windows.Of<uiTip>().ShowCommonTips(eCommonTipType.eCommonTipsRunwayConfirm, fight.Flee);
        else
            Game.GetGamePvp().AskToLeave();
    }
}
