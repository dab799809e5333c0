using SkiaSharp;

namespace Gloamhold.Engine;

/// <summary>A layer of an icon: a shape in a square of 512, its place and its materials.</summary>
sealed record IconLayer(string Path, Material[] Materials)
{
    const float Margin = .045f; // relative to the icon's size; leaves room for the outline and the shadow

    public float X { get; init; }
    public float Y { get; init; }
    public float Scale { get; init; } = 1;
    public float Turn { get; init; }
    public bool Open { get; init; }
    public Material? Hole { get; init; }
    public float Bevel { get; init; } = 1;

    /// <summary>Reads "shape[@dx,dy,scale,degrees] material[,material] [option]".</summary>
    /// <exception cref="FormatException">The text is faulty; the message says why.</exception>
    public static IconLayer Read(string text, Dictionary<string, string> shapes)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length < 2)
            throw new FormatException($"the layer \"{text.Trim()}\" needs a shape and a material");
        var (shape, place) = ReadPlace(words[0]);
        var layer = new IconLayer(shapes.GetValueOrDefault(shape) ?? throw new FormatException($"there is no shape {shape}"), [.. words[1].Split(',').Select(MaterialOf)])
        {
            X = place.X,
            Y = place.Y,
            Scale = place.Scale,
            Turn = place.Turn,
        };
        foreach (string option in words.Skip(2))
            layer = option.Split(':') switch
            {
                ["open"] => layer with { Open = true },
                ["hole", var material] => layer with { Hole = MaterialOf(material) },
                ["bevel", var factor] => layer with { Bevel = Number(factor) },
                _ => throw new FormatException($"there is no option {option}"),
            };
        return layer;
    }

    /// <summary>Reads "name[@dx,dy,scale,degrees]".</summary>
    public static (string Name, (float X, float Y, float Scale, float Turn) Place) ReadPlace(string text)
    {
        string[] parts = text.Split('@');
        float[] place = parts.Length < 2 ? [] : [.. parts[1].Split(',').Select(Number)];
        return (parts[0], (place.ElementAtOrDefault(0), place.ElementAtOrDefault(1), place.Length > 2 ? place[2] : 1, place.ElementAtOrDefault(3)));
    }

    static float Number(string text) => AssetNumber.TryRead(text, out float number) ? number : throw new FormatException($"{text} is not a number");

    static Material MaterialOf(string name) => Material.TryGet(name, out var material) ? material : throw new FormatException($"there is no material {name}");

    /// <summary>Returns the layer for an icon of this size in pixels.</summary>
    public ReliefLayer ForSize(int size) => new(canvas => Draw(canvas, size), Materials) { Open = Open, Hole = Hole, Bevel = Bevel };

    void Draw(SKCanvas canvas, int size)
    {
        canvas.Translate(size / 2f, size * .494f); // a little high: the shadow needs room
        canvas.Scale(size * (1 - 2 * Margin) / 512);
        canvas.Translate(X, Y);
        canvas.RotateDegrees(Turn);
        canvas.Scale(Scale);
        canvas.Translate(-256, -256);
        using var path = SKPath.ParseSvgPathData(Path);
        path.FillType = SKPathFillType.Winding;
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        canvas.DrawPath(path, paint);
    }
}
