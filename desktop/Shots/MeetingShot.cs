/*
 * Makes two kinds of picture: Strangers lays out the models in a labelled grid, and Of plays a
 * real game up to a meeting. Of enters the layer, picks a place near the stranger, stores the map
 * with that place and resumes from it, so that the scene starts there.
 */
using static Gloamhold.eBlockFuncType;

namespace Gloamhold.Desktop;

/// <summary>Draws the strangers whom the hero meets on layers, before and during the conversation.</summary>
static class MeetingShot
{
    const int Columns = 5;

    /// <summary>
    /// Each name serves both as the model to load and as the label under it.
    /// </summary>
    static readonly string[] _strangers =
    [
        "postsnail", "lostcook", "offduty", "lunchbox", "pam", "drillmouse", "mapmole", "bogprince2", "tollchest", "oldsergeant", "wishingwell", "cupcat", "quizmage", "quizlamb",
        "shelfdragon", "choircap", "coldghost", "counterpenguin", "missperhaps", "smithgirl", "tuesdayeel", "readingmoth", "chessbones", "timecuckoo", "fineworm", "siroath", "mirrorhero",
        "snoringcoffin", "guestlist", "lonelycake", "oldsoup", "soupcauldron", "secondhour", "overduebook", "sneezeclock", "plugduck",
    ];

    public static void Strangers(Stage stage, Canvas canvas, Assets assets)
    {
        var (board, models) = (new Board(stage, canvas, width: 9.6f), new ModelLibrary(assets));
        foreach (var (i, name) in _strangers.Index())
        {
            // Fills row by row: i = 7 is column 2 of row 1, at x 359 and y 298.
            var (x, y) = (75 + i % Columns * 142, 140 + i / Columns * 158);
            board.Place(x, y + 18, name);
            board.Place(x, y, yaw: 25).Add(new Figure(models, name));
        }
    }

    /// <param name="id">The id of the meeting; 0 for the one that the layer has.</param>
    public static Shot Of(uint layer, uint id, bool talks) => Shot.Game(game =>
    {
        game.GetPlayer()!._uExploreTimes.data = 1; // avoids the hint that explains how to walk
        game.EnterGame(layer);
        if (id != 0)
            game.Run!.Map.TestLayerEvent(id);
        game.Run!.Map.CloseLayerEvent();
        var map = game.Run.Map;
        var stranger = map.Blocks.First(static block => block.Kind == eBFTypeEvent);
        // Takes the open, empty block with the fewest steps to the one at X - 1, Y + 1 from the
        // stranger. For a stranger at (5, 3) that is (4, 4), and a block at (4, 5) scores 1.
        var place = map.Blocks.Where(static block => block is { IsOpen: true, Kind: eBFTypeNone }).MinBy(block => Math.Abs(block.X - stranger.X + 1) + Math.Abs(block.Y - stranger.Y - 1))!;
        // Must come before ResumeGame. From there on the map is read from game.Run again, and the
        // stranger's block is looked up by its coordinates.
        game.Data.GetUserData()!._mapdata = map.Pack((place.X, place.Y));
        game.ResumeGame();
        game.Run.Map.UnmaskAllBlock();
        game.Pass(1);
        game.Windows.HideDialogMask();
        if (talks)
            game.Run.Map.OnEnter(game.GetPlayer()!, game.Run.Map.GetGameMapBlock(stranger.X, stranger.Y)!, bRealEnter: false);
    }, static game => game.GetRandom().Seed(1)) with
    { Seconds = .6f };
}
