namespace Gloamhold;

// What a film adds to what he has brought home.
public sealed partial class Player
{
    /// <summary>Videos that multiplied a reward today.</summary>
    [Saved("ADEXP")] public RandomData._UINT _uLastExpAdTimes;
    [Saved("ADFOOD")] public RandomData._UINT _uLastFoodAdTimes;
    [Saved("ADCOIN")] public RandomData._UINT _uLastCoinAdTimes;

    /// <summary>What the foes of this layer have left him since the last film. It is saved with the layer.</summary>
    internal RandomData._INT64 _spoilsExp, _spoilsGold, _spoilsFood;

    /// <summary>For what his foes have left him since the last film. What he claims or sells on the way is paid once.</summary>
    public (int Exp, int Gold, int Food) RunBonus => BonusFor(_spoilsExp, _spoilsGold, _spoilsFood);

    /// <summary>So much more he gets for a film; nothing if he has seen enough of them today.</summary>
    public static (int Exp, int Gold, int Food) BonusFor(long exp, long gold, long food)
    {
        var game = GameApplication.Instance;
        return (game._mulExpAdCfg.GetData(Whole(exp)), game._mulCoinAdCfg.GetData(Whole(gold)), game._mulPetFoodAdCfg.GetData(Whole(food)));

        static int Whole(long gained) => (int)Math.Clamp(gained, 0, int.MaxValue);
    }

    /// <summary>He has seen the film at the end of a layer.</summary>
    public void TakeRunBonus()
    {
        TakeBonus(RunBonus);
        ForgetSpoils();
        DataManager.Instance().SaveUserData();
    }

    /// <summary>He goes on or home. Who needs no films has what one would bring.</summary>
    public void LeaveWithBonus()
    {
        if (IsBuyADVIP())
            TakeRunBonus();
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

    /// <summary>Takes what a foe leaves. On a run a film can better it.</summary>
    void TakeSpoils(MonsterData foe)
    {
        var (level, exp, gold, food) = (GetLevel(), GetExp(), GetPurse(Resource.Gold)!.Gained, GetPetFood());
        TakeLoot(foe);
        if (GameApplication.Instance.Run is null)
            return;
        _spoilsExp.data += ExpSince(level, exp);
        _spoilsGold.data += GetPurse(Resource.Gold)!.Gained - gold;
        _spoilsFood.data += GetPetFood() - food;
    }

    /// <summary>No film betters them any more: each layer has its own.</summary>
    internal void ForgetSpoils() => _spoilsExp.data = _spoilsGold.data = _spoilsFood.data = 0;
}
