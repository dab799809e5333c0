namespace Gloamhold;

/// <summary>The numbers that balance the game. If their table is missing, defaults replace them.</summary>
public sealed class GameConfig(ConfigRows rows)
{
    const int LoginTiers = 3, RowsPerTier = 37; // rewards for logins have three tiers, which depend on the hero's deepest layer

    readonly ArrayTemplate_INT _fillEnergyAmount = rows.Prices(54), _fillEnergyCostGem = rows.Prices(56);

    // The hero and the layers.
    public readonly float _fAttackSpeedBaseMS = rows.Get(2, 1000f);
    public readonly int _maxPlayerLevel = rows.Get(3, 70);
    public readonly int _maxMapLevel = rows.Get(5, 300);
    public readonly RandomData._INT _uInitCoin = rows.Get(57, 1000).Guarded();
    public readonly RandomData._INT _uInitGem = rows.Get(58, 100000).Guarded();
    public readonly RandomData._INT _reliveNeedBaseGem = rows.Get(43, 50).Guarded();
    public readonly int _exploreLevelRewardDropTableBeginID = rows.Get(45, 10000); // the drop table of the first layer chest
    public readonly RandomData._INT _uResetAttrOrSkillCostGem = rows.Get(49, 45).Guarded();
    public readonly uint[] _arrEquipLayer = [.. Pairs(rows, 223).Select(pair => pair.Layer)], _arrEquipLayerTxt = [.. Pairs(rows, 223).Select(pair => pair.Text)]; // the first layer of each grade of gear, and the id of a text about it
    public readonly string[] _mapEquip = rows.Text(262).Split(';'); // gear for reaching certain layers, such as "3_105001": layer and item
    public readonly RandomData._UINT _minCoolTime = rows.Get(232, 1u).Guarded(); // seconds between two potions outside fights
    public readonly uint[] _arrSpeedToolStatus = rows.List<uint>(233); // the statuses that a speed rune can give
    public readonly int _jubaopenTipTime = rows.Get<int>(234); // seconds of a race until its treasure is announced; below: until it appears, how long it stays, and how long its effect lasts
    public readonly RandomData._UINT _jubaopenAppearTime = rows.Get<uint>(235).Guarded(), _jubaopenDisappearTime = rows.Get<uint>(236).Guarded();
    public readonly RandomData._INT _jubaopenEffectTime = rows.Get<int>(237).Guarded();
    public readonly RandomData._UINT _crazyMap = ((uint)rows.List<float>(265, minLength: 3, '_')[0]).Guarded(); // from this layer on, a gatekeeper goes mad during a long fight
    public readonly RandomData._FLOAT _crazyTime = rows.List<float>(265, minLength: 3, '_')[1].Guarded(); // seconds of a fight until a gatekeeper goes mad
    public readonly RandomData._UINT _crazyStatusID = ((uint)rows.List<double>(265, minLength: 3, '_')[2]).Guarded(); // the status of a mad gatekeeper
    // How a weapon glows.
    public readonly string _duntEffect = rows.Text(211), _iceEffect = rows.Text(212), _fireEffect = rows.Text(213), _thunderEffect = rows.Text(214), _toxicEffect = rows.Text(215);

    // The price in gems of one missing unit.
    public readonly RandomData._FLOAT _fCoinExchangeGem = rows.Get(59, .1f).Guarded();
    public readonly RandomData._FLOAT _fIronExchangeGem = rows.Get(60, 1f).Guarded(), _fTongExchangeGem = rows.Get(61, 2f).Guarded(), _fSilverExchangeGem = rows.Get(62, 3f).Guarded();
    public readonly RandomData._FLOAT _fPetBallExchangeGem = rows.Get(72, 10f).Guarded(), _fPetFoodExchangeGem = rows.Get(73, 1f).Guarded();

    // Energy.
    public readonly RandomData._INT _uEnergyMax = rows.Get(52, 12).Guarded(), _VIPEnergyMax = rows.Get(53, 30).Guarded();
    public readonly RandomData._INT _uPerEnergyTime = rows.Get(55, 600).Guarded(); // seconds until one point returns
    public readonly RandomData._INT _uVideoADRewardEnergy = rows.Get(66, 3).Guarded();
    public readonly RandomData._UINT _u12HoursEnergyReward = 6u.Guarded();

    // Bag, shop and smithy.
    public readonly int _packageStartSize = rows.Get(6, 15), _storeStartSize = rows.Get(7, 20);
    public readonly string[] _arrBackSlotExtendCost = rows.Text(11).Split(';'), _arrStoreSlotExtendCost = rows.Text(12).Split(';'); // one entry for each five slots; the price in gems is after "_"
    public readonly string[] _arrOldBackSlotExtendCost = rows.Text(13).Split(';'), _arrOldStoreSlotExtendCost = rows.Text(14).Split(';');
    public readonly RandomData._INT _shopReflashCostGem = rows.Get(10, 50).Guarded();
    public readonly uint[] _arrObsidianShopRate = rows.List<uint>(216, minLength: 6); // how likely goods for obsidian are, by rarity
    public readonly RandomData._INT _fixOpenGemSlotItemID = rows.Get(17, 201035).Guarded();
    public readonly int _fixRecastItemID = rows.Get(18, 201034);
    public readonly int _BlacksmithStrengthLimitLev = rows.Get(35, 1), _BlacksmithDemonLimtLev = rows.Get(36, 1), _BlacksmithEmbedLimtLev = rows.Get(37, 1);
    public readonly int _BlacksmithRecastLimitLev = rows.Get(38, 2), _BlacksmithAlchemyLimitLev = rows.Get(39, 2);
    public readonly RandomData._UINT _autoRecastMapLayer = rows.Get<uint>(231).Guarded();

    // Mines.
    public readonly RandomData._INT _nPerMineWokerNumber = rows.Get(8, 5).Guarded();
    public readonly RandomData._INT _mineEmpolyWorkerMax = rows.Get(31, 100).Guarded();
    public readonly ArrayTemplate_INT _arrMineworkerCostMoney = rows.WorkerPrices(); // by the number of workers that the hero already has
    public readonly RandomData._UINT _unlockLayerOfMineWar = rows.Get<uint>(224).Guarded(), _unlockLayerOfWorldMineWar = rows.Get<uint>(228).Guarded();
    public readonly RandomData._INT _mineWarChallengeTimes = rows.Get<int>(225).Guarded(), _mineWarChallengeBuyTimes = rows.Get<int>(227).Guarded(); // a day
    public readonly ArrayTemplate_INT _mineWarChallengePrice = rows.Prices(226);
    public readonly ArrayTemplate_INT _worldMineWarChallengePrice = rows.Prices(229);
    public readonly RandomData._INT _worldMineWarChallengeBuyTimes = rows.Get<int>(230).Guarded();

    // Duels and challenges.
    public readonly int _uArenaOpenLevel = rows.Get(51, 20);
    public readonly RandomData._INT _pvpReflashTargetListCostGem = rows.Get(33, 50).Guarded(), _pvp5TokensCostGem = rows.Get(34, 50).Guarded();
    public readonly RandomData._FLOAT _pvpDamageRate = rows.Get<float>(238).Guarded(), _pvpRecoverHpRate = rows.Get<float>(239).Guarded();
    public readonly uint[] _pvpStatus = rows.List<uint>(261);
    public readonly RandomData._INT _uPVETowerOpenLevel = rows.Get(68, 30).Guarded(), _uPVETrainOpenLevel = rows.Get<int>(264).Guarded();
    public readonly RandomData._INT _uTowerPVESecondChestGem = rows.Get(63, 50).Guarded(), _uTowerPVEThirdChestGem = rows.Get(64, 150).Guarded();
    public readonly RandomData._FLOAT _crazyTimeTrain = rows.List<float>(266, minLength: 2, '_')[0].Guarded();
    public readonly RandomData._UINT _crazyStatusIDTrain = ((uint)rows.List<double>(266, minLength: 2, '_')[1]).Guarded();
    public readonly RandomData._INT _uPVEWoodenOpenLevel = rows.Get<int>(267).Guarded();
    public readonly RandomData._UINT _uPVEWoodenID = rows.Get<uint>(268).Guarded();
    public readonly RandomData._FLOAT _woodenTime = rows.Get<float>(269).Guarded();
    public readonly RandomData._UINT _topbattle = rows.Get<uint>(271).Guarded(); // the layer that opens the summit duel
    public readonly ArrayTemplate_INT _topbattleJew = rows.Prices(272); // the last price counts for all further fights of a day

    // Pets, cards, wings, skins, artifacts.
    public readonly RandomData._INT _uPetResetGem = rows.Get(71, 50).Guarded();
    public readonly int _nRetunPetFoodPercent = rows.Get(209, 60); // the percentage that the hero gets back when a pet is reset
    public readonly uint[] _petReward = rows.List<uint>(263, minLength: 3, '_'); // the id of a pet, and the layer or the hours after which the hero gets it
    public readonly RandomData._INT _uMonsterCardOpenLevel = rows.Get<int>(210).Guarded();
    public readonly RandomData._UINT _uWingMaxLv = rows.Get<uint>(270).Guarded();
    public readonly RandomData._UINT _skinUnlockLv = rows.Get<uint>(260).Guarded();
    public readonly RandomData._INT _OneArtifactGem = rows.Get<int>(247).Guarded(), _TenArtifactGem = rows.Get<int>(248).Guarded(), _UnLockArtifact = rows.Get<int>(249).Guarded(); // the price of one draw and of ten, and the layer that opens them
    public readonly RandomData._UINT _ArtifactBreakOrder = rows.Get<uint>(250).Guarded(); // from this colour on, the player is asked before he breaks down an artifact
    public readonly RandomData._UINT _ArtifactResetLevelID = rows.List<uint>(251, minLength: 2, '_')[0].Guarded(); // the currency for resetting an artifact
    public readonly RandomData._INT _ArtifactResetLevel = rows.List<int>(251, minLength: 2, '_')[1].Guarded(); // the price of resetting an artifact
    public readonly uint[] _ArtifactRightActive = rows.List<uint>(252); // the stars that an artifact needs for each of its advantages

    // Builds that the hero can switch between.
    public readonly ArrayTemplate_INT _UnLockSnapshot = rows.Prices(253, CommonDefine._snapshot_max); // the price of each build in gems
    public readonly RandomData._INT _SnapshotRename = rows.Get<int>(254).Guarded(), _SnapshotUnlockLV = rows.Get<int>(255).Guarded();

    // Wheel and summons.
    public readonly RandomData._INT _slot1NeedGem = rows.Get<int>(218).Guarded(), _slot3NeedGem = rows.Get<int>(219).Guarded(), _slotRefreshGem = rows.Get<int>(221).Guarded();
    public readonly RandomData._UINT _slotRefreshTime = rows.Get<uint>(220).Guarded();
    public readonly RandomData._UINT _slotBigTimes = rows.Get<uint>(222).Guarded(); // turns until the big prize is certain
    public readonly RandomData._INT _OneCallBead = rows.Get<int>(244).Guarded(), _TenCallBead = rows.Get<int>(245).Guarded(), _UnLockCall = rows.Get<int>(246).Guarded(); // the price of one summons and of ten, and the layer that opens them

    // Rewards for logins, films and purchases, and the pass.
    public readonly ArrayTemplate_UINT _arrContinueLevelStep = TierLayers(rows); // the layers that a hero must have reached for each tier
    public readonly ArrayTemplate_DUINT _arrContinueLoginRewardMixID = rows.Blocks(75, LoginTiers, RowsPerTier, CommonDefine._nContinueLoginDayRewardMaxStep);
    public readonly ArrayTemplate_DUINT _arrContinueLoginRewardMixCnt = rows.Blocks(76, LoginTiers, RowsPerTier, CommonDefine._nContinueLoginDayRewardMaxStep);
    public readonly ArrayTemplate_DUINT _arrLoginRewardMixID = rows.Blocks(81, LoginTiers, RowsPerTier, CommonDefine._nLoginDayRewardMaxDay);
    public readonly ArrayTemplate_DUINT _arrLoginRewardMixCnt = rows.Blocks(82, LoginTiers, RowsPerTier, CommonDefine._nLoginDayRewardMaxDay);
    public readonly RandomData._UINT _uAdRewardGem = rows.Get(40, 5u).Guarded(), _uADRewardPerDayMax = rows.Get(41, 20u).Guarded(), _uADEgrgynRewardPerDayMax = rows.Get<uint>(42).Guarded();
    public readonly RandomData._UINT _roadOfHeroPet = rows.Get<uint>(217).Guarded();
    public readonly uint _exploreStartLayer = rows.Get<uint>(206);
    public readonly int _exploreVipLevel7 = rows.Get<int>(207), _exploreVipLevel15 = rows.Get<int>(208); // levels of the pass that its two packs give
    public readonly RandomData._UINT _uVipPointRate = rows.Get(240, 1u).Guarded(), _uLoginVipPoint = rows.Get<uint>(242).Guarded();
    public readonly RandomData._FLOAT _coinWeeklyCard = rows.Get<float>(258).Guarded(); // the share by which the weekly card increases gold found on layers
    public readonly RandomData._UINT _dialyUnlockLv = rows.Get<uint>(259).Guarded();

    /// <summary>Returns the energy that a purchase gives, by the number of earlier purchases on the same day.</summary>
    public int GetFillEnergyAmount(int index) => _fillEnergyAmount[Math.Min(index, _fillEnergyAmount.Length - 1)];

    /// <summary>Returns the price of energy in gems, by the number of earlier purchases on the same day.</summary>
    public int GetFillEnergyCostGem(int index) => _fillEnergyCostGem[Math.Min(index, _fillEnergyCostGem.Length - 1)];

    static IEnumerable<(uint Layer, uint Text)> Pairs(ConfigRows rows, int row) => rows.Text(row).Split(';').Select(pair => RecordCells.PairOr0(pair));

    static ArrayTemplate_UINT TierLayers(ConfigRows rows)
    {
        var steps = new ArrayTemplate_UINT(LoginTiers);
        for (int tier = 0; tier < LoginTiers; tier++)
            steps[tier] = rows.Get<uint>(74 + tier * RowsPerTier);
        return steps;
    }
}
