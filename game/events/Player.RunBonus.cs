namespace Gloamhold;

// What a film adds to what his run has brought since the last one.
public sealed partial class Player
{
    /// <summary>What the run had brought when it was last bettered; of pet food, what he had.</summary>
    [Saved] RandomData._INT64 _betteredExp, _betteredGold, _betteredFood;

    public (int Exp, int Gold, int Food) RunBonus
    {
        get
        {
            var game = GameApplication.Instance;
            return (game._mulExpAdCfg.GetData(Since(RunExp, _betteredExp)), game._mulCoinAdCfg.GetData(Since(RunGold, _betteredGold)), game._mulPetFoodAdCfg.GetData(Since(GetPetFood(), _betteredFood)));

            static int Since(long now, long then) => (int)Math.Clamp(now - then, 0, int.MaxValue);
        }
    }

    /// <summary>He has seen the film.</summary>
    public void TakeRunBonus()
    {
        var (exp, gold, food) = RunBonus;
        if (exp > 0)
        {
            _uLastExpAdTimes.data++;
            AddExp(exp, mul: false);
        }
        if (gold > 0)
        {
            _uLastCoinAdTimes.data++;
            GetReward(Resource.Gold, gold, nameof(TakeRunBonus), GainKind.Promised);
        }
        if (food > 0)
        {
            _uLastFoodAdTimes.data++;
            GetReward(Resource.PetFood, food, nameof(TakeRunBonus), GainKind.Promised);
        }
        CountBonusFromHere();
        DataManager.Instance().SaveUserData();
    }

    void CountBonusFromHere()
    {
        _betteredExp.data = RunExp;
        _betteredGold.data = RunGold;
        _betteredFood.data = GetPetFood();
    }
}
