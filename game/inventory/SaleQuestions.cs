namespace Gloamhold;

/// <summary>What is asked before something goes that is easily missed: a jewel, a chest, what the smith needs, or gear that a build needs.</summary>
static class SaleQuestions
{
    const uint PlainJewels = 3; // the last order of them

    /// <summary>Names a thing, and how many of it.</summary>
    public static readonly TipLook Usual = new("1191112", "8066", TipAnswer.YesOrNo, "1221006", "@no");

    static readonly TipLook _ofBuild = Usual with { Text = "@sellFromBuild" };

    /// <summary>Asks about one after the other. Nothing is sold before the last answer, and then only what he has agreed to: what has joined it since stays his.</summary>
    public static void Ask(Player hero, Item[] things, Action<Item[]> sell)
    {
        var asked = things.ToDictionary(static item => item, static item => (Id: item._idData, Count: item.GetOverlayCnt()));
        Ask(hero, things, agreed =>
        {
            agreed = [.. agreed.Where(item => item._idData == asked[item].Id)];
            var joined = agreed.Select(item => (Item: item, Id: item._idData, More: (long)item.GetOverlayCnt() - asked[item].Count))
                .Where(static stack => stack.More > 0).ToArray();
            foreach (var (item, _, more) in joined)
                item._uOverlayCnt -= (uint)more;
            sell(agreed);
            foreach (var (_, id, more) in joined)
                hero.GetReward(id, more, nameof(SaleQuestions), GainKind.Promised, shows: false);
        }, 0);
    }

    /// <param name="from">Those before it are settled.</param>
    static void Ask(Player hero, Item[] things, Action<Item[]> sell, int from)
    {
        int next = Array.FindIndex(things, from, item => item._nEquitLock == 0 && Look(hero, item) is not null);
        if (next < 0)
        {
            sell(things);
            return;
        }
        var (look, words) = Look(hero, things[next])!.Value;
        var tip = uiManager.Instance.Of<uiTip>();
        if (IsPrecious(things[next]))
            uiManager.Instance.Of<uiFarewell>().Ask("1221006", "@sellPrecious", words, Agree, Refuse);
        else
            tip.Ask(look, () => Ask(hero, things, sell, next + 1), Refuse, words: words);

        void Agree()
        {
            uiManager.Instance.Of<uiFarewell>().Close();
            Ask(hero, things, sell, next + 1);
        }

        // The question is still about to close then.
        void Refuse() => tip.Later("sale", 0, () => Ask(hero, [.. things.Where((_, i) => i != next)], sell, next), real: true);
    }

    /// <summary>Many other jewels are in it, or a prize of his choice, and it brings next to nothing.</summary>
    static bool IsPrecious(Item item) => item._itemData is { } data
        && (data.isGem() && data._order > PlainJewels || data._effectType == eItemEffectType.eItemEffectTypeChest);

    static (TipLook Look, object[] Words)? Look(Player hero, Item item) => item._itemData is not { } data ? null
        : hero.NeederOf(item) is { } needer ? (_ofBuild, [needer])
        : data._type is eItemType.eItemTypeGem or eItemType.eItemTypeMaterial or eItemType.eItemTypeDemon || data._effectType == eItemEffectType.eItemEffectTypeChest
            ? (Usual, [data.getPreTitleAndName(), item.GetOverlayCnt()])
        : null;
}
