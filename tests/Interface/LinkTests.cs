/*
 * Checks what following a link does: which window or store page it opens, and which links reach
 * the browser. The constructor first starts the game and enters a sample hero, so each test begins
 * in a running game. One test works a link by pointer or by keys; the others hand the link's text
 * straight to Windows.Follow and then ask Windows what is open.
 */
using System.Numerics;
using System.Text.RegularExpressions;

namespace Gloamhold.Tests;

[Collection("game")]
public sealed class LinkTests : GameTests
{
    public LinkTests()
    {
        _game.BeginAtOnce();
        SampleHero.Enter(_game);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_letter_leads_to_the_pets(bool byKeys)
    {
        var window = WindowSamples.Show("uiAnnounce-words");
        Wait(.5f);
        var text = window.Root.AllParts().Single(static text => text.HasLink);
        if (byKeys)
        {
            // Ten tabs at most, so a text that can't be selected ends in a failed assertion and
            // not in an endless loop.
            for (int i = 0; _game.Canvas.Selected != text && i < 10; i++)
                Press(Key.Tab);
            Press(Key.Enter);
        }
        else
        {
            var place = text.TextRun.Links[0].Boxes[0];
            // The link's box is measured from the corner of its text, so that corner is added to
            // get the place for the pointer.
            _game.Input.Pointer = new Vector2(text.Box.X, text.Box.Y) + place.Centre;
            _game.Input.Down = true;
            Wait(0);
            _game.Input.Down = false;
            Wait(0);
        }
        Assert.True(_game.Windows.IsOpen<uiPet>());
    }

    /// <summary>Follows all links in the game's own texts, in all languages.</summary>
    [Fact]
    public void Each_link_leads_somewhere()
    {
        _game.GetPlayer()!._uMaxMapLevel.data = 600;
        var links = Regex.Matches(_game.Assets.Text("texts.csv")!, "<a href=([^>]*)>").Select(static link => link.Groups[1].Value).Distinct().ToArray();
        Assert.NotEmpty(links);
        foreach (string link in links)
        {
            _game.Windows.Follow(link);
            Assert.True(_game.Windows.HasDialog(), link);
            // The next link would pass with a dialog left over from this one, so they are closed
            // until none is open.
            while (_game.Windows.Dialog is { } open)
                open.Close();
        }
    }

    /// <summary>Texts can come from a server, so their links are not trusted.</summary>
    [Theory]
    [InlineData("https://gloamhold.example/news?a=b&c", true)]
    [InlineData("http://gloamhold.example", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("nonsense&1", false)]
    [InlineData("eDialogLayerEmbed", false)] // belongs to an event for which the hero has to pay
    public void Only_pages_of_the_web_reach_the_browser(string link, bool opens)
    {
        var opened = new List<Uri>();
        _game.OpenPage = opened.Add;
        _game.Windows.Follow(link);
        // new Uri is reached just for links that should open; for one such as nonsense&1 it would
        // throw.
        Assert.Equal(opens ? [new Uri(link)] : [], opened);
        Assert.False(_game.Windows.HasDialog());
    }

    [Theory, InlineData("eDialogStoreType", 0), InlineData("eDialogVip", 1)]
    public void Links_to_former_shops_lead_to_their_page_of_the_store(string link, int page)
    {
        _game.Windows.Follow("eDialogLayerVipStore&SubWnd&2"); // the page that was open last
        _game.Windows.Follow(link);
        Assert.True(_game.Windows.IsOpen<uiVipStore>());
        Assert.Equal(page, _game.Windows.Of<uiVipStore>().Root.AllParts().OfType<Tab>().ToList().FindIndex(static tab => tab.On));
    }

    /// <summary>Every player is told of the days with a cheaper summon, even if his hero can't summon yet.</summary>
    [Theory, InlineData(49, false), InlineData(50, true)]
    public void A_link_leads_to_a_page_but_through_no_closed_door(uint layer, bool opens)
    {
        _game.GetPlayer()!._uMaxMapLevel.data = layer;
        _game.Windows.Follow("eDialogSlotType&SubWnd&1");
        Assert.Equal(opens, _game.Windows.IsOpen<uiSlot>());
        // At 49 the window stays shut and its first tab stays on too, so the link must not have
        // turned the page of the closed window.
        Assert.Equal(opens ? 1 : 0, _game.Windows.Of<uiSlot>().Root.AllParts().OfType<Tab>().ToList().FindIndex(static tab => tab.On));
    }
}
