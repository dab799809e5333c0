namespace Gloamhold;

// The bonus that a film adds to the loot of a layer.
public sealed partial class Player
{
    /// <summary>The number of films today that have increased experience, pet food and gold.</summary>
    [Saved("ADEXP")] public RandomData._UINT _uLastExpAdTimes;
    [Saved("ADFOOD")] public RandomData._UINT _uLastFoodAdTimes;
    [Saved("ADCOIN")] public RandomData._UINT _uLastCoinAdTimes;

    /// <summary>The loot from foes on this layer since the last film. It is saved with the layer.</summary>
    internal RandomData._INT64 _spoilsExp, _spoilsGold, _spoilsFood;

    /// <summary>The bonus that a film gives now. Only loot from foes counts, not what the hero claims or sells on the way.</summary>
    public (int Exp, int Gold, int Food) RunBonus => BonusFor(_spoilsExp, _spoilsGold, _spoilsFood);

    /// <summary>Returns the bonus that a film adds to some loot; zeros if the hero has seen enough films today.</summary>
    public static (int Exp, int Gold, int Food) BonusFor(long exp, long gold, long food)
    {
        var game = GameApplication.Instance;
        return (game._mulExpAdCfg.GetData(ToInt(exp)), game._mulCoinAdCfg.GetData(ToInt(gold)), game._mulPetFoodAdCfg.GetData(ToInt(food)));

        static int ToInt(long gained) => (int)Math.Clamp(gained, 0, int.MaxValue);
    }

    /// <summary>Gives the bonus after the film at the end of a layer.</summary>
    public void TakeRunBonus()
    {
        TakeBonus(RunBonus);
        ResetSpoils();
        DataManager.Instance().SaveUserData();
    }

    /// <summary>Called when the hero leaves a layer. If he has the pass that replaces films, he gets the bonus without one.</summary>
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
            AddExp(bonus.Exp, appliesBonuses: false);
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

    /// <summary>Gives the hero the loot of a foe. On a run, it also counts for the bonus of the next film.</summary>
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

    /// <summary>Removes the loot that counts for the next film. Each layer has a film of its own.</summary>
    internal void ResetSpoils() => _spoilsExp.data = _spoilsGold.data = _spoilsFood.data = 0;
}
