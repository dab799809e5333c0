using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Heroes' portraits in windows.</summary>
static class Faces
{
    /// <summary>Fills what the template "face" has laid out.</summary>
    public static void ShowFace(this Widget place, CHeaderBoard? face, CHeaderBoard? frame) => (place["face"].Icon, place["frame"].Icon) = (face?._strICON, frame?._strICON);

    /// <summary>Fills what the template "roundface" has laid out.</summary>
    public static void ShowRoundFace(this Widget place, Player hero)
    {
        (place["face"].Icon, place["frame"].Icon) = (hero.Face?._strICON, Around(hero.Frame));
        place["ring"].Active = place["frame"].Icon is null;
    }

    /// <summary>The frame around a round portrait. The plain one isn't drawn there.</summary>
    public static string? Around(CHeaderBoard? frame) => frame?._uID == IPlayer.FirstFrame ? null : frame?._strICON;
}
