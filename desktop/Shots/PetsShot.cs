namespace Gloamhold.Desktop;

/// <summary>Draws sheets of all pets, of the rides in all their growth steps, and of the hero's skins.</summary>
sealed class PetsShot(Stage stage, Canvas canvas, Assets assets)
{
    const int Columns = 3, GrowthSteps = 4;

    static readonly string[] _pets =
    [
        "toastfox", "inkowl", "teapotturtle", "lampjelly", "pockethamster", "pillowsloth",
        "buttonpenguin", "thimblehedgehog", "kitebat", "blanketlamb", "kettledrake", "candlecat",
    ];

    static readonly string[] _growingRides = ["meadowram", "anvilboar", "lanternstag", "castlesnail", "skyray"], _specialRides = ["clawfoottub", "rockinghorse", "nightkite"];

    /// <summary>Moments of clips. The last number is the share of the clip that has passed or, with an event such as OnAttack, of the time until that event.</summary>
    static readonly (string Clip, string EventName, float Share)[] _moments = [("RUN", "", .25f), ("ATTACK", "OnAttack", .7f), ("ATTACK", "OnAttack", 1), ("HAPPY", "", .3f), ("HAPPY", "", .6f), ("DEATH", "", 1)];

    readonly ModelLibrary _models = new(assets);

    public void Pets()
    {
        var board = new Board(stage, canvas, width: 4.2f);
        for (int i = 0; i < _pets.Length; i++)
            Stand(board, _pets[i], 125 + i % Columns * 235, 280 + i / Columns * 310, 28 - i % Columns * 28);
    }

    public void PetMoves()
    {
        var board = new Board(stage, canvas, width: 8.8f);
        for (int i = 0; i < _pets.Length * _moments.Length; i++)
        {
            var (clip, eventName, share) = _moments[i % _moments.Length];
            var figure = board.Place(65 + i % _moments.Length * 118, 112 + i / _moments.Length * 103, yaw: 42).Add(new Figure(_models, _pets[i / _moments.Length]));
            figure.Freeze(clip, share, eventName);
        }
    }

    /// <summary>Draws a row for each ride that grows, and a last row for those that don't.</summary>
    public void Rides()
    {
        var board = new Board(stage, canvas, width: 11.6f);
        for (int i = 0; i < _growingRides.Length * GrowthSteps; i++)
            Ride(_growingRides[i / GrowthSteps] + (i % GrowthSteps == 0 ? "" : $"{i % GrowthSteps + 1}"), 95 + i % GrowthSteps * 178, 200 + i / GrowthSteps * 206);
        for (int i = 0; i < _specialRides.Length; i++)
            Ride(_specialRides[i], 125 + i * 235, 1225);

        void Ride(string ride, float x, float y)
        {
            var rider = new Node("rider", Stand(board, ride, x, y, 38).Socket("sit")).Add(new Figure(_models, "hero"));
            rider.Animator.Play("RIDE");
        }
    }

    public void RideMoves()
    {
        var board = new Board(stage, canvas, width: 9.6f);
        string[] rides = [.. _growingRides, .. _specialRides];
        for (int i = 0; i < rides.Length * 4; i++)
            board.Place(95 + i % 4 * 180, 140 + i / 4 * 155, yaw: 60, size: .8f).Add(new Figure(_models, rides[i / 4])).Freeze(i % 4 < 3 ? "RUN" : "IDLE2", i % 4 < 3 ? i % 4 / 3f : .4f);
    }

    public void Skins()
    {
        var board = new Board(stage, canvas, width: 6.2f);
        for (int i = 0; i <= 10; i++)
            Stand(board, i < 10 ? $"skin{i + 1}" : "skin10001", 125 + i % Columns * 235, 290 + i / Columns * 310, 26 - i % Columns * 26);
        board.Place(590, 1230, yaw: 190).Add(new Figure(_models, "skin2"));
    }

    Figure Stand(Board board, string model, float x, float y, float yaw)
    {
        const float NameGap = 26; // canvas units from the feet to the name
        board.Place(x, y + NameGap, model);
        return board.Place(x, y, yaw: yaw).Add(new Figure(_models, model));
    }
}
