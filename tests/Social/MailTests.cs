/*
 * Follows mails from sending to deletion, and announcements from the server to the screen. Most
 * mails are sent by the hero to himself with SendMail, and Take empties them and reports what
 * arrived at once. With a server connected, gifts can depend on its answer, so the test there has
 * to run frames through Until before it can count them. Game and hero are made anew for each test,
 * and Dispose ends the game.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public sealed class MailTests : IDisposable
{
    const uint Gear = 111001;

    readonly RealGame _game = new();
    readonly Player _hero = new();

    public MailTests()
    {
        _game.Data.Hero = _hero;
        _hero.Create(null);
        _game.Game.Windows.Show<uiNotify>();
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void All_mails_are_emptied_as_far_as_there_is_room_and_only_those_are_thrown_away()
    {
        _hero.SendMail(_eLocalMailID.Gifts, title: 81031, content: 81032); // a mail without a gift
        _hero.SendMail(_eLocalMailID.SlotRefund, title: 1748, content: 1749, new CItemInfo(Resource.Gems, 50));
        _hero.SendMail(_eLocalMailID.WeekCardReturn, title: 1536, content: 1537, new CItemInfo(Gear, 2));
        _hero.SendMail(_eLocalMailID.Energy, title: 981005, content: 981006, new CItemInfo(Resource.Gems, 7));
        // The mails don't stand in the order of sending: the gear was sent third, but its mail,
        // number 12, comes last.
        Assert.Equal([0u, 16, 15, 12], _hero.Mailbox.Select(static mail => mail._uID));
        // Leaves a single free slot, too little for the two pieces of gear, while gems need no
        // slot.
        while (_hero.GetItemPackage().GetEmptySlotAmount() > 1)
            _hero.GetItemPackage().CreateNewItem(102001, 1, out _);

        long gems = _hero.GetGem();
        // The gems of two mails, 50 and 7, are reported as one gift.
        Assert.Equal([(Resource.Gems, 57)], Take(_hero.Mailbox));
        Assert.Empty(Take(_hero.Mailbox));
        _hero.DeleteReadMails();
        // A mail is emptied completely or not at all: one piece of gear would have fitted, but the
        // hero has none, and the mail still counts as not emptied.
        Assert.Equal((gems + 57, 0, true), (_hero.GetGem(), _hero.GetItemAmount(Gear), _hero.HasNeverGetItemMail()));
        Assert.Equal([12u], _hero.Mailbox.Select(static mail => mail._uID));

        // The later time puts the next mail before the one that is left.
        _game.Game.SetServerTime(5000);
        _hero.SendMail(_eLocalMailID.RuledExchange, title: 1748, content: 1749);
        Assert.Equal([1u, 12], _hero.Mailbox.Select(static mail => mail._uID)); // the newest first

        _hero.SendMail(_eLocalMailID.SlotRefund, title: 1748, content: 1749, new CItemInfo(Resource.Gems, 5)); // an earlier mail of this kind was deleted
        Assert.Equal(5, Assert.Single(Take(_hero.Mailbox)).Count);

        _hero.SendMail(_eLocalMailID.Gifts, title: 81031, content: 81032, new CItemInfo(Gear, 1));
        _hero.GetItemPackage().DelItem(102001, 1); // room for one of the two gifts
        // Two slots are free now. The older mail fills them with its two pieces; had the newer one
        // come first, its single piece would have been taken instead.
        Assert.Equal(2, Assert.Single(Take(_hero.Mailbox)).Count); // the oldest mail comes first
    }

    /// <summary>If a mail contains a pack of the store, the item's count is the id of the pack.</summary>
    [Fact]
    public void A_mail_with_a_store_pack_shows_and_brings_everything_in_the_pack()
    {
        var pack = _game.Data.GetGiftBoxByProductID("iap_gems_5dollar")!;
        _hero.SendMail(_eLocalMailID.Gifts, title: 81031, content: 81032, new CItemInfo(42, (int)pack._id), new CItemInfo(Resource.Gems, 5));
        var mail = Assert.Single(_hero.Mailbox);
        // The pack replaces the title and the text that were given to SendMail.
        Assert.Equal((pack.GetName(), pack.Description), (mail.GetTitle(), mail.GetContent()));
        var (gems, inside) = (_hero.GetGem(), _hero.GetGifts(mail));
        // The 5 gems of the mail are added to those of the pack. Single fails if they were listed
        // apart.
        Assert.Equal(_hero.GetGifts(pack)[0]._nItemNum + 5, inside.Single(static gift => gift._uItemID == Resource.Gems)._nItemNum);
        Assert.Equal(inside.Select(static gift => (gift._uItemID, gift._nItemNum)), Take([mail]));
        Assert.Equal(inside[0]._nItemNum, _hero.GetGem() - gems);
    }

    [Fact]
    public void A_mail_shows_its_sender_or_else_the_post_snail()
    {
        _hero.SendMail(_eLocalMailID.SlotRefund, title: 1748, content: 1749);
        Assert.Equal("pim", Assert.Single(_hero.Mailbox).SenderIcon);
        // This letter and the next have the same id, so the sender here follows from the title.
        Assert.Equal("berta", new CMailData { _uID = 500, _uTitleID = 292000007 }.SenderIcon);
        Assert.Equal("postsnail", new CMailData { _uID = 500, _strTitle = "Hello" }.SenderIcon);
    }

    [Fact]
    public void Mails_and_announcements_of_the_server_come_once()
    {
        var wire = new Wire(_game.Game.Assets);
        using var server = new FaultyServer(wire, new(wire));
        // Each request gets this same answer, so the mail and its reward arrive again and again
        // but may count only once. Some entries are broken on purpose: of the reward "1_20;5;2_x"
        // only the 20 gems remain, and of the mail list only the letter 101.
        server.AlterAnswer = _ => FaultyServer.AnswerWith(wire.Pack(Json.ParseObject(
            """
            {"result":"success","servertime":5000,"maillist":[{"id":"101","strtitle":"Hello;a;b;c","reward":"1_20;5;2_x"},{"id":"7","reward":"1_999"},8],"reward":[{"id":"101","reward":"1_30"},{"id":"55"},{}],
            "arrAnance":[{"uID":1,"title":"One;a;b;c","endmaplevel":9,"endtime":9000000},{"uID":2,"title":"Two;a;b;c","cnt":1,"endmaplevel":9,"endtime":9000000},{"uID":3,"endmaplevel":9,"endtime":5000},{"uID":4,"startmaplevel":5,"endmaplevel":9,"endtime":9000000}]}
            """)));
        _game.Game.Connect(server);
        _game.Game.Network!.RequestWorldConifg();
        Until(() => _hero.Mailbox.Any());
        var letter = Assert.Single(_hero.Mailbox);
        Assert.Equal(("Hello", 20), (letter.GetTitle(), letter._ListReward.Single()._nItemNum));
        long gems = _hero.GetGem();
        _hero.SendMail(_eLocalMailID.SlotRefund, title: 1748, content: 1749, new CItemInfo(Resource.Gems, 50));
        List<CItemInfo>? got = null;
        _hero.TakeMails(_hero.Mailbox, gifts => got = gifts);
        // The first request is still on its way, so its mails can't be taken again, and Take
        // returns nothing.
        Assert.Empty(Take(_hero.Mailbox)); // a second, impatient click
        Until(() => got is not null);
        // 50 from the hero's own mail and 30 from the server's answer. The 20 in the letter were
        // only an announcement; what the answer says is paid.
        Assert.Equal((Resource.Gems, 80), Assert.Single(got!.Select(static gift => (gift._uItemID, gift._nItemNum)))); // the gifts of all mails together
        // Runs for one more second, in which a gift paid twice would show in the gems.
        for (int frame = 0; frame < 30; frame++)
            _game.Game.Frame(1 / 30f);
        Assert.Equal(gems + 80, _hero.GetGem());

        var window = _game.Game.Windows.Of<uiAnnounce>();
        // Number 3 ends at 5000, exactly the server's time, and is already over. Number 4 begins
        // at a layer that the new hero has not reached. Showing an announcement makes way for the
        // next.
        foreach (uint expected in (uint[])[1, 2])
        {
            Assert.Equal(expected, _game.Data.GetShowAnnounce()?._uID);
            window.ShowAnnouncement(_game.Data.GetShowAnnounce()!);
        }
        Assert.Null(_game.Data.GetShowAnnounce());
        _game.Data._ListShowAnnounce.Clear(); // as after a restart
        _game.Game.Texts.Language = Language.Russian; // the player has changed the language since
        Assert.Equal("c", _game.Data.GetShowAnnounce()?.GetTitle());
        _game.Data._ListShowAnnounce.Add(1);
        // Number 2 does not return, although the list was cleared: its "cnt" of 1 is used up, and
        // this is remembered elsewhere.
        Assert.Null(_game.Data.GetShowAnnounce());

        void Until(Func<bool> done) => Patience.Until(done, () =>
        {
            _game.Game.Frame(1 / 30f);
            _game.Game.Network.WaitForAnswers();
        });
    }

    /// <summary>Takes the gifts from mails, and returns those that the hero got at once.</summary>
    (uint Thing, int Count)[] Take(IEnumerable<CMailData> mails)
    {
        (uint, int)[] got = [];
        // The function may be called only later, when a server has answered. Until then the result
        // stays empty.
        _hero.TakeMails(mails, gifts => got = [.. gifts.Select(static gift => (gift._uItemID, gift._nItemNum))]);
        return got;
    }
}
