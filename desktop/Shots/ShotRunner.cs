/*
 * Turns command line words into PNG files: Run reads all options and names first, then opens the
 * assets and one window and calls Draw for each chosen picture. Draw lets the shot create its
 * canvas and build its scene, runs it for the shot's seconds and writes the file, which Crop trims
 * where the window had to be higher than the picture. The pictures come from _all, which the field
 * initializer and then the static constructor fill. They share window and assets, while a shot
 * that starts a game through ShotHelpers.Begin first empties the data folder.
 */
using System.Globalization;
using Raylib_cs;

namespace Gloamhold.Desktop;

/// <summary>Draws pictures of the game into PNG files, without a player.</summary>
static class ShotRunner
{
    /// <summary>
    /// Sorted by key, so --list and a run without names follow the same order. A key is also the
    /// file name of its picture.
    /// </summary>
    static readonly SortedDictionary<string, Shot> _all = new()
    {
        ["parts"] = Shot.Sheet(PartsShot.Draw, PartsShot.Width, PartsShot.Height),
        ["icons"] = Shot.Sheet(IconsShot.Draw, IconsShot.Width, IconsShot.Height),
        ["title"] = new(static (_, canvas, assets) => TitleShot.Build(canvas, new(assets))),
        ["titleback"] = TitleShot.ForReturningPlayer(),
        ["effects"] = new(static (stage, canvas, assets) => EffectsShot.Build(stage, canvas, new(assets)), Seconds: EffectsShot.Seconds),
        ["states"] = new(static (stage, canvas, assets) => EffectsShot.BuildStates(stage, canvas, new(assets))),
        ["guises"] = new(static (stage, canvas, assets) => EffectsShot.BuildGuises(stage, canvas, new(assets)), Seconds: EffectsShot.Seconds),
        ["strip"] = StripShot.Of(),
        ["town"] = Shot.Game(static _ => { }) with { Seconds = 3 },
        ["home"] = Shot.Game(static _ => { }, AdvancedHero.Create) with { Seconds = 3 },
        ["dungeon"] = Shot.World(static (scene, library) => DungeonShot.Build(scene, library)),
        ["fight"] = StagedFight.Shot(FightShot.Play),
        ["blows"] = BlowsShot.Of(static blows => blows.BuildHero()),
        ["herosets"] = new(static (stage, canvas, assets) => HeroSetsShot.Build(stage, canvas, new(assets))),
        ["iconfamilies"] = Shot.Sheet(IconsShot.DrawFamilies, IconsShot.FamiliesWidth, IconsShot.FamiliesHeight),
        ["pets"] = new(static (stage, canvas, assets) => new PetsShot(stage, canvas, assets).Pets()),
        ["petmoves"] = new(static (stage, canvas, assets) => new PetsShot(stage, canvas, assets).PetMoves()),
        ["rides"] = new(static (stage, canvas, assets) => new PetsShot(stage, canvas, assets).Rides()),
        ["ridemoves"] = new(static (stage, canvas, assets) => new PetsShot(stage, canvas, assets).RideMoves()),
        ["skins"] = new(static (stage, canvas, assets) => new PetsShot(stage, canvas, assets).Skins()),
        ["moments"] = StagedFight.Shot(FightMomentsShot.Play, FightMomentsShot.Width, FightMomentsShot.Height),
        ["strangers"] = new(MeetingShot.Strangers),
        ["meeting"] = MeetingShot.Of(layer: 3, id: 0, talks: false),
        ["meeting-talk"] = MeetingShot.Of(layer: 12, id: 117, talks: true),
        ["race"] = RaceShot.Of(id: 11, secondsLeft: 40),
        ["racetreasure"] = RaceShot.Of(id: 12, secondsLeft: 26),
        ["racehurry"] = RaceShot.Of(id: 2, secondsLeft: 7),
        ["runidle"] = RunShot.IdleHint(),
        ["runboss"] = RunShot.Boss(layer: 240, health: .8, seconds: 3),
        ["rundanger"] = RunShot.Boss(layer: 300, health: .15, seconds: 4),
        ["runfoe"] = RunShot.MonsterCard(layer: 5),
        ["runlevel"] = RunShot.NewFeatures(layer: 4, seconds: .6f),
        ["runtenant"] = RunShot.NewMonster(layer: 16),
        ["runopens"] = RunShot.NewFeatures(layer: 10, seconds: 5.5f),
        ["runopened"] = RunShot.NewFeatures(layer: 10, seconds: 6.8f),
        ["mineguard"] = LayerMomentShot.Of(eBlockFuncType.eBFTypeMineMonster, used: false),
        ["cracks"] = LayerMomentShot.Of(eBlockFuncType.eBFTypeHiddenArea, used: false),
        ["bedsheet"] = LayerMomentShot.Bedsheet(worn: false),
        ["bedsheet-worn"] = LayerMomentShot.Bedsheet(worn: true),
        ["duel"] = DuelShot.Of(seconds: 5),
        ["duelcount"] = DuelShot.Of(seconds: 1.4f),
        ["duelend"] = DuelShot.Won(),
        ["duelmonster"] = DuelShot.Against(monster: 12050, seconds: 4),
        ["dueldummy"] = DuelShot.Against(monster: 90001, seconds: 6),
        ["duelweather"] = DuelShot.Against(monster: 91065, seconds: 5),
        ["mountain"] = DuelShot.Mountain(seconds: 12.4f),
        ["games"] = GamesShot.Of<uiMonsterAttack>(),
        ["celebration"] = GamesShot.Of<uiMonsterAttack>(celebrated: true),
        ["sealedland"] = GamesShot.Of<uiSealedLand>(),
    };

    /// <summary>
    /// Runs after the initializer of _all and adds the pictures that come in series. The indexer
    /// replaces an entry whose key exists already, so a generated name that equals a fixed one
    /// would silently take its place.
    /// </summary>
    static ShotRunner()
    {
        foreach (string window in WindowSamples.Names)
            _all[window] = Shot.Game(_ => WindowSamples.Show(window), static game => SampleHero.Enter(game));
        foreach (string name in HeroClipsShot.Names)
            _all[name] = new((stage, canvas, assets) => HeroClipsShot.Build(stage, canvas, new(assets), name));
        // Two pictures per layer: 70 gives "run70" for the walk and "run70fight" for the fight.
        foreach (uint layer in (ReadOnlySpan<uint>)[1, 5, 70, 130, 190, 250, 310, 370, 430, 490, 550])
            (_all[$"run{layer}"], _all[$"run{layer}fight"]) = (RunShot.Of(layer, fights: false), RunShot.Of(layer, fights: true));
        foreach (var (name, kind) in LayerMomentShot.All)
            _all[$"moment-{name}"] = LayerMomentShot.Of(kind);
        foreach (string name in LayerShot.Names)
            _all[$"layer-{name}"] = Shot.World((scene, library) => LayerShot.Build(scene, library, name)) with { Seconds = 4.15f };
        // Regions count from 0 in code and from 1 in names, so region 0 becomes "boss1". Each pass
        // has its own loop variable, so the lambdas, which run much later, still see their own
        // region.
        foreach (int region in Enumerable.Range(0, RegionShot.Count))
        {
            _all[$"boss{region + 1}"] = StagedFight.Shot((fight, _) => FightShot.PlayBoss(fight, region));
            _all[$"guests{region + 1}"] = StagedFight.Shot((fight, _) => FightShot.PlayDeepMonsters(fight, region));
            _all[$"region{region + 1}"] = new((stage, canvas, assets) => new RegionShot(stage, canvas, assets, region).Build());
            _all[$"region{region + 1}moves"] = new((stage, canvas, assets) => new RegionShot(stage, canvas, assets, region).BuildMoves());
        }
        // One more than there are regions, so the last name is "blows" with RegionShot.Count + 1.
        foreach (int region in Enumerable.Range(0, RegionShot.Count + 1))
            _all[$"blows{region + 1}"] = BlowsShot.Of(blows => blows.Build(region));
    }

    /// <summary>Draws the named pictures, or all: <c>[NAME…] [--out DIR] [--language 1-4] [--scale 1.5] [--list]</c>.</summary>
    public static int Run(ReadOnlySpan<string> words)
    {
        var names = new List<string>();
        (string folder, var language, float scale) = ("build/shots", Language.English, 1f);
        for (int i = 0; i < words.Length; i++)
            switch (words[i])
            {
                // Takes effect at once: words after it are not read, but an unknown word before it
                // has already ended the run with 2.
                case "--list":
                    Console.WriteLine(string.Join('\n', _all.Keys));
                    return 0;
                // Without a following word the guard fails, and "--out" is then reported as an
                // unknown picture.
                case "--out" when i + 1 < words.Length:
                    folder = words[++i];
                    break;
                // Enum.TryParse also accepts numbers, even those without a member, so IsDefined
                // has to reject them. If a guard fails after writing to language, the word ends up
                // as unknown and the run stops, so the wrong value is not used.
                case "--language" when i + 1 < words.Length && Enum.TryParse(words[i + 1], true, out language) && Enum.IsDefined(language):
                    i++;
                    break;
                // Both limits are excluded, and the invariant culture makes "1.5" mean the same on
                // every system.
                case "--scale" when i + 1 < words.Length && float.TryParse(words[i + 1], CultureInfo.InvariantCulture, out scale) && scale is > .2f and < 4:
                    i++;
                    break;
                case var name when _all.ContainsKey(name):
                    names.Add(name);
                    break;
                case var unknown:
                    Console.Error.WriteLine($"There is no picture \"{unknown}\". ./shots --list names them.");
                    return 2;
            }

        using var assets = Program.OpenAssets();
        using var window = new GameWindow((int)GameWindow.CanvasWidth, (int)GameWindow.CanvasHeight);
        // No names means all pictures. A name given twice is drawn twice, into the same file.
        foreach (string name in names.Count > 0 ? names : [.. _all.Keys])
        {
            string file = Path.Combine(folder, name + ".png");
            Draw(_all[name], window, assets, language, scale, file);
            Console.WriteLine(file);
        }
        UseFreshFolder(); // deletes the data of the last picture
        return 0;
    }

    /// <summary>Begins with an empty data folder, so that no picture changes the player's save or depends on another picture.</summary>
    public static void UseFreshFolder()
    {
        // The process id keeps runs at the same time apart, while all calls within one run clear
        // the same folder. The path must be set before the deletion, which would otherwise hit the
        // folder used until then.
        DataFolder.Path = Path.Combine(Path.GetTempPath(), $"gloamhold-shots-{Environment.ProcessId}");
        if (Directory.Exists(DataFolder.Path))
            Directory.Delete(DataFolder.Path, recursive: true);
    }

    static void Draw(Shot shot, GameWindow window, Assets assets, Language language, float scale, string file)
    {
        // Fractions are cut off: a shot of 720 by 1280 at scale 1.5 becomes 1080 by 1920.
        int width = (int)(shot.Width * scale), height = (int)(shot.Height * scale), canvasHeight = (int)(GameWindow.CanvasHeight * scale);
        Raylib.SetWindowSize(width, Math.Max(height, canvasHeight)); // the window must not be lower, because the canvas and the pen scale with its height
        var canvas = shot.CreateCanvas(assets, language);
        var scene = canvas.Scene;
        using var stage = new Stage(window, canvas, assets);
        shot.Build(stage, canvas, assets);
        // A first step and a first draw make scene and stage ask for what they need, before the
        // two waits below. Without this round, the timed frames could pass while parts are still
        // missing.
        scene.Step(ShotHelpers.FrameTime);
        stage.Draw(); // requests the parts of the interface
        stage.Skins.Finish();
        scene.WaitForBackground(); // waits for the models, so that all figures are there from the first frame on
        // Rounds to whole frames of 1/60 second: .02 seconds are 1.2 frames and so one step, 1
        // second is 60, and 0 skips the loop, as for staged fights, which have already run while
        // being built.
        for (int frames = (int)MathF.Round(shot.Seconds / ShotHelpers.FrameTime); frames > 0; frames--)
        {
            scene.Step(ShotHelpers.FrameTime);
            // Hands the canvas its own pointer position again, so a pointer that the shot has
            // placed stays there.
            canvas.Handle(new() { Pointer = canvas.Pointer }); // moves bars and lists
        }
        stage.Draw();
        stage.Skins.Finish(); // windows may have opened meanwhile
        scene.WaitForBackground();
        // A step of zero seconds lets the scene update after the wait without moving its time on.
        scene.Step(0);
        stage.Draw(file); // by now the window has its new size
        // Here the window was kept at canvas height, so the file has surplus rows below the
        // picture. The file is measured in pixels, hence the factor from points.
        if (height < canvasHeight)
            Crop(file, (int)(width * GameWindow.PixelsPerPoint), (int)(height * GameWindow.PixelsPerPoint));
    }

    /// <summary>
    /// Cuts from the upper left corner and overwrites the same file, so the file must be complete
    /// before this is called.
    /// </summary>
    static void Crop(string file, int width, int height)
    {
        var picture = Raylib.LoadImageFromMemory(".png", File.ReadAllBytes(file));
        Raylib.ImageCrop(ref picture, new(0, 0, width, height));
        GameWindow.Write(picture, file);
    }
}
