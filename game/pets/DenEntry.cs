namespace Gloamhold;

/// <summary>A pet or ride in the list of the den, whether the hero owns it or not.</summary>
public sealed record DenEntry(uint Id, string Icon, string Model, string Name, string About)
{
    const string ShardIcon = "r14";
    const uint FirstGrowthText = 90063;
    const uint FirstRideId = 1;

    public bool Owned { get; private init; }

    /// <summary>True for a ride that neither becomes another one nor comes from one.</summary>
    public bool Special { get; private init; }

    /// <summary>True if the pet or ride accompanies the hero now.</summary>
    public bool Chosen { get; private init; }

    /// <summary>The colour tier of a pet or the growth step of a ride, from 0.</summary>
    public int Level { get; private init; }

    /// <summary>The growth as text. For what the hero lacks, a note that its values are those at full growth.</summary>
    public string Growth { get; private init; } = "";

    /// <summary>The attributes that the hero gets from the pet or ride; those at full growth if he lacks it.</summary>
    public RoleAttr Attributes { get; private init; } = new();

    public RightData? Perk { get; private init; }

    /// <summary>The attributes that a pet adds only while it accompanies the hero, as text.</summary>
    public string CompanionBonus { get; private init; } = "";

    /// <summary>The skill of a pet; the one at full growth if the hero lacks the pet.</summary>
    public SkillData? Skill { get; private init; }

    /// <summary>How to get the pet or ride; empty if the hero has it.</summary>
    public string HowToGet { get; private init; } = "";

    /// <summary>The current or next offer of a pet that the hero lacks; null if there is none.</summary>
    public CPetRechange? Offer { get; private init; }

    /// <summary>The price of the pet in shards; 0 if the hero can't buy it now.</summary>
    public uint Price { get; private init; }

    /// <summary>The text of the button that chooses the pet or ride, or why that is impossible.</summary>
    public string ButtonText { get; private init; } = "";

    /// <summary>Takes the pet along, mounts the ride or dismounts; null if that is impossible.</summary>
    public Action? Choose { get; private init; }

    /// <summary>Returns all pets: the hero's own first, then the others in the order in which he can get them.</summary>
    public static IEnumerable<DenEntry> Pets(Player hero) =>
        Data._arrPetData.Where(static kind => kind._uStarLev == 0).Select(kind => (Kind: kind, Pet: hero.GetPetByPetID(kind._id)))
            .OrderBy(static entry => entry.Pet is null ? 1 + entry.Kind._uOrder : 0).Select(entry => Of(entry.Kind, entry.Pet, hero));

    /// <summary>Returns the hero's rides, then those that they can become and all special ones.</summary>
    public static IEnumerable<DenEntry> Rides(Player hero) =>
        Data._dicRideData.Values.Where(ride => hero._dicRide.ContainsKey(ride._id) || ride._isSpecial || ride._id == FirstRideId
            || hero._dicRide.Values.Any(owned => owned._data._uStepUpID == ride._id)).Select(ride => Of(ride, hero)).OrderBy(static ride => !ride.Owned);

    /// <summary>Shows the pet or ride in a slot, faded if the hero lacks it.</summary>
    public void Show(Slot slot, bool picked, Action clicked)
    {
        slot.Empty();
        (slot.Picture, slot.Level, slot.Frame) = (Icon, Owned ? Level : slot.Level, Special ? ItemSlots.SpecialFrame : 0);
        slot["Icon"].Alpha = Owned ? 1 : .45f;
        slot.Mark("lock", !Owned && Price == 0);
        slot.Mark("has", Price > 0 && Price <= GameApplication.Instance.GetPlayer()!.GetPetChip());
        slot.Count = Price == 0 ? "" : $"<icon={ShardIcon}>{Price}";
        slot.Mark("equip", Chosen);
        slot.Mark("select", picked);
        slot.Clicked = clicked;
    }

    /// <summary>Returns the name of a ride's growth step.</summary>
    public static string StepName(int step) => Records.Text(FirstGrowthText + (uint)step);

    static DataManager Data => DataManager.Instance();

    static Texts Texts => GameApplication.Instance.Texts;

    static DenEntry Of(PetData kind, Pet? pet, Player hero)
    {
        var (data, grown) = (pet?._data ?? kind, pet?._data ?? Data.GetPetBestData(kind));
        bool follows = pet is { _bFollow: true };
        return new(kind._id, kind._strIcon, data._strPrefab, data.getName(), data.getDesc())
        {
            Owned = pet is not null,
            Chosen = follows,
            Level = pet?.GetColorLev() ?? 0,
            Growth = pet is null ? Texts["@fullyGrown"] : Texts.Format("8028", pet.GetColorLev() + 1) + string.Concat(Enumerable.Repeat(" <icon=rankstar>", pet.GetStar())),
            Attributes = pet?.GetRoleAttr(JustCurrentStar: false) ?? grown.GetRoleAttr(),
            Perk = Data.GetRightData(data._idRight[0]),
            CompanionBonus = string.Join(", ", data._followStatus.Select(static id => Data.GetStatusData(id)!._attr)
                .SelectMany(static gain => AttributeLines.KindsOf(gain, other: null).Select(kind => gain.GetDesc(kind, bPre: true, addChar: true)))),
            Skill = Data.GetSkillData(grown._idSkill),
            HowToGet = pet is null ? Records.Text(kind._uGetTips) : "",
            Offer = pet is null ? Data.GetRechange(kind._id) : null,
            Price = hero.GetShardPrice(kind),
            ButtonText = follows ? "9940043" : "1321006",
            Choose = pet is null || follows ? null : () => hero.SetCompanion(pet),
        };
    }

    static DenEntry Of(RideData data, Player hero)
    {
        var ride = hero._dicRide.GetValueOrDefault(data._id);
        bool mounted = ride is not null && hero._curRideID.data == data._id, canMount = ride is not null && (mounted || Player.CanMount(ride));
        return new(data._id, data._icon, data._prefab[ride?.GetCurStep() ?? RideData.StepCount - 1], data.GetName(), data.GetDesc())
        {
            Owned = ride is not null,
            Special = data._isSpecial,
            Chosen = mounted,
            Level = ride?.GetCurStep() ?? 0,
            Growth = ride is null ? Texts["@fullyGrown"] : StepName(ride.GetCurStep()),
            Attributes = ride?.GetRoleAttr() ?? data.GetAttrMax(),
            Perk = PerkOf(data._uRight),
            HowToGet = ride is null ? Records.Text(data._uComeFrom) : "",
            ButtonText = mounted ? "@dismount" : canMount || ride is null ? "@mount" : Texts.Format("90081", StepName((int)data._uStepRide)),
            Choose = canMount ? () => hero.Mount(mounted ? null : ride) : null,
        };
    }

    static RightData? PerkOf(uint[] rights) => rights is [var first, ..] ? Data.GetRightData(first) : null;
}
