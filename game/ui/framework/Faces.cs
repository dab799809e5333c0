namespace Gloamhold;

/// <summary>Shows heroes' portraits in windows.</summary>
static class Faces
{
    /// <summary>Fills a widget made of the template "face".</summary>
    public static void ShowFace(this Widget place, CHeaderBoard? face, CHeaderBoard? frame) => (place["face"].Icon, place["frame"].Icon) = (face?._strICON, frame?._strICON);

    /// <summary>Fills a widget made of the template "roundface".</summary>
    public static void ShowRoundFace(this Widget place, Player hero) => place.ShowRoundFace(hero.Face, hero.Frame);

    /// <inheritdoc cref="ShowRoundFace(Widget, Player)"/>
    public static void ShowRoundFace(this Widget place, PlayerInfo player) =>
        place.ShowRoundFace(DataManager.Instance().GetHeaderBoard(player._uFace, isFace: true), DataManager.Instance().GetHeaderBoard(player._uFrame, isFace: false));

    /// <summary>Returns the icon of the frame around a round portrait; null for the plain frame, which isn't drawn there.</summary>
    public static string? RoundFrameIcon(CHeaderBoard? frame) => frame?._uID == IPlayer.FirstFrame ? null : frame?._strICON;

    static void ShowRoundFace(this Widget place, CHeaderBoard? face, CHeaderBoard? frame)
    {
        (place["face"].Icon, place["frame"].Icon) = (face?._strICON, RoundFrameIcon(frame));
        place["ring"].Active = place["frame"].Icon is null;
    }
}
