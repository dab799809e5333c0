using System.Globalization;

namespace Gloamhold;

// Walking over a floor plan, for whoever draws them.
public sealed partial class GameApplication
{
    const int PlansPerBook = 100;

    string? _beforeTrial; // the hero, as he was

    /// <summary>Makes a table of a drawn plan. The host sets it, where there is something to make it with; what is wrong with a drawing comes as an <see cref="InvalidDataException"/>.</summary>
    public Func<string, byte[]>? ReadPlan { get; set; }

    /// <summary>Lets him walk over a floor plan, alone. At its way down he is at home again, and all is as it was.</summary>
    /// <param name="plan">Its number, or the file in which it is drawn; the folder's name tells the region.</param>
    /// <exception cref="InvalidDataException">There is none, or he is on a layer.</exception>
    public void WalkOver(string plan)
    {
        var (layer, drawn) = int.TryParse(plan, CultureInfo.InvariantCulture, out int number) ? (LayerOf(number), LayerPlan.OfNumber(number)) : (LayerOf(plan), Draw(plan));
        if (drawn is null)
            throw new InvalidDataException("There is no such plan.");
        if (GetGameMap() is { IsTrial: true })
            LeaveGame(false);
        if (IsOut)
            throw new InvalidDataException("He is on a layer.");
        var map = new GameMap(layer, drawn);
        map.Invite();
        Data.SaveUserData();
        Data.Write(atOnce: true);
        _beforeTrial = GetPlayer()!.PackToJsonData(false);
        GoDown();
        GetPlayer()!._uLockDoorKey.data = 1; // nobody is there who would bear it
        GetPlayer()!._uLearnFlag = ulong.MaxValue;
        Stand(map, map.Start);
    }

    LayerPlan? Draw(string file) => ReadPlan is null ? null : new(new CsvReader(file, ReadPlan(file), decode: false), 0);

    /// <summary>A layer on which the plan could be met.</summary>
    static uint LayerOf(int plan) => plan < PlansPerBook ? (uint)Math.Max(1, plan) : First(layer => layer.Book == plan / PlansPerBook);

    static uint LayerOf(string file)
    {
        string? region = Path.GetFileName(Path.GetDirectoryName(Path.GetFullPath(file)));
        return First(layer => layer.Biome == region);
    }

    static uint First(Predicate<MapLevelConfig> fits)
    {
        const uint Plain = MapLevelConfig.DrawnLayers + 1;
        for (uint layer = Plain; layer <= Instance.Data.GetGameConfig()._maxMapLevel; layer++)
            if (fits(new(layer)))
                return layer;
        return Plain;
    }

    /// <summary>The hero as he was before he walked over a floor plan; null if he hasn't.</summary>
    Player? BeforeTrial()
    {
        if (_beforeTrial is not { } before)
            return null;
        _beforeTrial = null;
        Data.Hero = new();
        Data.Hero.Create(before);
        return Data.Hero;
    }
}
