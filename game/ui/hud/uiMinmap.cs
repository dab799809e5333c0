/*
 * Puts one MiniMap into the window when it is laid out; each refresh then sets only the text that
 * names the layer.
 */
namespace Gloamhold;

/// <summary>The map of all that the hero has seen of the layer.</summary>
[Window(eUIGameWndType.eDialogMapType)]
public sealed class uiMinmap : uiGameWnd
{
    readonly Widget _layer = null!, _map = null!;

    public override IEnumerable<(string Name, Action Show)> Samples =>
    [
        ("", static () =>
        {
            Game.EnterGame(5);
            foreach (var block in Game.Run!.Map.Blocks.Where(static block => block.X < 28))
                Game.Run.Map.RevealAround(block.X, block.Y);
            Windows.Show<uiMinmap>();
        }),
    ];

    /// <summary>
    /// Without a current map, the text falls back to the layer that GetMaxMapLev gives.
    /// </summary>
    public override void Refresh() => _layer.Text = Phrases.Layer(Game.GetGameMap()?.Layer ?? Hero.GetMaxMapLev());

    protected override void OnLaidOut() => _map.Add(new MiniMap(whole: true));
}
