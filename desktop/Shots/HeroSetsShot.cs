/*
 * Places one hero for each entry of _sets on a board of four columns and dresses him by tier.
 * Outfit turns the tier into a line of socket and model names, wings are put on separately, and
 * the figure is then frozen so that all sets are compared in the same pose.
 */
namespace Gloamhold.Desktop;

/// <summary>Draws the hero in the whole gear of several tiers.</summary>
static class HeroSetsShot
{
    const int Columns = 4;

    /// <summary>
    /// Tier picks the models, Name is only the caption, and Wings of 0 means none. The sixteen
    /// entries fill four rows; the last stands at 632, 1224.
    /// </summary>
    static readonly (int Tier, string Name, int Wings)[] _sets =
    [
        (1, "Oak", 0), (2, "Bone", 1), (3, "Iron", 0), (5, "Amber", 2), (6, "Thorn", 0), (8, "Ice", 6), (9, "Coldsilver", 0), (12, "Magma", 7),
        (15, "Sungold", 0), (16, "Paper", 9), (18, "Walnut", 0), (21, "Lightning", 13), (22, "Coral", 11), (24, "Foam", 0), (27, "Mirror", 0), (28, "Starlight", 17),
    ];

    /// <summary>Returns the gear of a tier for all ten slots, as <see cref="Figure.Wear(string)"/> takes it.</summary>
    static string Outfit(int tier) =>
        $"HEAD helmet{tier} ARMOR armour{tier} RSHOULDER shoulder{tier} LSHOULDER shoulder{tier} RTROUSERS trousers{tier} LTROUSERS trousers{tier} "
        + $"RBOOTS boots{tier} LBOOTS boots{tier} RGLOVES gloves{tier} LGLOVES gloves{tier} NECKLACE necklace{tier} RING ring{tier} LSHIELD shield{tier} WEAPON weapon{tier}";

    public static void Build(Stage stage, Canvas canvas, WorldLibrary library)
    {
        var board = new Board(stage, canvas, width: 5.5f);
        for (int i = 0; i < _sets.Length; i++)
        {
            var (tier, name, wings) = _sets[i];
            var figure = board.Place(92 + i % Columns * 180, 276 + i / Columns * 316, name, yaw: 24).Add(new Figure(library.Models, "hero"));
            // Shoulders, trousers, boots and gloves are named once for each side, so ten slots
            // become fourteen pairs of socket and model.
            figure.Wear(Outfit(tier));
            if (wings > 0)
                figure.Wear("WING", $"wings{wings}");
            // Stops 30% into the clip, as Freeze takes a share of its length and not seconds.
            figure.Freeze("IDLEWEAPON", .3f);
        }
    }
}
