/*
 * Turns a hero into a JSON object and back. PackToJsonData calls ToJson, and Create calls FromJson
 * and then recalculates the attributes from what was read. Both directions must agree on keys, on
 * the order of values in flat lists and on what a missing key means, because ToJson leaves out
 * several empty parts. Core numbers must be valid or reading throws, while damaged entries in the
 * lists are mostly skipped or replaced.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold;

// Writes a hero as JSON and reads him again, for the save file and for other players.
public abstract partial class IPlayer
{
    /// <summary>
    /// Entries that the tables don't know. Reading sets them aside and ToJson writes them back, so
    /// a save doesn't lose them.
    /// </summary>
    readonly UnknownEntries _unknownPets = new(), _unknownRides = new();

    /// <summary>Reads the hero from JSON. An empty text changes nothing.</summary>
    /// <exception cref="JsonException">The text is no valid hero. The object may be half filled, so it must be discarded.</exception>
    public virtual void Create(string? data)
    {
        try
        {
            if (!string.IsNullOrEmpty(data))
                FromJson(Json.ParseObject(data));
        }
        catch (InvalidOperationException fault) // such as a JSON list in place of an object
        {
            throw new JsonException("This is no hero.", fault);
        }
        // Runs for an empty text too. It has to follow the reading, because it adds up gear,
        // statuses, pets, rides and wings.
        CalaculatePlayerAttr();
    }

    public string PackToJsonData(bool bSynch)
    {
        var data = new JsonObject();
        ToJson(data, bSynch);
        return data.Write();
    }

    /// <param name="bSynch">True if the text is for other players: it then leaves out private data.</param>
    public virtual void ToJson(JsonObject data, bool bSynch)
    {
        data["buileVer"] = _lastBuildVersion;
        data["_idPlayer"] = _idPlayer;
        data["_idServer"] = _idServer;
        data["LEV"] = _uLevel.data;
        data["STR"] = _uStrVal.data;
        data["INT"] = _uIntVal.data;
        data["AGI"] = _uAgiVal.data;
        data["VIT"] = _uVitVal.data;
        data["NAME"] = _sName;
        data["FACE"] = _uFace;
        // The only value here that depends on bSynch. An override that adds private data has to
        // check the flag itself.
        data["ACCID"] = bSynch ? "" : _strAccID;
        data["SRVGROUP"] = _bGetFromServer;
        data["FRAME"] = _uFrame;
        data["viplv"] = _uVipLevel.data;
        // The position in the list is the slot number, so no slot may be left out, not even one
        // with level 0.
        data["strengthen"] = ToTextArray(Enumerable.Range(0, GearSlots).Select(slot => _arrEquipmentStrengthen[slot]));
        // Two values for each slot, level before type: slot 0 takes positions 0 and 1, slot 3
        // takes 6 and 7. FromJson reads them in the same order.
        data["demon"] = ToTextArray(Enumerable.Range(0, GearSlots).SelectMany(slot => new[] { _arrEquipmentDemonLev[slot], _arrEquipmentDemonType[slot] }));
        if (_equipPackage.PackJsonData() is { Count: > 0 } worn)
            data["equipment"] = worn;
        data["SK"] = _playerSkill.PackJsonData();
        data["pets"] = _unknownPets.AppendTo(_listPet.Select(static pet => pet.PackJsonData()));
        data["WLEV"] = _uWingLevel;
        data["WSTARS"] = _uWingStars;
        data["WCORNER"] = _uCornerLevel;
        data["BWRETURN"] = _bReturnWing;
        data["WVIEW"] = _idWingView;
        data["WLOSES"] = _uWingUpgradeStepLoseTimes;
        data["WCOST"] = _uCurWingLevelCost.data;
        data["status"] = _roleStatus.PackJsonData();
        data["curRide"] = _curRideID.ToString();
        if (_unknownRides.AppendTo(_dicRide.Values.Select(static ride => ride.PackJsonData())) is { Count: > 0 } rides)
            data["dicRide"] = rides;
        // A hero with nothing but PlainSkin gets neither key; reading then leaves _curSkin as it
        // was.
        if (_arrSkin.Exists(static skin => skin != PlainSkin))
        {
            data["skin"] = ToTextArray(_arrSkin.Where(static skin => skin != PlainSkin));
            data["curskin"] = _curSkin.data;
        }
        data["right"] = _roleRight.PackJsonData();
        if (_Artifact is not null)
            data["artifact"] = _Artifact.PackJsonData();
        if (_dicArtifactStar.Count > 0)
            data["artifactstar"] = ToPairArray(_dicArtifactStar);
        if (_dicArtifactLevel.Count > 0)
            data["artifactlevel"] = ToPairArray(_dicArtifactLevel);
    }

    /// <inheritdoc cref="Create"/>
    public virtual void FromJson(JsonNode data)
    {
        _lastBuildVersion = data["buileVer"].As(0u);
        (_idPlayer, _idServer) = (Number("_idPlayer", _idPlayer), Number("_idServer", _idServer));
        // Level 0 is refused like a missing one.
        _uLevel.data = Needed("LEV") is not 0 and var level ? level : throw new JsonException("The hero has no level.");
        _uStrVal.data = Needed("STR");
        _uIntVal.data = Needed("INT");
        _uAgiVal.data = Needed("AGI");
        _uVitVal.data = Needed("VIT");
        ReadSlots(data["strengthen"], valuesPerSlot: 1, (slot, levels) => _arrEquipmentStrengthen[slot] = levels[0].As(0u));
        ReadSlots(data["demon"], valuesPerSlot: 2, (slot, enchantment) => (_arrEquipmentDemonLev[slot], _arrEquipmentDemonType[slot]) = (enchantment[0].As(0u), enchantment[1].As(NoDemon)));
        _uFace = Number("FACE", _uFace);
        // A stored 0 counts as no frame and becomes FirstFrame.
        _uFrame = Number("FRAME", _uFrame) is not 0 and var frame ? frame : FirstFrame;
        (_sName, _strAccID) = (data["NAME"]?.Text() ?? _sName, data["ACCID"].Text());
        _uVipLevel.data = data["viplv"].As(_uVipLevel.data);
        ReadGear(data);
        _roleStatus.UnpackFromJsonData(data["status"]);
        _playerSkill.UnpackFromJsonData(data["SK"] ?? throw new JsonException("The hero has no SK."));
        ReadPets(data);
        _bReturnWing = data["BWRETURN"].As(_bReturnWing);
        // WLEV decides whether the text has wings at all. If it is there, WSTARS, WVIEW and WLOSES
        // must be valid too, while WCORNER and WCOST may be missing and then count as 0.
        if (data["WLEV"] is not null)
        {
            // The caps on level, stars and corners also bound the nested loops in GetWingAttr,
            // which would otherwise run as far as a damaged number says.
            _uWingLevel = Math.Min(Needed("WLEV"), WingData._WING_MAX_STEP_LEVEL);
            (_uWingStars, _uCornerLevel) = (Math.Min(Needed("WSTARS"), MaxWingStars), Math.Min(Number("WCORNER", 0), MaxWingCorners));
            (_idWingView, _uWingUpgradeStepLoseTimes) = (Needed("WVIEW"), Needed("WLOSES"));
            _uCurWingLevelCost.data = data["WCOST"].As(0u);
        }
        ReadRides(data);
        ReadSkins(data);
        if (this is not Player && data["artifact"] is { } artifact) // the player's own hero has all his artifacts elsewhere in the save
            (_Artifact = new()).UnpackFromJsonData(artifact);
        ReadPairs(data["artifactstar"], _dicArtifactStar);
        ReadPairs(data["artifactlevel"], _dicArtifactLevel);
        // Has to come after ReadPets, which fills the list of pets.
        OnChangeFollowPet();

        // Only a missing key gives the fallback. A key with a damaged value still throws, through
        // Needed.
        uint Number(string key, uint otherwise) => data[key] is null ? otherwise : Needed(key);

        // Throws if a number is missing or damaged: with 0 in its place, the hero would lose what he owns.
        uint Needed(string key) => data[key].TryAs(out uint number) ? number : throw new JsonException($"The hero's {key} is no number.");
    }

    void ReadGear(JsonNode data)
    {
        // If the key is there but holds no list, the gear is read as empty and the old keys are
        // not tried.
        if (data["equipment"] is { } worn)
            _equipPackage.UnpackFromJsonData(worn as JsonArray ?? []);
        else
            for (int slot = 0; slot < GearSlots; slot++) // the oldest saves have a key for each slot
                if (data[$"EQ_{slot}"] is { } item)
                    _equipPackage.GetItemByIdx(slot)!.UnpackFromJsonData(item, this);
    }

    /// <summary>Reads the pets and keeps only the most grown one of each family. The others are never created, so they give the hero no bonuses.</summary>
    void ReadPets(JsonNode data)
    {
        // Without the key "pets", the entries are sought in the hero's object itself. A lookup
        // gives an empty sequence for a missing group, so neither loop below needs a check.
        var known = (data["pets"] ?? data).Entries("PETCNT", "PET").ToLookup(static pet => DataManager.Instance().GetPetData(Pet.IdOf(pet)) is not null);
        foreach (var family in known[true].GroupBy(static pet => Pet.FamilyOf(Pet.IdOf(pet))))
        {
            var pet = new Pet(this);
            // The highest id in a family counts as the most grown: of 101 and 103, the pet with
            // 103 is kept.
            pet.UnpackFromJsonData(family.MaxBy(Pet.IdOf));
            _listPet.Add(pet);
        }
        foreach (var stray in known[false])
            _unknownPets.Add(stray);
    }

    void ReadRides(JsonNode data)
    {
        _curRideID.data = data["curRide"].As(_curRideID.data);
        foreach (var saved in data["dicRide"] as JsonArray ?? [])
        {
            var ride = new Ride(this);
            // An entry that is null or that the ride refuses is kept as unknown. If two entries
            // have the same id, the later one wins.
            if (saved is not null && ride.UnpackFromJsonData(saved))
                _dicRide[ride._id] = ride;
            else
                _unknownRides.Add(saved);
        }
        // Mounting waits until all rides are read, since the current one may stand anywhere in the
        // list. If it isn't among them, nothing is mounted.
        if (_dicRide.TryGetValue(_curRideID.data, out var mounted))
            mounted.Mount();
    }

    void ReadSkins(JsonNode data)
    {
        // Damaged entries read as 0 and are skipped. Duplicates are skipped too, or their
        // advantages would be added twice.
        foreach (var saved in data["skin"] as JsonArray ?? [])
            if (saved.As(0u) is not 0 and var skin && !_arrSkin.Contains(skin))
            {
                _arrSkin.Add(skin);
                // FromJson takes no advantages from the text. Those of the skins are added here,
                // those of the gear later in CalaculatePlayerAttr.
                foreach (uint right in DataManager.Instance().GetSkinData(skin)?._right ?? [])
                    _roleRight.AddRight(right, _eRightEvent.Temple);
            }
        _curSkin.data = data["curskin"].As(_curSkin.data);
    }

    /// <summary>
    /// Cuts a flat list into groups, one for each slot. With two values per slot, a list of five
    /// fills slots 0 and 1 and drops the fifth value. Groups beyond GearSlots are ignored, and
    /// slots without a group keep what they had.
    /// </summary>
    static void ReadSlots(JsonNode? saved, int valuesPerSlot, Action<int, JsonNode?[]> read)
    {
        foreach (var (slot, values) in (saved as JsonArray ?? []).Chunk(valuesPerSlot).Index())
            if (slot < GearSlots && values.Length == valuesPerSlot)
                read(slot, values);
    }

    /// <summary>
    /// Reads id and value in turn: "7", 3, "9", -2 gives 7 → 3 and 9 → 0. A last id without a value
    /// is dropped, and a repeated id keeps its last value. The map is emptied even if the key is
    /// missing.
    /// </summary>
    static void ReadPairs(JsonNode? saved, Dictionary<uint, int> map)
    {
        map.Clear();
        foreach (var pair in (saved as JsonArray ?? []).Chunk(2))
            if (pair is [var id, var value])
                map[id.As(0u)] = Math.Max(0, value.As(0));
    }

    static JsonArray ToTextArray(IEnumerable<uint> numbers) => [.. numbers.Select(static number => number.ToJsonText())];

    /// <summary>
    /// The counterpart of ReadPairs: each id is written as text and followed by its value as a
    /// number.
    /// </summary>
    static JsonArray ToPairArray(Dictionary<uint, int> map) =>
        [.. map.SelectMany(static pair => new JsonNode[] { pair.Key.ToJsonText(), JsonValue.Create(pair.Value) })];
}
