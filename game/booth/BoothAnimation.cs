namespace Gloamhold;

/// <summary>Starts the draws of the booth and plays their animations, one at a time. The hero has his prizes before an animation begins, so it can be skipped.</summary>
/// <param name="skip">The check box for skipping animations.</param>
sealed class BoothAnimation(CheckBox skip)
{
    /// <summary>The currencies that store packs contain, and the question that offers such a pack. The key is the text id of the message that the currency is missing.</summary>
    static readonly Dictionary<string, (eCommonTipType Question, uint Thing)> _soldCurrencies = new()
    {
        ["90019"] = (eCommonTipType.eCommonTipsSoulBead, Resource.SoulBeads),
        ["40090114"] = (eCommonTipType.eCommonTipsArtifactGem, Resource.ArtifactGems),
    };

    readonly Permission _permission = new();
    Action? _finish; // ends the running animation; null if there is none

    public bool IsPlaying => _finish is not null;

    public bool IsSkipped => skip.On;

    static uiManager Windows => uiManager.Instance;

    /// <summary>Starts a draw if the hero can have it and the server allows it.</summary>
    /// <param name="type">The name of the action for the server.</param>
    /// <param name="canDraw">Returns whether the hero can draw. If not, tells the player why.</param>
    public void Begin(string type, Func<bool> canDraw, Action draw)
    {
        if (!_permission.IsPending && !IsPlaying && canDraw())
            _permission.Ask(type, draw);
    }

    /// <summary>Starts a draw after the player has watched a film for it.</summary>
    /// <param name="getRefusal">Returns the text id of the reason why the hero can't draw; null if he can. Called again after the film.</param>
    public void BeginForFilm(Func<string?> getRefusal, Action draw)
    {
        if (!_permission.IsPending && !IsPlaying && ExplainRefusal(getRefusal()))
            Windows.Of<uiVideo>().Watch(() =>
            {
                if (ExplainRefusal(getRefusal()))
                    draw();
            });
    }

    /// <summary>Marks an animation as running, until <paramref name="finish"/> is called at its end or because the player skips it.</summary>
    public void SetPlaying(Action finish) => _finish = finish;

    public void Finish()
    {
        var finish = _finish;
        _finish = null;
        finish?.Invoke();
        Windows.Changed();
    }

    /// <summary>Tells the player why something is impossible. Returns true if there is no reason.</summary>
    public static bool ExplainRefusal(string? refusal)
    {
        if (refusal is not null && _soldCurrencies.TryGetValue(refusal, out var sold) && GameApplication.Instance.GetPlayer()!.GetPackWith(thing => thing == sold.Thing) is { } pack)
            Windows.Of<uiTip>().ShowCommonTips(sold.Question, () => Windows.Of<uiVipStore>().ShowBox(pack));
        else if (refusal is not null)
            Windows.HintText(refusal, bad: true);
        return refusal is null;
    }

    public static void SaveChoice(string key, bool on)
    {
        var preferences = GameApplication.Instance.Preferences;
        if (on)
            preferences.Set(key, 1);
        else
            preferences.Delete(key);
        preferences.Save();
    }
}
