namespace Gloamhold.Desktop;

/// <summary>Draws the monsters of a region side by side, so that developers can check their models.</summary>
sealed class RegionShot(Stage stage, Canvas canvas, Assets assets, int region)
{
    /// <summary>The names of each region's monsters, the boss last.</summary>
    static readonly string[][] _regions =
    [
        ["Bone Guard", "Wickbat", "Dew Blob", "Corkgoblin", "Sausage Snake", "Sleepwalker", "Watch Potato", "Bone Warden"],
        ["Mumblecap", "Scarf Spider", "Bog Prince", "Snail Squire", "Boot Heron", "Logodile", "Lost Wisp", "Mother Morel"],
        ["Shiverling", "Queue Penguin", "Skate Hare", "Larder Golem", "Conejurer", "Cloakroom Moose", "Pullover Mammoth", "Baron Brr"],
        ["Coal Pup", "Pepper Imp", "Pan Crab", "Stove Drake", "Menu Goose", "Dish Tower", "Old Stew", "Chef Flambé"],
        ["Snapchest", "Wrap Cat", "Suitcase Scarab", "Dustbroom", "Sail Camel", "Fluting Cobra", "Tiptoe Pyramid", "Queen Later"],
        ["Bookworm", "Ink Blot", "Paper Owl", "Footnote Mage", "Globetrotter", "Shelf Dachshund", "Ladder Giraffe", "Librarian Hush"],
        ["Wind-up Guard", "Cog Mouse", "Bulb Jelly", "Cuckoo", "Boiler Hippo", "Penknife Peacock", "Grandfather Clock", "Professor Overwound"],
        ["Bubble Puffer", "Bath Shark", "Plumber Eel", "Winking Clam", "Soap Seal", "Shower Flamingo", "Lifeguard Lobster", "Countess Suds"],
        ["Dancing Armour", "Shard Imp", "Mask Moth", "Bull Butler", "Powder Poodle", "Loose Chandelier", "Piano Crocodile", "Lord Encore"],
        ["Gloamling", "Night Lamb", "Comet Carp", "Star Hermit", "Croissant Moon", "Nosy Telescope", "Weathercock", "King Odo"],
    ];

    /// <summary>Moments of clips. The last number is the share of the clip that has passed or, with an event such as OnAttack, of the time until that event. DUNT is a critical blow.</summary>
    static readonly (string Clip, string EventName, float Share)[] _moments =
    [
        ("RUN", "", .25f), ("ATTACK1", "OnAttack", .7f), ("ATTACK1", "OnAttack", 1), ("DUNT", "OnAttack", .75f), ("DUNT", "OnAttack", 1),
        ("SKILL", "OnSkillAttack", 1), ("ROAR", "OnRoar", 1), ("DEATH", "", 1),
    ];

    readonly ModelLibrary _models = new(assets);

    public static int Count => _regions.Length;

    /// <summary>Returns the models of a region's monsters, the boss last.</summary>
    public static IEnumerable<string> GetModels(int region) => _regions[region].Select(GetModelName);

    /// <summary>Draws the monsters standing still, in a large size, with the boss beside the hero.</summary>
    public void Build()
    {
        const int Columns = 3;
        var board = new Board(stage, canvas, width: 6.4f);
        Stand(_regions[region][^1], 410, 400, yaw: 12, size: 1, tallest: 3.1f);
        board.Place(96, 400, yaw: 30).Add(new Figure(_models, "hero")).Wear("CAPE cape1 WEAPON sword2");
        for (int i = 0; i < _regions[region].Length - 1; i++)
            Stand(_regions[region][i], 130 + i % Columns * 230, 650 + i / Columns * 264, yaw: 26 - i % Columns * 26, size: 1.2f, tallest: 1.7f);

        void Stand(string name, float x, float y, float yaw, float size, float tallest)
        {
            if (FindModel(name) is not { } model)
                return;
            var figure = new Figure(_models, model);
            board.Place(x, y, yaw: yaw, size: MathF.Min(size, tallest / figure.Size.Y)).Add(figure);
            board.Place(x, y + 44, name); // the name, clear of the feet
        }
    }

    /// <summary>Draws each monster in a row of moments: how it runs, attacks, roars and dies.</summary>
    public void BuildMoves()
    {
        int columns = _moments.Length;
        var board = new Board(stage, canvas, width: 16);
        for (int i = 0; i < _regions[region].Length * _moments.Length; i++)
        {
            var (clip, eventName, share) = _moments[i % _moments.Length];
            if (FindModel(_regions[region][i / _moments.Length]) is not { } model || !_models[model].Clips.ContainsKey(clip))
                continue;
            var figure = new Figure(_models, model);
            float size = 1.15f / MathF.Max(figure.Size.Y, figure.Size.X * 1.6f);
            board.Place(52 + i % columns * 88, 130 + i / columns * 150, clip, yaw: 42, size).Add(figure);
            figure.Freeze(clip, share, eventName);
        }
    }

    /// <summary>Returns the model of a monster: the letters of its name, in lower case.</summary>
    static string GetModelName(string name) => string.Concat(name.Replace('é', 'e').ToLowerInvariant().Where(char.IsAsciiLetter));

    string? FindModel(string name) => GetModelName(name) is var model && assets.Has(model + ".model") ? model : null;
}
