using System.Globalization;
using static Gloamhold.eItemEffectType;

namespace Gloamhold;

public sealed partial class ItemPackage
{
    /// <summary>Uses an item, or all of its kind if it only stands for something else. Returns false if nothing happened.</summary>
    /// <remarks>An item that has no effect now isn't used up: a potion at full health, a pet that the hero already has, a teleport stone outside the dungeon.</remarks>
    /// <param name="disappearTime">The expiry time of the item; 0 for any.</param>
    public bool UseItem(Player target, uint idItem, uint disappearTime = 0)
    {
        bool isAtHome = !GameApplication.Instance.IsInGame; // at home the hero reaches the bag too, though its slots are closed
        for (int i = _arrItem.Length - 1; i >= 0; i--)
            if ((_arrOpen[i] || isAtHome) && _arrItem[i] is var item && item.HasIdAndExpiry(idItem, disappearTime))
            {
                if (item._itemData is not { } data)
                    return false;
                if (data._effectType == eItemEffectTypeChest)
                {
                    GameApplication.Instance.ChestOpened?.Invoke(idItem); // the chest is used up later, when the player has chosen a prize
                    return true;
                }
                if (data.IsUsedTogether)
                {
                    uint all = GetItemOverlayAmount(idItem, onlyOpen: !isAtHome);
                    return Use(data, target, all) && DelItem(idItem, (int)all);
                }
                if (!Use(data, target))
                    return false;
                item._uOverlayCnt--;
                if (item._uOverlayCnt == 0)
                    item.Clear();
                return true;
            }
        return false;
    }

    /// <summary>Applies the effect of an item. Returns false if it has none now.</summary>
    /// <param name="units">The number of items used together.</param>
    internal static bool Use(ItemData data, Player target, uint units = 1)
    {
        var (amount, more) = (data._effectData0, data._effectData1);
        switch (data._effectType)
        {
            case eItemEffectTypeAddHP:
                return Heal(target, amount);
            case eItemEffectTypeAddHPPercent:
                return Heal(target, PercentOf(amount, target.GetMaxHp()) + more);
            case eItemEffectTypeAddMP:
                return RestoreMana(target, amount);
            case eItemEffectTypeAddMPPercent:
                return RestoreMana(target, PercentOf(amount, target.GetMaxMp()) + more);
            case eItemEffectTypeAddStatus:
                return AddStatus(target, amount);
            case eItemEffectTypeAddExtMoney:
                Sound("getcoin", target);
                return target.GiveFind(Resource.Gold, amount, promised: true); // the hero owns this gold already, so a full store must not cut it
            case eItemEffectTypeDoubleExp when target.IsMaxLevel:
                return false;
            case eItemEffectTypeDoubleExp:
                target.AddDoubleExpTime(amount);
                return true;
            case eItemEffectSoulItem:
                return Become(Resource.Souls, amount);
            case eItemEffectPetItem:
                return target.OnGetPet(amount) || target.ExchangeTwin(data);
            case eItemEffectTypeRideItem:
                return target.OnGetRide(amount) || target.ExchangeTwin(data);
            case eItemEffectTypeSkin:
                return target.OnGetSkin(amount, shows: true) || target.ExchangeTwin(data);
            case eItemEffectTypeHeadFrame:
                return target.AddHeaderFrame(amount) || target.ExchangeTwin(data);
            case eItemEffectTypeRandomExchange:
                return Exchange(data._effectStr, target);
            case eItemEffectRandomTransport:
                return target.RandomTransport();
            case eItemEffectTransportNearEnter:
                return target.TransportNearEnter();
            case eItemEffectFollowStone:
                return target.FollowStone();
            case eItemEffectTypeNone when data._exchangeID != 0:
                return Become(data._exchangeID, data._exchangeCount.data);
            default:
                Log.Warn($"UseItem Undefine {data._id}");
                return false;
        }

        bool Become(uint id, uint each)
        {
            target.GetReward(id, (long)each * units, nameof(Use), GainKind.Promised);
            return true;
        }
    }

    static bool AddStatus(Player target, uint status)
    {
        bool helps = target.GetHp() > 0 && target.GetRoleStatus().AddStatus(status, durationOverride: 0, unsaved: false, skillOwner: null) is not null;
        if (helps)
            Sound("getbuffer", target);
        return helps;
    }

    static bool Heal(Player target, long health)
    {
        bool helps = target.GetHp() > 0 && target.GetHp() < target.GetMaxHp();
        if (helps)
        {
            target.AddHp(health);
            target.Did(Deed.DrankHealth);
            ShowPotion(target, Player.TextWithNumber(1122, "生命+", health), "heal");
        }
        return helps;
    }

    static bool RestoreMana(Player target, long mana)
    {
        bool helps = target.GetHp() > 0 && target.GetMp() < target.GetMaxMp();
        if (helps)
        {
            target.AddMp((int)Math.Min(int.MaxValue, mana));
            target.Did(Deed.DrankMana);
            ShowPotion(target, Player.TextWithNumber(1123, "魔法+", mana), "mana");
        }
        return helps;
    }

    static void ShowPotion(Player target, string text, string look)
    {
        target.ShowFloatingText(text, look);
        Sound("drinkmedical", target);
        target.PlayFX(look, "");
    }

    static long PercentOf(uint percent, long whole) => (long)(percent / 100.0 * whole);

    static void Sound(string name, Player target) => GameApplication.Instance.Sound.Effects.Play(name, target.GetPosition());

    /// <summary>Gives a random prize for the hero's deepest layer, and shows it. Returns false if the bag lacks room for any possible prize, so that the player can't rule prizes out by filling it.</summary>
    /// <param name="entries">Entries separated by ";", such as "1_20_weight_item_count_weight_item_count" for the layers 1 to 20.</param>
    static bool Exchange(string entries, Player target)
    {
        foreach (string entry in entries.Split(';'))
        {
            uint[] numbers = [.. entry.Split('_').Select(static part => uint.TryParse(part, CultureInfo.InvariantCulture, out uint number) ? number : 0)];
            if (numbers.Length < 5 || target.GetMaxMapLev() < numbers[0] || target.GetMaxMapLev() > numbers[1])
                continue;
            uint[][] chances = [.. numbers[2..].Chunk(3).Where(static chance => chance.Length == 3)];
            if (!Array.TrueForAll(chances, chance => target.Fits(new CItemInfo(chance[1], (int)chance[2]))))
                return false;
            if (WeightedChoice.Draw(chances, static chance => (int)chance[0]) is [_, > 0 and var thing, > 0 and var count])
            {
                var prize = target.TakePrize(thing, count, nameof(Exchange));
                GameApplication.Instance.Unwrapped?.Invoke([prize]);
            }
            return true;
        }
        return true;
    }
}
