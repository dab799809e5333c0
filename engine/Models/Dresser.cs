using System.Numerics;

namespace Gloamhold.Engine;

/// <summary>Puts worn items on a model. The result is a single model that begins with the wearer's parts, so the wearer's clips still fit.</summary>
sealed class Dresser(Model wearer)
{
    static readonly Matrix4x4 _mirror = Matrix4x4.CreateScale(-1, 1, 1);

    readonly List<Part> _parts = [.. wearer.Parts];
    readonly List<Piece> _ownPieces = [.. wearer.Pieces], _wornPieces = [];
    readonly Dictionary<string, Socket> _sockets = new(wearer.Sockets);

    public Model Model => new()
    {
        Name = wearer.Name,
        Scale = wearer.Scale,
        Parts = Part.ComputeRestPose(_parts),
        Pieces = [.. _ownPieces, .. _wornPieces],
        Sockets = _sockets,
        Clips = wearer.Clips,
        DefaultItems = wearer.DefaultItems,
        Effects = wearer.Effects,
        HiddenWearerParts = wearer.HiddenWearerParts,
    };

    public void Wear(Socket socket, Model item)
    {
        HideParts(item.HiddenWearerParts);
        int partOffset = _parts.Count - 1; // the item's root becomes the part with the socket; its other parts are added at the end
        var place = Matrix4x4.CreateScale(item.Scale * socket.Size) * socket.Local;
        foreach (var part in item.Parts.Skip(1))
            _parts.Add(new($"{item.Name}/{part.Name}", GetPartIndex(part.Parent), Flip(part.Local) * Place(part.Parent), part.Lag, socket.Mirrored ? -part.Beat : part.Beat));
        foreach (var piece in item.Pieces)
            _wornPieces.Add(piece with { Part = GetPartIndex(piece.Part), Place = (socket.Mirrored ? piece.Place * _mirror : piece.Place) * Place(piece.Part) });
        foreach (var (name, own) in item.Sockets)
            _sockets.TryAdd(name, own with { Part = GetPartIndex(own.Part), Local = Flip(own.Local) * Place(own.Part) });

        int GetPartIndex(int part) => part == 0 ? socket.Part : part + partOffset;
        Matrix4x4 Place(int part) => part == 0 ? place : Matrix4x4.Identity;
        Matrix4x4 Flip(Matrix4x4 local) => socket.Mirrored ? _mirror * local * _mirror : local;
    }

    /// <summary>Removes the wearer's own pieces from the named parts and from all parts below them.</summary>
    void HideParts(IReadOnlyList<string> names)
    {
        if (names.Count == 0)
            return;
        var covered = new bool[wearer.Parts.Count];
        for (int i = 1; i < covered.Length; i++)
            covered[i] = covered[wearer.Parts[i].Parent] || names.Contains(wearer.Parts[i].Name);
        _ownPieces.RemoveAll(piece => covered[piece.Part]);
    }
}
