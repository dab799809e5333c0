namespace Gloamhold;

/// <summary>Shows players in a ranking. A click on one of them opens his details.</summary>
static class RankLines
{
    public const int PodiumPlaces = 3;

    const float FigureHeight = .86f;

    /// <summary>Fills a line made of the template "rank", or any widget that contains the template "ranked".</summary>
    /// <param name="place">The place from 1; 0 for none.</param>
    /// <param name="extraText">More text for the line below the name.</param>
    public static void Show(Widget line, PlayerInfo player, uint place, string value, string extraText = "")
    {
        line.Skin = IsHero(player) ? "cardhot" : "card";
        line["place"].Text = place == 0 ? "–" : place.ToString();
        line["medal"].Icon = MedalOf(place);
        line["face"].Icon = DataManager.Instance().GetHeaderBoard(player._uFace, isFace: true)?._strICON;
        var frame = DataManager.Instance().GetHeaderBoard(player._uFrame, isFace: false);
        (line["frame"].Icon, line["light"].Active) = (Faces.RoundFrameIcon(frame), frame?._glowsInRankings == true);
        line["vip"].Active = DataManager.Instance().HasRankingMark(player._viplev);
        line["name"].Text = Markup.Escape(player._name);
        line["about"].Text = GetDetails(player, extraText);
        line["about"].Active = line["about"].Text.Length > 0;
        line["val"].Text = value;
        if (line is Button button)
            button.Clicked = () => uiPlayerView.Open(player);
    }

    /// <summary>Returns the icon of the medal for the first three places; null for all others.</summary>
    public static string? MedalOf(uint place) => place is > 0 and <= PodiumPlaces ? $"medal{place}" : null;

    /// <summary>Shows a player on one of the three stands of a podium, in his gear.</summary>
    public static void ShowOnStand(Widget stand, PlayerInfo? player, int place, string value) => ShowOnStand(stand, player, player is null ? null : HeroOf(player), place, value);

    /// <inheritdoc cref="ShowOnStand(Widget, PlayerInfo, int, string)"/>
    /// <param name="hero">The result of <see cref="HeroOf"/> for the player.</param>
    public static void ShowOnStand(Widget stand, PlayerInfo? player, IPlayer? hero, int place, string value)
    {
        stand["rank"].Active = true;
        stand["place"].Text = place.ToString();
        stand["name"].Text = Markup.Escape(player?._name ?? "");
        stand["vip"].Active = player is not null && DataManager.Instance().HasRankingMark(player._viplev);
        stand["val"].Text = value;
        ((Button)stand).Enabled = player is not null;
        ((Button)stand).Clicked = () => uiPlayerView.Open(player!);
        var view = (CameraPicture)stand["view"];
        view.Active = hero is not null;
        hero?.Dress(view.Stand(hero.GetViewModel(), FigureHeight));
        view.TurnedNode = null; // so that the stand gets the clicks
    }

    /// <summary>Returns the hero of a player; null if his build is missing or damaged.</summary>
    public static IPlayer? HeroOf(PlayerInfo player) => IsHero(player) ? GameApplication.Instance.GetPlayer() : PvpPlayer.Read(player._playerdata);

    public static bool IsHero(PlayerInfo player) => GameApplication.Instance.GetPlayer() is { } hero && player._idPlayer == hero._idPlayer;

    /// <summary>Returns the name of a town; empty for the hero's own.</summary>
    public static string NameOfOtherTown(uint town) => IsOwnTown(town) ? "" : DataManager.Instance().GetTownName(town);

    /// <summary>True if a player comes from the hero's own town.</summary>
    public static bool IsNeighbour(PlayerInfo player) => IsOwnTown(player._serverid);

    /// <summary>True for the hero's own town, and for 0: rankings from the cache contain no towns.</summary>
    static bool IsOwnTown(uint town) => town == 0 || town == GameApplication.Instance.GetPlayer()?._idServer;

    public static PlayerInfo MakeHeroEntry(Player hero) => new()
    {
        _idPlayer = hero._idPlayer,
        _serverid = hero._idServer,
        _uFace = hero._uFace,
        _uFrame = hero._uFrame,
        _viplev = hero._uVipLevel.data,
        _level = hero.GetLevel(),
        _name = GameApplication.Instance.Texts["@ranksYou"],
    };

    /// <summary>Returns the line below a player's name: his level if it is known, more text, and his town if it is another one.</summary>
    static string GetDetails(PlayerInfo player, string also) =>
        string.Join(" · ", ((string[])[player._level > 1 ? Phrases.Level(player._level) : "", also, NameOfOtherTown(player._serverid)]).Where(static part => part.Length > 0));
}
