/*
 * Runs the packers over small asset files and checks the faults they report and the entries they
 * produce. The tests write sources with Write, pass a Packing to one or more packers, then read
 * its Faults or Entries; both helpers come from PackerTests. The last test goes through Run
 * instead, which reads the assets folder and writes a bundle to disk.
 */
using Gloamhold.Pack;

namespace Gloamhold.Tests;

public sealed class PackTests : PackerTests
{
    /// <summary>
    /// A null fault means the content must pass. The passing rows show that a header and blank
    /// lines are skipped and that marks may change their order between languages, while the failing
    /// ones show that none may be missing.
    /// </summary>
    [Theory]
    [InlineData("texts/a.csv", "7,Yes,是,是,Да", null)]
    [InlineData("texts/a.csv", "id,English,Simplified,Traditional,Russian\n\n7,{0} of <b>{1}</b>,{1}的<b>{0}</b>,{1}的<b>{0}</b>,<b>{0}</b> {1}", null)]
    [InlineData("texts/a.csv", "7,Yes, please,是,是,Да", "texts/a.csv:1: has 5 texts instead of 4")]
    [InlineData("texts/a.csv", "7,Yes,是,,Да", "texts/a.csv:1: Traditional is empty")]
    [InlineData("texts/a.csv", "7,Layer {0},{0}层,層,Этаж {0}", "texts/a.csv:1: Traditional has the marks [] where English has [{0}]")]
    [InlineData("texts/a.csv", "7,<size=9>Yes</size>,是,是,Да", "texts/a.csv:1: Simplified has the marks [] where English has [</size> <size=9>]")]
    [InlineData("texts/a.csv", "7,Yes,是,是,Да\n8,No,否,否,Нет\n7,No,否,否,Нет", "texts/a.csv:3: the id 7 stands twice")]
    [InlineData("texts/a.csv", "yes,Yes,是,是,Да", "texts/a.csv:1: the id \"yes\" is neither a number nor a name")]
    [InlineData("icons.txt", "*disc = M0 0H9V9Z\nsword = blade steel ; *disc@0,0,.5 gold", null)]
    [InlineData("icons.txt", "# swords\nsword = blad steel", "icons.txt:2: there is no shape blad")]
    [InlineData("world/a.region", "biome\tcellar\nbiome cellar # the last one", "world/a.region:2: the biome cellar stands twice")]
    [InlineData("credits.txt", "Alegreya, by Juan Pablo del Peral", "credits.txt: does not name fira sans")]
    public void A_fault_is_named_with_its_place(string file, string content, string? fault)
    {
        // These files give the icon and credit packers valid input, so that a row's own file is
        // the only source of faults. It is written last because the credits.txt row has to replace
        // the good one.
        Write("node_modules/@iconify-json/game-icons/icons.json", """{ "icons": { "blade": { "body": "<path d=\"M0 0H9V9Z\"/>" } } }""");
        Write("package.json", """{ "dependencies": { "@fonts/fira-sans": "1.0.0" } }""");
        Write("credits.txt", "Fira Sans, by Carrois Corporate");
        Write(file, content);
        var packing = Packing();
        // All four packers share one Packing, so Assert.Single also proves that no other packer
        // complained.
        foreach (IPacker packer in new IPacker[] { new TablePacker(new()), new IconPacker(), new WorldPacker(), new CreditPacker() })
            packer.Pack(packing);
        if (fault is null)
            Assert.Empty(packing.Faults);
        else
            Assert.StartsWith("assets/" + fault, Assert.Single(packing.Faults));
    }

    [Fact]
    public void Texts_are_joined_in_the_order_of_their_ids()
    {
        // As text the ids would sort 10, 200, 3, so a packed file that starts with 3 proves they
        // are ordered as numbers. The tilde reads back as a comma, which would otherwise split the
        // column.
        Write("texts/a.csv", "200,Yes,是,是,Да\n3,No,否,否,Нет");
        Write("texts/b.csv", "id,English,Simplified,Traditional,Russian\n10,On~ off,开，关,開，關,Да~ нет");
        var packing = Packing();
        new TextPacker().Pack(packing, []);
        var texts = new Texts(System.Text.Encoding.UTF8.GetString(packing.Entries["texts.csv"]));
        Assert.Equal(["No", "On, off", "Yes"], new[] { "3", "10", "200" }.Select(id => texts[id]));
        Assert.StartsWith("3,", System.Text.Encoding.UTF8.GetString(packing.Entries["texts.csv"]));
    }

    [Fact]
    public void Names_and_references_are_checked_over_the_whole_bundle()
    {
        // An entry is needed by its last name alone, so hit.qoa is found under sounds, and two
        // entries ending in the same name are a fault. The expected list is compared in order,
        // with the clash after the unmet needs.
        var packing = Packing();
        packing.Add("sounds/hit.qoa", []);
        packing.Add("music/hit.qoa", []);
        packing.Offer("text", "7");
        packing.Need("text", "7", "a.xml", 1);
        packing.Need("text", "8", "a.xml", 2);
        packing.Need("entry", "hit.qoa", "a.xml", 3);
        packing.Need("entry", "miss.qoa", "a.xml", 4);
        packing.CheckNeeds();
        Assert.Equal(["a.xml:2: there is no text \"8\"", "a.xml:4: there is no entry \"miss.qoa\"", "music/hit.qoa: has the same last name as sounds/hit.qoa"], packing.Faults);
    }

    [Fact]
    public void Costly_work_is_done_once_for_each_key()
    {
        // The counter's value shows how often Make ran: a second request for a still gives 1, and
        // b gives 2.
        int made = 0;
        byte[] Make() => [(byte)++made];
        Assert.Equal([1], Packing().GetOrMake("a", Make));
        Assert.Equal([1], Packing().GetOrMake("a", Make));
        Assert.Equal([2], Packing().GetOrMake("b", Make));

        // A result made while a fault was reported must not be kept. Otherwise the next request
        // for c would return the empty array instead of running Make and giving 3.
        var faulty = Packing();
        faulty.GetOrMake("c", () =>
        {
            faulty.ReportFault("c", 1, "is wrong");
            return [];
        });
        Assert.Equal([3], Packing().GetOrMake("c", Make));
    }

    [Fact]
    public void A_run_packs_when_something_changed_and_writes_nothing_faulty()
    {
        string bundle = Path.Combine(_folder, "build", "a.bundle");
        // Each call builds a new Run, so what the last run did cannot be remembered in the object.
        IReadOnlyList<string> Run() => new Run([new TablePacker(new())], Path.Combine(_folder, "assets"), bundle).PackIfChanged();

        Write("texts/a.csv", "7,Yes,是,是,Да");
        Assert.Empty(Run());
        var first = File.GetLastWriteTimeUtc(bundle);
        Assert.Empty(Run());
        Assert.Equal(first, File.GetLastWriteTimeUtc(bundle));

        // The faulty run repeats to show that unchanged input still reports its fault, and that
        // the earlier bundle stays untouched.
        Write("texts/a.csv", "7,Yes,是,是,");
        Assert.Equal(["assets/texts/a.csv:1: Russian is empty"], Run());
        Assert.Equal(["assets/texts/a.csv:1: Russian is empty"], Run());
        Assert.Equal(first, File.GetLastWriteTimeUtc(bundle));

        Write("texts/a.csv", "7,Yep,是,是,Да"); // as long as the packed text, so only the contents differ
        Assert.Empty(Run());
        using var assets = Assets.Open(bundle);
        Assert.StartsWith("7,Yep", assets.Text("texts.csv"));
    }
}
