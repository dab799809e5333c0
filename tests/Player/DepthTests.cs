/*
 * Checks what a hero gains as his deepest layer grows. Most tests raise the depth with
 * SetMaxMapLev, then ask for what it brings with TakeRewardsOfDepth or TakeLayerChest. Pets and
 * rides are chosen through the entries of the den, and a second Player loaded from the save shows
 * that the choice lasts. One test walks the map frame by frame to watch the pet. xUnit builds the
 * class anew for each test case, so the constructor begins the game again every time.
 */
namespace Gloamhold.Tests;

/// <summary>The pets, skins, rides and chests that the hero gets for his depth, and how he chooses between them.</summary>
[Collection("game")]
public sealed class DepthTests : GameTests
{
    const uint FirstPet = 1000000, SecondPet = 1010000, Knight = 2, Baker = 4;

    readonly Player _hero;

    public DepthTests()
    {
        _game.Begin();
        _hero = _game.BeginAtOnce();
    }

    /// <summary>
    /// A fallen hero gets the pets but no skins: at layer 120 the two rows differ only in that
    /// flag.
    /// </summary>
    [Theory]
    [InlineData(9, false, new uint[0], new uint[0])]
    [InlineData(10, false, new[] { FirstPet }, new uint[0])]
    [InlineData(50, false, new[] { FirstPet, SecondPet }, new uint[0])]
    [InlineData(120, true, new[] { FirstPet, SecondPet }, new uint[0])]
    [InlineData(120, false, new[] { FirstPet, SecondPet }, new[] { Knight, Baker })]
    [InlineData(400, true, new[] { FirstPet, SecondPet }, new uint[0])]
    public void The_depth_gives_each_pet_and_skin_once(uint layer, bool fallen, uint[] pets, uint[] skins)
    {
        _hero.SetMaxMapLev(layer);
        _hero.TakeRewardsOfDepth(fallen);
        // Asking again at the same depth must add nothing to the lists checked below.
        _hero.TakeRewardsOfDepth(fallen);
        Assert.Equal(pets, _hero._listPet.Select(static pet => pet._idPetData));
        Assert.Equal([IPlayer.PlainSkin, .. skins], _hero._arrSkin);
        // The first pet that the hero gets follows him without being chosen. Without a pet both
        // sides are 0.
        Assert.Equal(pets.FirstOrDefault(), _hero.GetCurrentFollowPet()?._idPetData ?? 0);
        // The division is between whole numbers, so layer 9 gives 40 places, layer 10 gives 45,
        // and layer 50 and deeper stay at 50.
        Assert.Equal(40u + 5 * Math.Min(2, layer / 10), _hero.GetStorePackageSize());
        Assert.Equal(layer >= 400 ? [1u] : Array.Empty<uint>(), _hero._dicRide.Keys);
    }

    [Fact]
    public void The_hero_gets_a_chest_for_every_ten_layers()
    {
        _hero.SetMaxMapLev(10);
        Assert.False(_hero.TakeLayerChest());
        _hero.SetMaxMapLev(600);
        for (int chest = 0; chest < 60; chest++)
        {
            // Emptied before each chest, so that the loot of up to sixty chests doesn't pile up in
            // the package.
            foreach (var item in _hero.GetItemPackage().Items)
                item.Clear();
            long gold = _hero.GetMoney(); // soon above the limit of the mine's store
            // Read before the chest is taken, because the table is that of the chest which the
            // hero would get next.
            uint[] shown = [.. _game.Data.GetDropTableData(_hero.LayerChestDropTable)!._arrDropMixID.Where(static id => id != 0)];
            Assert.True(_hero.TakeLayerChest());
            Assert.True(_hero.GetMoney() > gold);
            // A shown id is either an item or a group of items, one of which must have dropped. An
            // id without a group gives null, which doesn't equal true.
            Assert.All(shown, id => Assert.Contains(_hero._dropItems, item => item._idData == id || _game.Data.GetDropTableGroupData(id)?._arrItemID.Contains(item._idData) == true));
        }
        Assert.False(_hero.TakeLayerChest());
    }

    [Fact]
    public void The_chosen_pet_ride_and_skin_are_saved_and_replace_the_former_ones()
    {
        _hero.SetMaxMapLev(60);
        _hero.TakeRewardsOfDepth(fallen: false);
        uint[] rides = [.. _game.Data._dicRideData.Values.Where(static ride => ride._uStepRide == 0).Select(static ride => ride._id).Take(2)];
        // Counted after the rewards of the depth and before the rides, so that the later
        // differences come from the rides alone.
        int rights = _hero.GetRoleRight()._arrRightList.Count;
        foreach (uint ride in rides)
            _hero.OnGetRide(ride);
        Assert.All(DenEntry.Pets(_hero).Concat(DenEntry.Rides(_hero)), static animal => // also those that the hero doesn't have yet
            Assert.True(IPlayer.CalaculateFightValue(animal.Attributes, bEquipment: false) > 0, $"{animal.Name} says nothing of what it gives"));

        ChooseAnimal(DenEntry.Pets, SecondPet);
        ChooseAnimal(DenEntry.Rides, rides[1]);
        _hero.PutOn(_game.Data.GetSkinData(Knight));
        var again = new Player();
        again.Create(_hero.PackToJsonData(bSynch: false));
        Assert.Equal((SecondPet, rides[1], Knight), (again.GetCurrentFollowPet()?._idPetData, again._curRideID.data, again._curSkin.data));
        // The hero owns both rides, but only the rights of the one he has chosen are added.
        Assert.Equal(rights + _game.Data.GetRideData(rides[1])!._uRight.Length, _hero.GetRoleRight()._arrRightList.Count);

        ChooseAnimal(DenEntry.Rides, rides[1]); // the same choice again makes the hero get off
        Assert.Equal((0u, rights), (_hero._curRideID.data, _hero.GetRoleRight()._arrRightList.Count));
    }

    [Fact]
    public void The_heros_pet_follows_him_closely_and_fights_beside_him()
    {
        // This comes to 4. It is both the farthest that the pet may be from the hero and the way
        // it must get from its start to count as moved.
        const float MaxDistance = 2.5f * 1.6f;
        _hero.OnGetPet(FirstPet);
        _game.EnterGame(1);
        var run = _game.Run!;
        run.Map.UnmaskAllBlock();
        Wait(.5f);
        var pet = run.View!.Node["PET(Game)"];
        var (start, petHasMoved) = (pet.WorldPosition, false);
        // The longest way to a guarded block gives the pet the most time to fall behind. OfType
        // drops the null of a block that can't be reached.
        var way = run.Map.Blocks.Where(static block => block.IsGuarded).Select(block => run.Map.FindPath(run.At, (block.X, block.Y))).OfType<List<(int X, int Y)>>().MaxBy(static way => way.Count)!;
        for (run.Go(way[^1].X, way[^1].Y); run.Fight is null; _game.Frame(Frame))
        {
            Assert.InRange((pet.WorldPosition - run.HeroNode.WorldPosition).Length(), 0, MaxDistance);
            // Without this check the test would also pass if neither hero nor pet ever went far.
            petHasMoved |= (pet.WorldPosition - start).Length() > MaxDistance;
        }
        Assert.True(petHasMoved);
        Assert.Equal("toastfox", run.Fight.Node["SpawnPoint(Player)"]["SpawnPoint(Pet)"].Children.First().Name);
    }

    [Theory]
    [InlineData(49, "")]
    [InlineData(50, "reaches layer 50")]
    public void The_notice_line_announces_that_the_hero_has_reached_layer_50(uint layer, string told)
    {
        // The line is opened before the depth changes, so that it is there when the news comes.
        var line = _game.Windows.Show<uiNotify>().Root;
        _hero.SetMaxMapLev(layer);
        Assert.Equal(told.Length > 0, line.VisibleParts().Any(widget => widget.Text.Contains("reaches")));
        Assert.Contains(line.VisibleParts(), widget => widget.Text.Contains(told));
    }

    /// <summary>
    /// Single demands that the den lists the id exactly once, and the entry must have a Choose
    /// action, or the call throws.
    /// </summary>
    void ChooseAnimal(Func<Player, IEnumerable<DenEntry>> den, uint id) => den(_hero).Single(entry => entry.Id == id).Choose!();
}
