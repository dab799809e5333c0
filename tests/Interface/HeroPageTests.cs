/*
 * Checks the pages about the hero by setting his state directly, opening a window and comparing
 * what it shows, or what the hero holds after a click. The constructor begins a game and keeps its
 * hero in a field; some tests enter a sample hero instead. Input and changes of state reach the
 * screen only as the game runs, so the tests wait between a step and its check. The helper at the
 * end of the tests about builds presses a button by its label, and waits first so that a question
 * accepts the click.
 */
using static Gloamhold.eRoleAttr;

namespace Gloamhold.Tests;

/// <summary>The pages about the hero: his attributes, talents, name, builds and artifacts.</summary>
[Collection("game")]
public sealed class HeroPageTests : GameTests
{
    readonly Player _hero;

    public HeroPageTests() => _hero = _game.BeginAtOnce();

    [Theory]
    [InlineData(eRAHuntAddonPercent, .2f, "170/300%")]
    [InlineData(eRAHuntAddonPercent, 9, "300% max")]
    [InlineData(eRADuntRate, .9f, "60% max")]
    [InlineData(eRAHitRatePercent, .03f, "98%")]
    [InlineData(eRAFireDef, 110, "110 (25/70%)")]
    [InlineData(eRAToxicDef, 9000, "9000 (70% max)")]
    [InlineData(eRAStrAttrVal, 5, null)] // shown further below, with its effects
    public void Attributes_are_shown_as_a_fight_counts_them(eRoleAttr kind, float value, string? told)
    {
        // The template has one line with five named parts, and ShowAbilities makes a cell from it
        // for each attribute it shows. The test reads only the parts "name" and "val".
        var list = (ListView)new Hand().Open("""<list name="list" at="tl 0 0 300 900"><node name="attr" at="300 30"><txt name="icon"/><txt name="name"/><txt name="val"/><txt name="way"/><txt name="gain"/></node></list>""")["list"];
        _hero.GetAttr()._arrAttrVal[(int)kind] = value;
        list.ShowAbilities(_hero);
        // An attribute without a line gives null here, which is what the row for strength expects.
        // For a capped value the cap is told: a rate of .9 appears as "60% max", not as 90%.
        Assert.Equal(told, list.Visible.Select(static line => line.Cell).SingleOrDefault(line => line["name"].Text == RoleAttr.GetAttrName(kind))?["val"].Text);
    }

    [Theory]
    [InlineData("Keep", 3)]
    [InlineData("No", 0)]
    public void Attribute_points_count_only_after_the_player_has_confirmed_them(string answer, int given)
    {
        var hero = SampleHero.Enter(_game);
        hero._uLeaveAttrPoints.data = 4;
        var (window, power, strength) = (_game.Windows.Show<uiPlayerInfo>(), hero.GetFightVaule(), hero.GetStrengthVal());
        Button add = (Button)window.Root.Find("Point0/add")!, back = (Button)window.Root.Find("Point0/dec")!;
        // Five clicks meet only four points, so the last one must do nothing. One click back then
        // leaves three points given and one free.
        for (int times = 0; times < 5; times++)
            add.Click();
        Wait();
        back.Click();
        Wait();
        Assert.Equal((power, strength, 4u), (hero.GetFightVaule(), hero.GetStrengthVal(), hero._uLeaveAttrPoints.data));
        Assert.Contains(window.Root.VisibleParts(), static widget => widget.Text == "Points to give: 1");

        // The forecast must be made before the answer. Afterwards the three points would already
        // be part of the hero and would be counted twice.
        var foreseen = hero.PreviewAttributes((eRAStrAttrVal, (uint)given));
        window.Close();
        // Closing the page with points given raises the question. "Keep" makes strength grow by 3
        // and leaves 1 point; "No" leaves strength alone and all 4 points free.
        Click(_game.Windows.Of<uiTip>(), answer);
        Assert.Equal((strength + given, 4u - given), (hero.GetStrengthVal(), hero._uLeaveAttrPoints.data));
        Assert.Equal(Enum.GetValues<eRoleAttr>().Where(static kind => kind < eRAMax).Select(foreseen.GetVal), Enum.GetValues<eRoleAttr>().Where(static kind => kind < eRAMax).Select(hero.GetAttr().GetVal));
    }

    /// <summary>On a fast screen the hero's attributes are calculated some frames after the click that changes them.</summary>
    [Fact]
    public void The_heros_page_shows_his_new_power_without_another_click()
    {
        var hero = SampleHero.Enter(_game);
        var window = _game.Windows.Show<uiPlayerInfo>();
        Wait();
        ulong before = hero.GetFightVaule();
        hero.MountArtifact(null);
        // The windows are told of the change once, while the new power may still be missing. The
        // 30 short frames add up to .03 seconds, in which the page has to catch up by itself.
        _game.Windows.Changed(); // as a click does
        for (int frame = 0; frame < 30; frame++)
            _game.Frame(.001f);
        Assert.NotEqual(before, hero.GetFightVaule());
        Assert.Contains(window.Root.VisibleParts(), widget => widget.Text == $"{hero.GetFightVaule()}");
    }

    [Fact]
    public void A_talent_replaces_a_skill_as_soon_as_the_hero_knows_both()
    {
        const uint HeartySwing = 1, Broom = 3, SpringCleaning = 1_005_301, Bonfire = 1_205_201;
        _hero._uLevel.data = 60;
        _hero.GetPlayerSkill().LearnSkill(SpringCleaning);
        // Knowing only the replacement changes nothing yet: the old name stays until the hero has
        // learned the talent too.
        Assert.Contains("Broom Spin", Names());
        Assert.True(_hero.Learn(Broom));
        Assert.Contains("Spring Cleaning", Names());
        Assert.DoesNotContain("Broom Spin", Names());

        Assert.NotEqual(SkillLack.Alternative, LackOfBonfire());
        Assert.True(_hero.Learn(HeartySwing)); // excludes the skill that Bonfire replaces
        Assert.Equal(SkillLack.Alternative, LackOfBonfire());

        SkillLack LackOfBonfire() => _hero.GetPlayerSkill().FindLack(SkillData.GetGroundID(Bonfire), 60);
        IEnumerable<string> Names() => _game.Windows.Show<uiSkill>().Root.VisibleParts().Select(static widget => widget.Text);
    }

    [Theory]
    [InlineData("Ada", true)]
    [InlineData("Ада小", true)]
    [InlineData("Ada 2", false)]
    [InlineData("Ada🦔", false)] // no font has this emoji
    public void The_hero_takes_only_a_name_that_can_be_read(string name, bool taken)
    {
        var field = _game.Windows.Show<uiRename>().Root.AllParts().OfType<TextField>().Single();
        field.Text = name;
        field.Finished!(name);
        Assert.Equal(taken ? name : _game.Texts["@hero"], _hero.GetName());
    }

    /// <summary>The hero already has a name, so the next one costs gems.</summary>
    [Theory, InlineData("Ada"), InlineData("")]
    public void A_random_name_gives_way_to_one_that_the_player_types(string typed)
    {
        var window = _game.Windows.Show<uiRename>();
        _hero.GetReward(Resource.Gems, 1000, "test");
        _hero.SetName("Eve");
        window.Refresh();
        Click(window, _game.Texts["@surpriseMe"]);
        var field = window.Root.AllParts().OfType<TextField>().Single();
        string offered = field.Hint;
        Wait(1);
        (_game.Input.Pointer, _game.Input.Down) = (field.Box.Centre with { Y = field.Box.Y - 10 }, true); // a click on plain ground doesn't leave the field
        Wait(.1f);
        _game.Input.Down = false;
        _game.Input.Typed = typed;
        Wait();
        // The argument is empty in both cases, so "Ada" can only come from what was typed into the
        // field. If nothing was typed, the offered name, which the field shows as its hint, is
        // taken.
        field.Finished!("");
        Assert.Equal(typed is "" ? offered : typed, _hero.GetName());
    }

    [Fact]
    public void A_name_that_was_refused_after_a_click_can_be_corrected_at_once()
    {
        var window = _game.Windows.Show<uiRename>();
        Wait(1);
        _game.Input.Typed = "Ada 2";
        Wait();
        (_game.Input.Pointer, _game.Input.Down) = (window.Root.Buttons().Single(static button => button.Skin == "green").Box.Centre, true);
        Wait(.1f);
        _game.Input.Down = false;
        Wait(.1f);
        // No click on the field comes before this letter. It arrives behind "Ada 2" only if the
        // field has the focus again after the refusal.
        _game.Input.Typed = "b";
        Wait();
        Assert.Equal((true, "Ada 2b"), (_game.Windows.IsOpen<uiRename>(), window.Root.AllParts().OfType<TextField>().Single().Text));
    }

    [Fact]
    public void Entering_the_heros_current_name_again_costs_nothing()
    {
        _hero.SetName("Ada");
        _hero.GetReward(Resource.Gems, 1000, "test");
        // Counted after the reward, so that the price of a name would be the only difference. The
        // gems also make sure that a free name isn't just one the hero couldn't pay for.
        long gems = _hero.GetGem();
        var window = _game.Windows.Show<uiRename>();
        var field = window.Root.AllParts().OfType<TextField>().Single();
        field.Text = "Ada";
        field.Finished!("Ada");
        Assert.Equal((gems, false), (_hero.GetGem(), _game.Windows.IsOpen<uiRename>()));
    }

    [Theory]
    [InlineData("Mage", "Mage", 10)]
    [InlineData("Fire mage", "1", 0)]
    [InlineData("Mage🦔", "1", 0)]
    [InlineData("1", "1", 0)] // the build already has this name
    public void A_build_goes_by_a_name_that_can_be_read_and_is_paid_once(string typed, string name, int price)
    {
        // A build kept in this place is called "1", the name that the refused rows expect to find
        // unchanged.
        _hero.KeepSnapshot(0);
        long gems = _hero.GetGem();
        var window = _game.Windows.Of<uiSnapshotName>();
        window.Ask(_hero._arrSnapshot[0]);
        var field = _game.Canvas.Focus!;
        field.Text = typed;
        field.Finished!(typed);
        Assert.Equal((name, gems - price), (_hero._arrSnapshot[0]._name, _hero.GetGem()));
    }

    [Fact]
    public void The_first_build_is_free_and_saves_the_heros_changes_without_a_question()
    {
        var window = _game.Windows.Show<uiSnapshot>();
        Assert.Single(_hero._arrSnapshot);
        _hero.ResetAttrPoint();
        Click(window, "Keep as I am now");
        // The test answers no question, so the build matches the hero only if the click saved him
        // directly.
        Assert.False(_hero.HasChangedSince(0));
    }

    [Fact]
    public void The_player_can_cancel_the_switch_to_another_build()
    {
        (_hero._uLevel.data, _hero._uStrVal.data) = (2, 4);
        _hero.KeepSnapshot(0);
        // Marks the hero as changed since his build was saved, which is what makes the page ask
        // before a switch.
        _hero._changeSnapshot = true;
        _hero.KeepSnapshot(1);
        _hero._changeSnapshot = true;
        var (window, question) = (_game.Windows.Show<uiSnapshot>(), _game.Windows.Of<uiTip>());
        Click(window, "Become this");
        // Closing the question is neither "Yes" nor "No": the hero stays with build 1 and his
        // changes stay unsaved. "No" below does switch to build 0 and drops them.
        question.Close();
        Assert.Equal((1u, true), (_hero._curSnapshot.data, _hero._changeSnapshot));
        Click(window, "Become this");
        Click(question, "No");
        Assert.Equal((0u, false), (_hero._curSnapshot.data, _hero._changeSnapshot));

        _hero.ResetAttrPoint();
        _game.Windows.Changed();
        Click(window, "Become this"); // the current build, as it was saved
        question.Close();
        Assert.True(_hero._changeSnapshot);
        Click(window, "Become this");
        Click(question, "Yes");
        // The reset took the points out of strength. The 4 comes back from the saved build.
        Assert.Equal((4u, false), (_hero._uStrVal.data, _hero._changeSnapshot));
    }

    /// <summary>
    /// Finds the first visible button with a child of exactly this text, and throws if there is
    /// none. The label is the shown text, not its ID, so it depends on the language.
    /// </summary>
    void Click(uiGameWnd from, string text)
    {
        Wait(1); // a question ignores clicks for a moment after it has opened
        from.Root.VisibleParts().OfType<Button>().First(button => button.Children.OfType<Widget>().Any(label => label.Text == text)).Click();
    }

    /// <summary>The numbers are written out, because a short form would hide the gain of a level.</summary>
    [Fact]
    public void An_artifact_writes_out_what_it_gives()
    {
        var hero = SampleHero.Enter(_game);
        hero._dicArtifactLevel[hero._Artifact!._id] = 60;
        long health = (long)hero._Artifact.GetAttr(hero).GetValExt((uint)eRAHpVal, 0);
        var window = _game.Windows.Show<uiArtifact>();
        Wait();
        Assert.InRange(health, 1000, 10_000_000);
        Assert.Contains(window.Root.VisibleParts(), widget => widget.Text == $"+{health}");
        Assert.DoesNotContain(window.Root.VisibleParts(), static widget => widget.Name == "gain");
        // The lines named "gain" appear only once the hero carries the artifact, one for each of
        // its attributes.
        hero.CarryArtifact(hero._Artifact);
        _game.Windows.Changed();
        Wait();
        Assert.Equal(Artifact.AttributeCount, window.Root.VisibleParts().Count(static widget => widget.Name == "gain"));
    }

    /// <summary>Each star costs more than the one before, so the second click of a double-click must not buy one.</summary>
    [Fact]
    public void A_double_click_buys_only_one_star_for_an_artifact()
    {
        var hero = SampleHero.Enter(_game);
        uint id = hero._Artifact!._id;
        hero._dicArtifactStar[id] = 1;
        hero.GetReward(_game.Data._dicArtifactData[id]._chipID, 1000, "test");
        var window = _game.Windows.Show<uiArtifact>();
        Wait(.5f);
        Tap(window.Root.Buttons().First(static button => button.Skin == "gold"));
        Tap();
        // One star from the start and one bought. A 3 would mean that the second tap has paid as
        // well.
        Assert.Equal(2, hero._dicArtifactStar[id]);
    }
}
