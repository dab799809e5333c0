namespace Gloamhold;

// What a film adds to what he has brought home.
public sealed partial class Player
{
    /// <summary>What the run had brought when it was last bettered; of pet food, what he had.</summary>
    [Saved] RandomData._INT64 _betteredExp, _betteredGold, _betteredFood;

    /// <summary>For what his run has brought since the last film.</summary>
    public (int Exp, int Gold, int Food) RunBonus => BonusFor(RunExp - _betteredExp, RunGold - _betteredGold, GetPetFood() - _betteredFood);

    /// <summary>So much more he gets for a film; nothing if he has seen enough of them today.</summary>
    public static (int Exp, int Gold, int Food) BonusFor(long exp, long gold, long food)
    {
        var game = GameApplication.Instance;
        return (game._mulExpAdCfg.GetData(Whole(exp)), game._mulCoinAdCfg.GetData(Whole(gold)), game._mulPetFoodAdCfg.GetData(Whole(food)));

        static int Whole(long gained) => (int)Math.Clamp(gained, 0, int.MaxValue);
    }

    /// <summary>He has seen the film after his run.</summary>
    public void TakeRunBonus()
    {
        TakeBonus(RunBonus);
        CountBonusFromHere();
        DataManager.Instance().SaveUserData();
    }

    internal void TakeBonus((int Exp, int Gold, int Food) bonus)
    {
        if (bonus.Exp > 0)
        {
            _uLastExpAdTimes.data++;
            AddExp(bonus.Exp, mul: false);
        }
        if (bonus.Gold > 0)
        {
            _uLastCoinAdTimes.data++;
            GetReward(Resource.Gold, bonus.Gold, nameof(TakeBonus), GainKind.Promised);
        }
        if (bonus.Food > 0)
        {
            _uLastFoodAdTimes.data++;
            GetReward(Resource.PetFood, bonus.Food, nameof(TakeBonus), GainKind.Promised);
        }
    }

    void CountBonusFromHere()
    {
        _betteredExp.data = RunExp;
        _betteredGold.data = RunGold;
        _betteredFood.data = GetPetFood();
    }
}
