using Gloamhold.Engine;

namespace Gloamhold.Desktop;

/// <summary>The sheet of icons on their slots and plates.</summary>
static class IconsShot
{
    public const int Width = 1200, Height = 1096;

    static readonly (string Title, string Ground, string Icons)[] _rows =
    [
        ("Gear of level 1: leather, iron, wood", "color1", "head1 body1 shoulder1 legs1 feet1 hand1 neck1 ring1 shield1 weapon1"),
        ("Level 2: steel with gold", "color3", "head2 body2 shoulder2 legs2 feet2 hand2 neck2 ring2 shield2 weapon2"),
        ("Level 3: gold with gems", "color4", "head4 body4 shoulder3 legs3 feet3 hand3 neck3 ring3 shield3 weapon3"),
        ("Currencies and stores", "color7", "coin gem obsidian energy soul petfood petball iron copper silver"),
        ("Potions and gems", "color1 color2 color5 color3 color1 color5 color2 color1 color3 color4", "hp1 mp1 hp2 elixir antidote ruby sapphire emerald amethyst topaz"),
        ("Chests, key, buffs and ailments", "color0 color2 color6 color4 color7", "chest1 chest2 chest3 key b-atk b-def b-speed b-rage b-poison b-bleed"),
        ("Skills", "skill-fire skill-ice skill-bolt skill-steel skill-fire skill-ice skill-holy skill-steel skill-dark skill-dark", "s-fireball s-frost s-bolt s-whirl s-slash s-shield s-heal s-smash s-soul s-portal"),
        ("Elements", "skill-fire skill-ice skill-bolt skill-holy skill-bolt skill-dark skill-steel skill-steel skill-ice skill-holy", "e-fire e-ice e-bolt e-poison e-light e-dark e-earth e-wind e-water e-leaf"),
    ];

    public static void Draw(Sheet sheet)
    {
        sheet.Ground(Width, Height);
        for (int row = 0; row < _rows.Length; row++)
        {
            float y = 16 + row * 134;
            sheet.Text(_rows[row].Title, "tiny", 34, y - 2, 600, 20, Align.Left);
            string[] grounds = _rows[row].Ground.Split(' '), icons = _rows[row].Icons.Split(' ');
            for (int i = 0; i < icons.Length; i++)
            {
                string ground = grounds[Math.Min(i, grounds.Length - 1)];
                float x = 30 + i * 115, side = ground.StartsWith("skill") ? 74 : 90;
                sheet.Skin(ground, x, y + 24, 104, 104);
                sheet.Icon(icons[i], x + (104 - side) / 2, y + 23 + (104 - side) / 2, side);
            }
        }
    }
}
