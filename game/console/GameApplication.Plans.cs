using System.Globalization;

namespace Gloamhold;

// Lets somebody who draws a floor plan try it out.
public sealed partial class GameApplication
{
    const int PlansPerBook = 100;

    string? _heroBeforeTrial; // the hero as JSON, as he was before he tried out a floor plan

    /// <summary>Converts the file of a drawn floor plan to a table, or throws an <see cref="InvalidDataException"/> if the drawing is wrong. The host sets it, if it can do that.</summary>
    public Func<string, byte[]>? ReadPlan { get; set; }

    /// <summary>Lets the hero try out a floor plan without monsters. At its way down he returns home, and everything is as before.</summary>
    /// <param name="plan">The number of the plan, or the file with its drawing. The file's folder is named after the region.</param>
    /// <exception cref="InvalidDataException">There is no such plan, or the hero is on a layer.</exception>
    public void TryFloorPlan(string plan)
    {
        var (layer, drawn) = int.TryParse(plan, CultureInfo.InvariantCulture, out int number) ? (LayerOf(number), LayerPlan.OfNumber(number)) : (LayerOf(plan), ReadDrawing(plan));
        if (drawn is null)
            throw new InvalidDataException("There is no such plan.");
        if (GetGameMap() is { IsTrial: true })
            LeaveGame(bDead: false);
        if (IsHeroAway)
            throw new InvalidDataException("He is on a layer.");
        var map = new GameMap(layer, drawn);
        map.ChooseMeeting();
        Data.SaveUserData();
        Data.Write(atOnce: true);
        _heroBeforeTrial = GetPlayer()!.PackToJsonData(bSynch: false);
        EnterDungeon();
        GetPlayer()!._uLockDoorKey.data = 1; // there are no monsters that could drop the key
        GetPlayer()!._uLearnFlag = ulong.MaxValue; // no lessons
        StartExpedition(map, map.Start);
    }

    LayerPlan? ReadDrawing(string file) => ReadPlan is null ? null : new(new CsvReader(file, ReadPlan(file), decode: false), turn: 0);

    /// <summary>Returns a layer on which the plan can occur. Plans below 100 are drawn for the layer of the same number.</summary>
    static uint LayerOf(int plan) => plan < PlansPerBook ? (uint)Math.Max(1, plan) : FindLayer(layer => layer.Book == plan / PlansPerBook);

    static uint LayerOf(string file)
    {
        string? region = Path.GetFileName(Path.GetDirectoryName(Path.GetFullPath(file)));
        return FindLayer(layer => layer.Biome == region);
    }

    static uint FindLayer(Predicate<MapLevelConfig> fits)
    {
        const uint FirstPlainLayer = MapLevelConfig.DrawnLayers + 1;
        for (uint layer = FirstPlainLayer; layer <= Instance.Data.GetGameConfig()._maxMapLevel; layer++)
            if (fits(new(layer)))
                return layer;
        return FirstPlainLayer;
    }

    /// <summary>Restores the hero as he was before he tried out a floor plan. Returns null if he did not.</summary>
    Player? RestoreHeroAfterTrial()
    {
        if (_heroBeforeTrial is not { } before)
            return null;
        _heroBeforeTrial = null;
        Data.Hero = new();
        Data.Hero.Create(before);
        return Data.Hero;
    }
}
