namespace Gloamhold.Engine;

/// <summary>The painted pictures of the interface: parts of the skin, and icons by size. They are painted on all cores when first needed, and cached on disk.</summary>
/// <param name="icons">The recipes for the icons.</param>
/// <param name="folder">The folder of the disk cache; null for none.</param>
/// <param name="assets">Picture files, which can replace any icon or part of the skin. The icon "fox" is "fox.png", or else its recipe, or else "fox.portrait".</param>
public sealed class Skins(IconBook icons, string? folder = null, Assets? assets = null)
{
    const string PictureExtension = ".png", PortraitExtension = ".portrait";
    const int StableFrames = 12; // frames that a new scale must last before pictures are painted for it

    readonly PictureCache? _diskCache = folder is null ? null : new(folder, icons.Hash);
    readonly List<Task> _tasks = [];
    readonly Queue<string> _paintAhead = new();
    Dictionary<PictureKey, Painting> _pictures = [], _oldPictures = [];
    float _newScale;
    int _newScaleFrames, _assetChanges;
    bool _unsaved;

    sealed class Painting
    {
        public volatile Picture? Done;
        public Picture? StandIn;
    }

    /// <summary>The names of all parts of the skin.</summary>
    public static IEnumerable<string> Names => SkinBook.Parts.Keys;

    /// <summary>The pixels per canvas unit for which pictures are painted; 0 before the first frame.</summary>
    public float Scale { get; private set; }

    /// <summary>True if all parts of the skin are painted and cached, also those that no window has needed yet.</summary>
    public bool Complete => _paintAhead.Count == 0 && _tasks.Count == 0 && !_unsaved;

    public static bool Has(string name) => SkinBook.Parts.ContainsKey(name);

    /// <summary>Waits until all requested pictures are painted, as for a screenshot or a test.</summary>
    public void Finish()
    {
        Task.WaitAll(_tasks);
        _tasks.Clear();
    }

    /// <summary>Called each frame with the window's scale.</summary>
    internal void UpdateScale(float scale)
    {
        _newScaleFrames = scale == _newScale ? _newScaleFrames + 1 : 0;
        _newScale = scale;
        if (scale == Scale ? assets is not null && assets.ChangeCount != _assetChanges : Scale == 0 || _newScaleFrames >= StableFrames) // after a change of the assets, or for a new scale that has lasted
        {
            PaintFor(scale);
            return;
        }
        _tasks.RemoveAll(static work => work.IsCompleted);
        if (_tasks.Count > 0)
            return;
        _oldPictures.Clear();
        if (_paintAhead.TryDequeue(out string? next)) // while nothing else needs painting, the rest of the skin is painted, so that windows open complete
            Skin(next, grey: false);
        else if (_unsaved)
            Save();
    }

    internal Picture? Skin(string name, bool grey, Mood mood = Mood.Night) =>
        Find(new(name, Size: 0, grey, mood != Mood.Night && SkinBook.Parts.TryGetValue(name, out var part) && part.HasMoods ? mood : Mood.Night));

    internal Picture? Icon(string name, int pixels, bool grey)
    {
        var key = new PictureKey(name, pixels, grey);
        return _newScale == Scale || _pictures.ContainsKey(key) ? Find(key) : FindSimilar(key); // nothing is painted while the window is being resized
    }

    /// <summary>Converts a length in canvas units to whole pixels. Half a pixel is rounded up, even if a rounding error has made it slightly less.</summary>
    internal int PixelsOf(float units) => (int)(units * Scale + .51f);

    void PaintFor(float scale)
    {
        (Scale, _assetChanges) = (scale, assets?.ChangeCount ?? 0);
        (_oldPictures, _pictures) = (_pictures, []);
        foreach (var (key, picture) in _diskCache?.Load(scale) ?? [])
            if (FileOf(key) is null)
                _pictures[key] = new() { Done = picture };
        _paintAhead.Clear();
        foreach (string name in Names)
            _paintAhead.Enqueue(name);
    }

    /// <summary>Returns a picture. Until it is painted, returns a similar one, or null if there is none.</summary>
    Picture? Find(PictureKey key)
    {
        if (!_pictures.TryGetValue(key, out var painting))
            _pictures[key] = painting = Start(key);
        return painting.Done ?? painting.StandIn;
    }

    Painting Start(PictureKey key)
    {
        var painting = new Painting();
        if (key.Grey && _pictures.TryGetValue(key with { Grey = false }, out var coloured) && coloured.Done is { } picture)
        {
            painting.Done = picture.Grey();
            return painting;
        }
        painting.StandIn = FindSimilar(key) ?? FindSimilar(key with { Mood = Mood.Night });
        float scale = Scale;
        _tasks.Add(Task.Run(() =>
        {
            try
            {
                painting.Done = Paint(key, scale);
            }
            catch (Exception fault)
            {
                Log.Error($"The picture {key.Name} can't be painted", fault);
            }
        }));
        _unsaved = true;
        return painting;
    }

    /// <summary>Returns the same picture in another size or scale; null if there is none.</summary>
    Picture? FindSimilar(PictureKey key)
    {
        foreach (var pictures in new[] { _pictures, _oldPictures })
            foreach (var (other, painting) in pictures)
                if (other.Name == key.Name && other.Grey == key.Grey && other.Mood == key.Mood && other.Size > 0 == key.Size > 0 && painting.Done is { } near)
                    return near;
        return null;
    }

    Picture Paint(PictureKey key, float scale)
    {
        Picture picture;
        if (FileOf(key) is { } name && assets?.Bytes(name) is { } data && Picture.Read(data, key.Size) is { } read)
            picture = read;
        else if (key.Size > 0)
        {
            if (!icons.Has(key.Name))
                Log.Warn($"There is no icon \"{key.Name}\"");
            picture = icons.Paint(icons.Has(key.Name) ? key.Name : IconBook.Missing, key.Size);
        }
        else
        {
            if (!Has(key.Name))
                Log.Warn($"There is no part \"{key.Name}\" of the skin");
            picture = SkinBook.Parts[Has(key.Name) ? key.Name : "missing"].Paint(scale, key.Mood);
        }
        return key.Grey ? picture.Grey() : picture;
    }

    /// <summary>Returns the name of the file that holds a picture; null if the picture is painted instead.</summary>
    string? FileOf(PictureKey key) => key.Name.EndsWith(PictureExtension) ? key.Name
        : key.Size == 0 ? null
        : assets?.Has(key.Name + PictureExtension) == true ? key.Name + PictureExtension
        : icons.Has(key.Name) ? null : key.Name + PortraitExtension;

    void Save()
    {
        _unsaved = false;
        if (_diskCache is null)
            return;
        float scale = Scale;
        var done = _pictures.Where(p => p.Value.Done is not null && FileOf(p.Key) is null).Select(p => (p.Key, p.Value.Done!)).ToArray();
        _tasks.Add(Task.Run(() => _diskCache.Save(scale, done)));
    }
}
