namespace Gloamhold;

/// <summary>
/// A go at luck, and the show about it: there is only one at a time in the booth. What a go brings is the hero's before anything moves,
/// so that a tap can end every show, and nothing is lost with it.
/// </summary>
/// <param name="skip">On while he doesn't want to see any.</param>
sealed class BoothShow(CheckBox skip)
{
    /// <summary>What the store may have, and how he is asked whether he wants to go there.</summary>
    static readonly Dictionary<string, (eCommonTipType Question, uint Thing)> _sold = new()
    {
        ["90019"] = (eCommonTipType.eCommonTipsSoulBead, Resource.SoulBeads),
        ["40090114"] = (eCommonTipType.eCommonTipsArtifactGem, Resource.ArtifactGems),
    };

    readonly Permission _permission = new();
    Action? _finish; // ends the show that goes on

    public bool GoesOn => _finish is not null;

    public bool IsSkipped => skip.On;

    static uiManager Windows => uiManager.Instance;

    /// <summary>Begins a go, if the world says that it may count.</summary>
    /// <param name="type">What it is called to the world.</param>
    /// <param name="can">Whether the hero can have it; if not, it tells him why.</param>
    public void Begin(string type, Func<bool> can, Action go)
    {
        if (!_permission.IsAsked && !GoesOn && can())
            _permission.Ask(type, go);
    }

    /// <summary>Begins a go for which he watches a film.</summary>
    /// <param name="why">Why he can't have it, as a text's id; null if he can. After the film that may be otherwise.</param>
    public void BeginForFilm(Func<string?> why, Action go)
    {
        if (!_permission.IsAsked && !GoesOn && Can(why()))
            Windows.Of<uiVideo>().Watch(() =>
            {
                if (Can(why()))
                    go();
            });
    }

    /// <summary>A show goes on until it is over or somebody has seen enough.</summary>
    public void Play(Action finish) => _finish = finish;

    public void Finish()
    {
        var finish = _finish;
        _finish = null;
        finish?.Invoke();
        Windows.Changed();
    }

    /// <summary>Tells him why he can't have something, if there is a reason.</summary>
    public static bool Can(string? why)
    {
        if (why is not null && _sold.TryGetValue(why, out var sold) && GameApplication.Instance.GetPlayer()!.GetPackWith(thing => thing == sold.Thing) is { } pack)
            Windows.Of<uiTip>().ShowCommonTips(sold.Question, () => Windows.Of<uiVipStore>().ShowBox(pack));
        else if (why is not null)
            Windows.HintText(why, bad: true);
        return why is null;
    }

    /// <summary>Keeps a choice of his, also when the game ends.</summary>
    public static void Remember(string key, bool on)
    {
        var preferences = GameApplication.Instance.Preferences;
        if (on)
            preferences.Set(key, 1);
        else
            preferences.Delete(key);
        preferences.Save();
    }
}
