using Gloamhold.Engine;

namespace Gloamhold;

/// <summary>Who has lately beaten the gatekeeper of the layer on which the hero is.</summary>
public sealed class uiOpeners : uiGameWnd
{
    readonly Widget[] _lines = null!;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", () =>
        {
            Game.EnterGame(12);
            Data._dicLevelPlayInfo[12] = [new() { _name = "Tilda Teapot", _uFace = 3, _uFrame = 23, _combat = 4321 }, new() { _name = "Магнус Шнурок", _uFace = 5, _combat = 3987 }];
            Windows.Show(this);
        }),
    ];

    /// <summary>Those whom the world has told of, the last one first.</summary>
    public static IReadOnlyList<PlayerInfo> Here => Game.GetGameMap() is { Race: null } map ? Data._dicLevelPlayInfo.GetValueOrDefault(map.Layer, []) : [];

    public override void Refresh()
    {
        var openers = Here;
        foreach (var (i, line) in _lines.Index())
        {
            line.Active = i < openers.Count;
            if (line.Active)
                RankLines.Show(line, openers[i], (uint)i + 1, GameApplication.GetKMBTxt(openers[i]._combat));
        }
    }
}
