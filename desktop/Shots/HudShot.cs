/*
 * Fills the display round the dungeon with sample values: a level, a little map, quick slots and
 * cooling skills. OnLaidOut adds the map and the slots itself, but the skills must already be
 * there as children of _skills. The nested Map keeps no state and paints its rows and marks anew
 * whenever Paint is called.
 */
using System.Numerics;
using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>What surrounds the dungeon: bars, purse, map, quick slots and skills that cool down.</summary>
sealed class HudShot : ILaidOut
{
    /// <summary>
    /// An entry without an icon stands for an empty slot, which gets the "add" mark.
    /// </summary>
    static readonly (int Level, string? Icon, string Count)[] _potions = [(1, "hp1", "24"), (2, "mp1", "11"), (3, "elixir", "3"), (0, "scroll", "6"), (7, null, "")];
    static readonly float[] _cool = [0, .62f, .25f, 0, .85f];

    readonly Widget _level = null!, _map = null!, _quick = null!, _skills = null!;

    public void OnLaidOut()
    {
        _level.Text = "64";
        _map.Add<Map>();
        foreach (var (level, icon, count) in _potions)
        {
            var slot = (Slot)_quick.Add("slot", "z=84");
            (slot.Level, slot.Picture, slot.Count) = (level, icon, count);
            slot.Mark("add", icon is null);
        }
        for (int i = 0; i < _cool.Length; i++)
        {
            // Needs at least as many children as _cool has entries, each with a "cool" and a "sec"
            // part.
            var skill = (Widget)_skills.Children[i];
            skill["cool"].Cool = _cool[i];
            // Reckons with a cooldown of 16 seconds and drops the fraction: .62 gives 9.92 and
            // shows 9. A skill that is ready shows no number.
            skill["sec"].Text = _cool[i] > 0 ? ((int)(_cool[i] * 16)).ToString() : "";
        }
    }

    /// <summary>A little map that draws itself.</summary>
    sealed class Map : Component, IPaintsItself
    {
        /// <summary>
        /// Must stay square, here 11 by 11, because Paint uses the number of rows for the width
        /// too. A shorter row would be read past its end. Spaces are left unpainted.
        /// </summary>
        static readonly string[] _rows =
        [
            "    #####  ", " ####...#  ", " #......###", "##.##.#...#", "#..# #.##.#", "#..###.##..", "#.......#..", "###.###.#.#", "  #.# #...#", "  #...#####", "  #####    ",
        ];

        static readonly (int X, int Y, string Icon)[] _marks = [(5, 1, "chest1"), (1, 5, "skull"), (9, 6, "skull"), (7, 2, "skull"), (4, 9, "chest1"), (6, 6, "pointer")];

        public void Paint(Pen pen, in Brush brush)
        {
            // Whole cells avoid seams between the squares. A width of 120 gives cells of 10, and
            // the map of 110 is centred in what is left.
            float cell = MathF.Floor(brush.Place.Width / _rows.Length);
            var corner = new Vector2(brush.Place.Centre.X, brush.Place.Centre.Y) - new Vector2(cell * _rows.Length / 2);
            for (int y = 0; y < _rows.Length; y++)
                for (int x = 0; x < _rows.Length; x++)
                {
                    var box = new Box(corner.X + x * cell, corner.Y + y * cell, cell, cell);
                    if (_rows[y][x] == '.')
                        pen.Quad(box, Colour.Of((x + y) % 2 == 0 ? 0x849AD3u : 0x768AC4u));
                    else if (_rows[y][x] == '#')
                        pen.Quad(box, Colour.Of(0x2B334E));
                }
            // Painted last to lie on top of the squares. An icon is 1.5 cells wide and starts a
            // quarter cell early, which centres it on its cell.
            foreach (var (x, y, icon) in _marks)
                pen.Icon(icon, new(corner.X + (x - .25f) * cell, corner.Y + (y - .25f) * cell, cell * 1.5f, cell * 1.5f), Colour.White);
        }
    }
}
