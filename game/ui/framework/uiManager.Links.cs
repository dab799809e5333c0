namespace Gloamhold;

// Opens the links in texts.
public sealed partial class uiManager
{
    const string OpensAtLayer = "1061008", ArenaOpensAtLevel = "1082";

    /// <summary>
    /// Opens a page of the web, or a window by the name of its number. Arguments for the window can follow: "eDialogMail&amp;unread".
    /// Texts can come from other players, so nothing else is opened.
    /// </summary>
    public void Follow(string link)
    {
        if (Uri.TryCreate(link, UriKind.Absolute, out var page) && (page.Scheme == Uri.UriSchemeHttp || page.Scheme == Uri.UriSchemeHttps))
        {
            _game.OpenPage?.Invoke(page);
            return;
        }
        string[] words = link.Split('&');
        bool known = Enum.TryParse(words[0], out eUIGameWndType type);
        if (type is eUIGameWndType.eDialogStoreType or eUIGameWndType.eDialogVip) // both are pages of one store
            (type, words) = (eUIGameWndType.eDialogLayerVipStore, [link, "SubWnd", type == eUIGameWndType.eDialogVip ? "1" : "0"]);
        if (!known || !_byNumber.TryGetValue(type, out var window)
            || type is eUIGameWndType.eDialogLayerEvent or eUIGameWndType.eDialogLayerShop or eUIGameWndType.eDialogLayerEmbed or eUIGameWndType.eDialogLayerAddon)
            return; // the last four belong to meetings on a layer: a link would give away what the hero has to pay for there
        if (Door.IsOpenTo(window))
            ShowDialog(type)?.OnHrefAnalysis(words);
        else
            HintText(type == eUIGameWndType.eDialogArenaType ? ArenaOpensAtLevel : _game.Texts.Format(OpensAtLayer, Door.LayerOf(window)), bad: true);
    }
}
