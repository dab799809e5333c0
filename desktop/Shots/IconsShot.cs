/*
 * Draws two sheets of icons from tables of names separated by spaces. Draw takes _rows and puts
 * each icon on a background under the row's title. DrawFamilies takes _families, lets ExpandRange
 * turn short forms such as "ruby1-18" into single names, and draws each icon large and small.
 * Places follow from the position in the tables, while the sizes of the sheets are constants that
 * must be kept in step with them.
 */
namespace Gloamhold.Desktop;

/// <summary>Draws two sheets of icons: some on their backgrounds, and all of them in two sizes.</summary>
static class IconsShot
{
    /// <summary>
    /// The eighth row of the first sheet ends at 16 + 7 * 134 + 24 + 104 = 1082, and the eighteenth
    /// of the second at 10 + 17 * 70 + 50 = 1250. Another row needs 134 more in Height or 70 more
    /// in FamiliesHeight.
    /// </summary>
    public const int Width = 1200, Height = 1096, FamiliesWidth = 1590, FamiliesHeight = 1270;

    /// <summary>
    /// Ground may name fewer backgrounds than there are icons, as they repeat from the start. Names
    /// are split at single spaces, so a double one would yield an empty name.
    /// </summary>
    static readonly (string Title, string Ground, string Icons)[] _rows =
    [
        ("Gear: models stand for themselves", "color1 color2 color3 color4 color5", "helmet1 armour3 shoulder4 trousers5 boots9 gloves12 necklace13 ring15 shield19 weapon17"),
        ("Pets and rides", "color1 color2 color3 color4 color5 color6", "toastfox inkowl teapotturtle lampjelly candlecat meadowram anvilboar castlesnail skin1 skin8"),
        ("Jewels grow in bands of four", "color1 color2 color3 color4 color5 color6", "ruby1 sapphire4 emerald6 topaz8 ruby10 sapphire13 emerald14 topaz16 ruby18 twin1"),
        ("Currencies and stores", "color7", "coin gem obsidian energy soul petfood pearl iron copper silver"),
        ("Potions in three sizes, soups, stones", "color1 color2 color5 color3 color1 color5 color2 color1 color3 color4", "hp1 hp2 hp3 mp2 study3 soup-ox soup-lucky stone-wander stone-hush elixir"),
        ("Chests, keys, statuses", "color0 color2 color6 color4 color7", "chest1 chest3 chest6 key key-vault b-ox b-might b-firebarrier b-burning b-stunned"),
        ("Skills", "skill-fire skill-ice skill-bolt skill-steel skill-fire skill-ice skill-holy skill-steel skill-dark skill-dark", "s-fireball s-frost s-bolt s-whirl s-slash s-shield s-heal s-smash s-soul s-portal"),
        ("Elements", "skill-fire skill-ice skill-bolt skill-holy skill-bolt skill-dark skill-steel skill-steel skill-ice skill-holy", "e-fire e-ice e-bolt e-poison e-light e-dark e-earth e-wind e-water e-leaf"),
    ];

    /// <summary>All icons, a row for each family. "r1-9" stands for r1 to r9.</summary>
    static readonly string[] _families =
    [
        "r1-20", "r21-40", "r41-60",
        "ruby1-18 twin1 twin2", "emerald1-18 twin3 twin4",
        "hp1-3 mp1-3 study2-3 soup-ox soup-pebble soup-hasty soup-lucky stone-wander stone-doorstep stone-hush key key-vault bosskey moneybag",
        "chest1-6 gift1-6 goldeye artisanstone oldtooth ghosttear drakescale weatherwool r61 trophy",
        "artifact1-20",
        "b-heavyhand b-ox b-pebble b-hasty b-lucky b-snack b-tailwind b-firedup b-rage b-might b-stone b-haste b-soup b-luck b-barrier b-frostbarrier b-firebarrier b-thunderbarrier b-poisonbarrier",
        "b-burning b-ablaze b-frozen b-deepfrozen b-chilled b-dazzled b-stunned b-poisoned frame1-6",
        "s-swing s-ember s-broom s-cold s-potlid s-secondsoup s-flash s-nettle s-lastword s-minute s-feast s-cleaning s-postscript s-familypot s-grandmother s-bonfire s-winter s-lighthouse s-nettlebed s-hour",
        "s-crumbs s-blot s-cosy s-flicker s-finders s-nap s-coldfeet s-stitches s-tailwind s-tuckin s-steam s-waxon s-heavyblow s-flamepuff s-coldbreath s-thunder s-spores s-snack s-peptalk s-stomp",
        "s-changingwater s-nightcap s-lockedup s-havemore s-cooks s-later s-silence s-wound s-applause",
        "t-grip t-elbows t-arms t-follow t-remark t-exercise t-breakfast t-jumper t-sleep t-feet t-mitts t-rubber t-school t-breath t-hands t-head t-socks t-tea t-pockets t-notes",
        "a-hp a-mp a-atk a-mag a-def a-pierce a-crit a-dodge a-speed a-steal a-fire a-ice a-thunder a-poison a-gold a-xp a-accuracy e-steel",
        "hero bag storage smith strengthen enchant jewelset socket recast alchemy temper gearset suit skill talents skins wing artifacts presets pets",
        "rides mine workers minewar worldminewar arena duel trial tower ladder dummy sealedland worldboss summon wheel goldshop gemshop gearshop vipstore celebration missions",
        "daily achievements pass cards book road ranks events mail settings map house lock clock info refresh language sound music quit",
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
                // In the first row, with five backgrounds, the sixth icon is gloves12 and gets
                // color1 again.
                string ground = grounds[i % grounds.Length];
                // Icons are drawn smaller on the skill backgrounds, at 74 instead of 90 within the
                // 104 of the ground.
                float x = 30 + i * 115, side = ground.StartsWith("skill") ? 74 : 90;
                sheet.Skin(ground, x, y + 24, 104, 104);
                // Centres the icon on its ground, apart from lying 1 higher: an icon of 74 is
                // inset by 15 at the left and 14 at the top.
                sheet.Icon(icons[i], x + (104 - side) / 2, y + 23 + (104 - side) / 2, side);
            }
        }
    }

    public static void DrawFamilies(Sheet sheet)
    {
        const float Large = 50, Small = 25;
        sheet.Ground(FamiliesWidth, FamiliesHeight);
        // The icons are numbered after the ranges are expanded, so in "ruby1-18 twin1" twin1 has i
        // = 18 and stands at x = 1432.
        for (int row = 0; row < _families.Length; row++)
            foreach (var (i, icon) in _families[row].Split(' ').SelectMany(ExpandRange).Index())
            {
                float x = 10 + i * 79, y = 10 + row * 70;
                sheet.Skin("color7", x, y, Large, Large);
                sheet.Icon(icon, x + 2, y + 2, Large - 4);
                // The small copy stands to the right of the ground and shares its lower edge.
                sheet.Icon(icon, x + Large + 1, y + Large - Small, Small);
            }
    }

    /// <summary>
    /// Takes a word apart at its hyphen and expands it only if numbers stand on both sides.
    /// "ruby1-18" has the name "ruby" and gives ruby1 to ruby18. "soup-ox" has no digits before the
    /// hyphen, so parsing fails and the word is returned whole, as is "r61", which has no hyphen.
    /// The second number must not be lower than the first, since Enumerable.Range throws on a
    /// negative count.
    /// </summary>
    static IEnumerable<string> ExpandRange(string range)
    {
        string name = range.Split('-')[0].TrimEnd([.. "0123456789"]);
        return range.Split('-') is [var from, var to] && int.TryParse(from.AsSpan(name.Length), out int first) && int.TryParse(to, out int last)
            ? Enumerable.Range(first, last - first + 1).Select(n => $"{name}{n}")
            : [range];
    }
}
