namespace Gloamhold;

/// <summary>Questions before the sale of what the player may miss: jewels, chests, materials, and gear that a build needs.</summary>
static class SaleQuestions
{
    const uint MaxPlainJewelGrade = 3;

    /// <summary>The question that names an item and its count.</summary>
    public static readonly TipLook AboutItem = new("1191112", "8066", TipAnswer.YesOrNo, "1221006", "@no");

    static readonly TipLook _aboutBuildGear = AboutItem with { Text = "@sellFromBuild" };

    /// <summary>Asks about one item after the other, and sells after the last answer. What has joined a stack since the first question is not sold.</summary>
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
        }, from: 0);
    }

    /// <param name="from">The index of the first item that may still need a question.</param>
    static void Ask(Player hero, Item[] things, Action<Item[]> sell, int from)
    {
        int next = Array.FindIndex(things, from, item => item._nEquitLock == 0 && QuestionFor(hero, item) is not null);
        if (next < 0)
        {
            sell(things);
            return;
        }
        var (look, words) = QuestionFor(hero, things[next])!.Value;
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

        // A frame later, because the last question is still closing.
        void Refuse() => tip.Later("sale", 0, () => Ask(hero, [.. things.Where((_, i) => i != next)], sell, next), real: true);
    }

    /// <summary>True for merged jewels and for chests with a choice: they are worth much more than their price.</summary>
    static bool IsPrecious(Item item) => item._itemData is { } data
        && (data.isGem() && data._order > MaxPlainJewelGrade || data._effectType == eItemEffectType.eItemEffectTypeChest);

    static (TipLook Look, object[] Words)? QuestionFor(Player hero, Item item) => item._itemData is not { } data ? null
        : hero.GetNeededBy(item) is { } needer ? (_aboutBuildGear, [needer])
        : data._type is eItemType.eItemTypeGem or eItemType.eItemTypeMaterial or eItemType.eItemTypeDemon || data._effectType == eItemEffectType.eItemEffectTypeChest
            ? (AboutItem, [data.getPreTitleAndName(), item.GetOverlayCnt()])
        : null;
}
