/*
 * Sets out a cast of models on one Board, which names them and views them from the same angle.
 * Build places three heroes, four rows of creatures and two riders through the local Stand, which
 * returns the figure so that it can be given gear. Positions are canvas units from the upper left
 * corner.
 */
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>Heroes, monsters, pets and mounts in rows, to judge their shapes.</summary>
static class CastShot
{
    const string Knight = "CAPE cape1 ARMOR knightmail RSHOULDER pauldron2 LSHOULDER pauldron2 WEAPON sword2 LSHIELD knightshield";
    const string Champion = "WING championwings CAPE cape2 ARMOR championmail RSHOULDER pauldron3 LSHOULDER pauldron3 WEAPON sword3 HEAD helm3";

    static readonly (float Y, string[] Models)[] _rows =
    [
        (412, ["slime", "bat", "shroom", "ghost"]), (602, ["spider", "skeleton", "goblin", "mimic"]),
        (826, ["warlock", "golem", "minotaur", "dragon"]), (990, ["fox", "owl", "turtle", "wisp"]),
    ];

    public static void Build(Stage stage, Canvas canvas, WorldLibrary library)
    {
        var board = new Board(stage, canvas, width: 9.4f);
        Stand("hero", 130, 222, 26, 1.32f, "novice").Wear("WEAPON sword1");
        Stand("hero", 368, 222, 30, 1.32f, "knight").Wear(Knight + " HEAD helm2");
        Stand("hero", 606, 222, 34, 1.32f, "champion").Wear(Champion);
        // With four to a row, x runs 88, 264, 440, 616 and the yaw -24, -8, 8, 24, so the outer
        // ones turn most.
        foreach (var (y, models) in _rows)
            for (int i = 0; i < models.Length; i++)
                Stand(models[i], 88 + i * 176, y, (i - 1.5f) * 16, models[i] == "dragon" ? .92f : 1, models[i]);
        Ride("ram", 190, 40, Knight);
        Ride("ray", 530, -30, Champion);

        Figure Stand(string model, float x, float y, float yaw, float size, string name) =>
            board.Place(x, y, name, yaw, size).Add(new Figure(library.Models, model));

        void Ride(string mount, float x, float yaw, string gear)
        {
            // The rider hangs from the mount's "sit" socket, so he has no place on the board and
            // no name of his own there.
            var rider = new Node("rider", Stand(mount, x, 1222, yaw, 1.1f, mount).Socket("sit")).Add(new Figure(library.Models, "hero"));
            rider.Wear(gear);
            rider.Animator.Play("RIDE");
        }
    }
}
