/*
 * Checks how the hero comes by his looks and his VIP levels, partly on the Player itself and
 * partly through the windows that a player would click. Depth opens skins, points open VIP levels,
 * and frames must be owned before they can be shown. Where something has to last, Reloaded packs
 * the hero and loads the text into a second Player, which is then compared. Ids and rewards come
 * from the game's own data, so the expected numbers change with it.
 */
namespace Gloamhold.Tests;

/// <summary>Skins, portraits and VIP levels: how the hero gets them, and that they are saved.</summary>
[Collection("game")]
public sealed class LookTests : GameTests
{
    const uint Knight = 2, Champion = 3, SilverFrame = 23;

    readonly Player _hero;

    public LookTests()
    {
        _game.Begin();
        _hero = _game.BeginAtOnce();
    }

    [Fact]
    public void A_skin_that_a_fallen_hero_did_not_get_waits_in_the_wardrobe()
    {
        var knight = _game.Data.GetSkinData(Knight)!;
        _hero.SetMaxMapLev(59);
        // The skin needs layer 60, so at 59 even a direct request is refused.
        Assert.False(_hero.TakeSkin(knight));
        _hero.SetMaxMapLev(60);
        // Because the hero has fallen, the skin is held back here, and the button in the wardrobe
        // is what gives it to him.
        _hero.TakeRewardsOfDepth(fallen: true);
        _game.Windows.Of<uiPlayerSkin>().SetSelectSkin(Knight);
        Click("Take it");
        Click("Put on");
        Assert.Equal(Knight, Reloaded()._curSkin.data);
        // The right of the skin must count once, although the hero both owns the skin and wears
        // it.
        Assert.Single(Reloaded().GetRoleRight()._arrRightList, right => right._id == knight._right[0]);
        Click("Take off");
        Assert.Equal("hero", Reloaded().GetViewModel());
        // Taking the skin off changes only his look; he keeps the skin.
        Assert.True(_hero.HaveGetSkin(Knight));

        // Finds the button by its label among the visible ones. Single throws if there is none or
        // more than one. The frame afterwards lets the window show its next button before the
        // following click.
        void Click(string text)
        {
            _game.Windows.Of<uiPlayerSkin>().Root.VisibleParts().OfType<Button>().Single(button => button.Children.OfType<Widget>().Any(label => label.Text == text)).Click();
            _game.Frame(.1f);
        }
    }

    [Fact]
    public void Points_bring_one_VIP_level_after_the_other_with_all_that_belongs_to_it()
    {
        // The points are enough for level 3 at once, but each call of TakeVipLevel climbs a single
        // level. Three calls succeed and the fourth is refused.
        _hero._uVipPoint.data = _game.Data.GetVipLevelData(3)!._uNeedPoint.data;
        long gems = _hero.GetGem();
        int refreshes = _hero._nFreeShopFreetime.data;
        Assert.True(_hero.TakeVipLevel() && _hero.TakeVipLevel());
        Assert.False(_hero.HaveGetSkin(Champion));
        Assert.True(_hero.TakeVipLevel());
        Assert.False(_hero.TakeVipLevel());
        Assert.Equal((3u, 24L, 1, true), (_hero._uVipLevel.data, _hero.GetGem() - gems, _hero._nFreeShopFreetime.data - refreshes, _hero.HaveGetSkin(Champion)));
        // The 24 gems that came with the levels are also booked as bought.
        Assert.Equal(24, _hero.GetPurse(Resource.Gems)!.Bought);
        Assert.Equal(Rights(_hero), Rights(Reloaded()));

        // Sorted, because only the set of rights matters and loading may add them in another
        // order.
        static IEnumerable<uint> Rights(Player hero) => hero.GetRoleRight()._arrRightList.Select(static right => right._id).Order();
    }

    [Fact]
    public void All_rewards_of_a_new_VIP_level_are_visible_without_scrolling()
    {
        // The highest possible number of points pays for all levels, so the loop ends only when no
        // next level is left.
        _hero._uVipPoint.data = uint.MaxValue;
        for (; _hero.NextVipLevel is { } level; _hero.TakeVipLevel())
        {
            var parts = _game.Windows.Show<uiVipUpgrade>().Root.VisibleParts().ToArray();
            // A list with a range of 0 has nothing to scroll. The count of slots makes sure that
            // no reward is simply missing.
            Assert.Equal((0, level._ListReward.Count), (parts.OfType<ListView>().Sum(static list => list.Range), parts.OfType<Slot>().Count()));
        }
    }

    [Fact]
    public void Each_of_several_VIP_levels_has_its_fanfare()
    {
        int fanfares = 0;
        // Listens before the window opens, because the first fanfare already sounds then.
        _game.Sound.Played += (_, sound) => fanfares += sound == "uiareanwin" ? 1 : 0;
        _hero._uVipPoint.data = _game.Data.GetVipLevelData(3)!._uNeedPoint.data;
        var window = _game.Windows.Show<uiVipUpgrade>();
        for (int level = 1; level <= 3; level++)
        {
            Assert.Equal(level, fanfares);
            Wait(.5f);
            // The gold button leads on to the next level and its fanfare. After the third click
            // the window closes without another one.
            window.Root.Buttons().Single(static button => button.Skin == "gold").Click();
        }
        Assert.Equal((3, false), (fanfares, window.Root.Active));
    }

    [Fact]
    public void The_last_VIP_level_marks_the_hero_in_the_rankings()
    {
        _hero._uVipPoint.data = uint.MaxValue;
        while (_hero.NextVipLevel is not null)
        {
            // Checked before each level is taken, so the mark may come neither early nor with a
            // lower level.
            Assert.False(IsMarked());
            Assert.True(_hero.TakeVipLevel());
        }
        Assert.True(IsMarked());

        bool IsMarked() => _game.Windows.Show<uiRank>().Root.VisibleParts().Any(static part => part.Icon == "vip");
    }

    [Fact]
    public void The_hero_can_use_only_a_frame_that_he_owns()
    {
        var frame = _game.Data.GetHeaderBoard(SilverFrame, isFace: false)!;
        uint face = _hero._uFace;
        Assert.False(_hero.Show(frame));
        _hero.AddHeaderFrame(SilverFrame);
        Assert.True(_hero.Show(frame));
        // The new frame is saved, and the portrait stays as it was.
        Assert.Equal((face, SilverFrame), (Reloaded()._uFace, Reloaded()._uFrame));
    }

    [Fact]
    public void The_window_for_portraits_and_frames_always_opens_with_the_portraits()
    {
        var window = _game.Windows.Show<uiFaceSetting>();
        var kinds = window.Root.AllParts().OfType<Toggle>().ToArray();
        kinds[1].Click();
        window.Close();
        Wait();
        // The same window object is shown again, so the toggle clicked above would still be on if
        // opening didn't reset it.
        _game.Windows.Show(window);
        Assert.Equal([true, false], kinds.Select(static kind => kind.On));
    }

    /// <summary>
    /// Shares are shown as percentages with their sign, so -.125 becomes -12.5%. Counts stay whole
    /// numbers, and an advantage that is simply there or not has no number. The colour tags are
    /// removed, so only the wording is compared.
    /// </summary>
    [Theory]
    [InlineData(eAddonEffectType.eAETReduceTrapPercent, -.125f, "Trap damage -12.5%")]
    [InlineData(eAddonEffectType.eAETAddSkillDamagePercent, .005f, "Skill damage +0.5%")]
    [InlineData(eAddonEffectType.eAETFreeFreshShop, 3, "Free shop refreshes a day +3")]
    [InlineData(eAddonEffectType.eAETShowMap, 1, "The whole map is shown")]
    public void Advantages_of_one_kind_are_shown_as_a_sum(eAddonEffectType type, float sum, string told) =>
        Assert.Equal(told, _game.Data.GetRightType((int)type)!.GetSumText(sum).Replace("<color=#81D072>", "").Replace("</color>", ""));

    /// <summary>
    /// Each call packs the hero as he is at that moment, so a result from before a change doesn't
    /// show the change.
    /// </summary>
    Player Reloaded()
    {
        var again = new Player();
        again.Create(_hero.PackToJsonData(bSynch: false));
        return again;
    }
}
