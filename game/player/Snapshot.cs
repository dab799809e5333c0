using System.Globalization;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A saved build to which the hero can change back: points, skills, gear with its jewels, pets and artifact.</summary>
public sealed class Snapshot : ISavedRecord<Snapshot>
{
    const int ActiveSkills = 5, Slots = (int)UIEquipmentType.eEquipMax, ValuesPerPet = 5 + 3 * PetData.TRAIN_MAX_SLOT + 2;

    readonly uint[] _points = new uint[4], _arrEquipmentDemonType = new uint[Slots];
    readonly uint[] _arrActiveSkill = new uint[ActiveSkills]; // skill families; only builds from old saves have them
    readonly List<uint> _arrGift = []; // ids of all learned skills and talents
    readonly List<(uint GearId, uint[] Jewels)> _arrEquipment = [];
    readonly List<JsonNode?[]> _arrPet = []; // for each pet: id, four values, training slots, and the food and pearls spent
    uint _idFollowPet, _artifactID;

    /// <summary>The name that the player has given to the build; a number until then.</summary>
    public string _name = "";

    public string Title => uint.TryParse(_name, CultureInfo.InvariantCulture, out _) ? GameApplication.Instance.Texts.Format("@build", _name) : Markup.Escape(_name);

    /// <summary>The pet that accompanied the hero; null if none did.</summary>
    public PetData? Companion => DataManager.Instance().GetPetData(_idFollowPet);

    /// <summary>The hero's power when he last had this build.</summary>
    public uint _uFightVal { get; internal set; }

    /// <summary>Saves the hero as he is now in this build.</summary>
    public void Capture(Player hero)
    {
        (_points[0], _points[1], _points[2], _points[3]) = (hero._uStrVal.data, hero._uIntVal.data, hero._uAgiVal.data, hero._uVitVal.data);
        Array.Clear(_arrActiveSkill);
        _arrGift.Clear();
        _arrGift.AddRange(hero.GetPlayerSkill().Learned.Where(static skill => skill is { _TempleSkill: false, _data._bPetSkill: false }).Select(static skill => skill._id));
        _arrEquipment.Clear();
        for (uint slot = 0; slot < Slots; slot++)
        {
            hero.GetEquimentDemon(slot, out _, out _arrEquipmentDemonType[slot]);
            if (hero.GetEquipPackage().GetItemByIdx((int)slot) is { _itemData: not null } item)
                _arrEquipment.Add((hero.GetGearId(item), [.. item._arrGem]));
        }
        _idFollowPet = hero._listPet.Find(static pet => pet._bFollow)?._idPetData ?? 0;
        CapturePets(hero);
        (_uFightVal, _artifactID) = (hero.GetFightVaule(), hero._Artifact?._insID ?? 0);
    }

    /// <summary>Saves the pets as they are now, so that training since the last save isn't lost.</summary>
    public void CapturePets(Player hero)
    {
        _arrPet.Clear();
        foreach (var pet in hero._listPet)
        {
            var saved = pet.PackJsonData(); // 6 and 7 are the food and pearls spent, 8 the training slots
            _arrPet.Add([.. new[] { saved[0], saved[1], saved[2], saved[3], saved[4] }.Concat((JsonArray)saved[8]!).Append(saved[6]).Append(saved[7])
                .Select(static value => value!.DeepClone())]);
        }
    }

    /// <summary>Changes the hero back to this build. Returns false, and changes nothing, if the overflow bag isn't empty.</summary>
    /// <param name="missingText">The id of a message about what the hero no longer has; null if the build is complete.</param>
    public bool ApplyTo(Player hero, out string? missingText)
    {
        missingText = null;
        if (hero.GetTempPackage().Items.Any(static item => !item.IsEmpty))
            return false;
        hero.ResetAttrPoint(); // counts as a reset by the player: the free one is used up
        hero.ResetSkillAttrPoint(bUnactiveSkill: false);
        hero.ResetSkillAttrPoint(bUnactiveSkill: true);
        uint points = (uint)_points.Sum(static value => value);
        if (points <= hero._uLeaveAttrPoints.data)
        {
            (hero._uStrVal.data, hero._uIntVal.data, hero._uAgiVal.data, hero._uVitVal.data) = (_points[0], _points[1], _points[2], _points[3]);
            hero._uLeaveAttrPoints.data -= points;
        }
        foreach (uint family in _arrActiveSkill)
            while (family != 0 && hero.GetPlayerSkill().LearnSkillByGround(family, hero.GetLevel()) is not null)
            {
            }
        foreach (uint skill in _arrGift)
            hero.GetPlayerSkill().LearnSkill(skill);
        hero.GetPlayerSkill().CheckPoints(hero.GetLevel());
        for (uint slot = 0; slot < Slots; slot++)
            if (_arrEquipmentDemonType[slot] != IPlayer.NoDemon) // without a saved path, the current one stays
                hero.ChangeEquimentDemon(slot, _arrEquipmentDemonType[slot]);
        bool artifact = RecoverArtifact(hero);
        var (dressed, jewelsSet) = PutOnGear(hero);
        missingText = !dressed ? "90053" : !jewelsSet ? "90031" : artifact ? null : "@buildLacksArtifact";
        RecoverPets(hero);
        hero._changeSnapshot = !jewelsSet || !artifact; // missing gear doesn't count as a change by the player
        hero.OnChangeFollowPet();
        hero.RecalculateGear(); // some slots may have another enchantment now
        return true;
    }

    public bool Carries(Artifact artifact) => _artifactID == artifact._insID;

    public bool Needs(Item gear) => gear._uInstanceID != 0 && _arrEquipment.Exists(worn => worn.GearId == gear._uInstanceID);

    /// <summary>Returns the gear of this build that the hero still has.</summary>
    public IEnumerable<Item> GetEquipment(Player hero) => _arrEquipment.Select(gear => hero.FindGear(gear.GearId)).OfType<Item>();

    /// <summary>Returns a copy of a piece of gear with its jewels in this build, for display only.</summary>
    public Item WithSavedJewels(Item piece, Player hero) => piece.WithJewels(_arrEquipment.Find(gear => gear.GearId == piece._uInstanceID).Jewels, hero);

    public JsonArray PackJsonData() => [_name, .. Numbers(_points), .. Numbers(_arrActiveSkill), _arrGift.Count.ToJsonText(), .. Numbers(_arrGift), .. Numbers(_arrEquipmentDemonType),
        _arrEquipment.Count.ToJsonText(), .. _arrEquipment.SelectMany(static gear => Numbers([gear.GearId, .. gear.Jewels])),
        _idFollowPet.ToJsonText(), _arrPet.Count.ToJsonText(), .. _arrPet.SelectMany(static pet => pet).Select(static value => value!.DeepClone()), _uFightVal.ToJsonText(), _artifactID.ToJsonText()];

    public static Snapshot Unpack(JsonNode? data)
    {
        var build = new Snapshot();
        var values = new Queue<JsonNode?>(data as JsonArray ?? []);
        build._name = Next().Text();
        Fill(build._points);
        Fill(build._arrActiveSkill);
        for (int left = Next().As(0); left > 0 && values.Count > 0; left--)
            build._arrGift.Add(Next().As(0u));
        Fill(build._arrEquipmentDemonType);
        for (int left = Next().As(0); left > 0 && values.Count > 0; left--)
            build._arrEquipment.Add((Next().As(0u), [Next().As(0u), Next().As(0u), Next().As(0u)]));
        build._idFollowPet = Next().As(0u);
        for (int left = Next().As(0); left > 0 && values.Count >= ValuesPerPet; left--)
            build._arrPet.Add([.. Enumerable.Range(0, ValuesPerPet).Select(_ => Next()?.DeepClone())]);
        (build._uFightVal, build._artifactID) = (Next().As(0u), Next().As(0u));
        return build;

        JsonNode? Next() => values.TryDequeue(out var value) ? value : null;
        void Fill(uint[] numbers)
        {
            for (int i = 0; i < numbers.Length; i++)
                numbers[i] = Next().As(0u);
        }
    }

    static IEnumerable<JsonNode> Numbers(IEnumerable<uint> numbers) => numbers.Select(static number => number.ToJsonText());

    /// <summary>Puts on the gear of this build with its jewels. Returns whether all gear was there, and whether all jewels of that gear were.</summary>
    (bool Dressed, bool Set) PutOnGear(Player hero)
    {
        for (int slot = 0; slot < Slots; slot++)
            if (hero.GetEquipPackage().GetItemByIdx(slot) is { _itemData: not null } worn && !_arrEquipment.Exists(gear => gear.GearId == worn._uInstanceID))
                hero.TakeOff(slot);
        var dressed = _arrEquipment.Select(gear => (Item: hero.PutOn(gear.GearId), gear.Jewels)).Where(static gear => gear.Item is not null).ToArray();
        foreach (var (item, jewels) in dressed) // removes all jewels that move before any is set, because another piece may need them
            for (int socket = 0; socket < Item.MaxSockets; socket++)
                if (item!._arrGem[socket] != jewels[socket])
                    hero.ChangeJewel(item, socket, 0);
        bool set = true;
        foreach (var (item, jewels) in dressed)
            for (int socket = 0; socket < Item.MaxSockets; socket++)
                set &= hero.ChangeJewel(item!, socket, jewels[socket]);
        return (dressed.Length == _arrEquipment.Count, set);
    }

    /// <summary>Gives the pets their training in this build. The hero gets back what their current one has cost, and pays for the old one as far as he can.</summary>
    void RecoverPets(Player hero)
    {
        var before = hero._listPet.ToDictionary(static pet => pet, static pet => (pet._idPetData, pet._nCostPetFood.data, pet.PendingValue));
        foreach (var pet in hero._listPet)
        {
            hero.Gain(Resource.PetFood, pet._nCostPetFood.data);
            hero.Gain(Resource.PetBalls, pet._nCostPetBall.data);
            pet.SetFollow(false);
            pet.Reset();
        }
        foreach (var saved in _arrPet)
        {
            uint id = saved[0].As(0u);
            if (DataManager.Instance().GetPetData(id) is null || hero._listPet.Find(pet => Pet.FamilyOf(pet._idPetData) == Pet.FamilyOf(id)) is not { } pet)
                continue;
            pet.Clear();
            bool follows = Pet.FamilyOf(id) == Pet.FamilyOf(_idFollowPet);
            var training = new JsonArray([.. saved[5..^2].Select(Copy)]);
            pet.UnpackFromJsonData(new JsonArray([.. saved[..5].Select(Copy), follows ? "1" : "0", Copy(saved[^2]), Copy(saved[^1]), training, pet._nUnlock.data.ToJsonText()]));
            pet._nCostPetFood.data = Math.Min(pet._nCostPetFood.data, hero.GetItemAmount(Resource.PetFood)); // a later refund never exceeds what he has paid
            pet._nCostPetBall.data = Math.Min(pet._nCostPetBall.data, hero.GetItemAmount(Resource.PetBalls));
            hero.Gain(Resource.PetFood, -pet._nCostPetFood.data);
            hero.Gain(Resource.PetBalls, -pet._nCostPetBall.data);
            if (before[pet] is var (grade, food, drawn) && (grade, food) == (pet._idPetData, pet._nCostPetFood.data))
                pet.PendingValue = drawn; // the pet hasn't changed, so the player can still accept its last training
        }

        static JsonNode? Copy(JsonNode? value) => value?.DeepClone();
    }

    bool RecoverArtifact(Player hero)
    {
        var artifact = hero._dicArtifacts.GetValueOrDefault(_artifactID);
        hero.MountArtifact(artifact);
        return artifact is not null || _artifactID == 0;
    }
}
