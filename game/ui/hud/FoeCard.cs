using System.Numerics;

namespace Gloamhold;

/// <summary>Describes a foe before the fight: his strengths and skills, the health that a fight would cost, and what he can leave.</summary>
/// <param name="root">The widget that contains the named parts.</param>
public sealed class FoeCard(Widget root)
{
    /// <summary>The share of the hero's health below which a fight is easy.</summary>
    public const double EasyFightCost = .15;

    const float PreferredMiddle = 640, Highest = 1270, BaseHeight = 232, LineHeight = 27, SkillHeight = 62;
    const float SpaceAboveHead = 1.6f; // world units above a head that still count as pointing at it
    const int StrengthsPerLine = 3;

    /// <summary>The verdicts on a fight, by the share of health that it will cost.</summary>
    static readonly (double Below, string Text, Colour Colour)[] _verdicts =
        [(EasyFightCost, "@foeEasy", SignalColours.Good), (.5, "@foeFair", Colour.Of(0xEDF4A2)), (1, "@foeHard", Colour.Of(0xFFC04A)), (double.PositiveInfinity, "@foeDeadly", SignalColours.Bad)];

    readonly Slot[] _dropSlots = [.. root["leaves"].Children.OfType<Slot>()];
    readonly Widget[] _skillLines = [.. root["ways"].Children.OfType<Widget>()];
    GameMapBlock? _block;
    bool _isOutdated;

    static DataManager Data => DataManager.Instance();

    /// <summary>Shows the foe on a block; null hides the card.</summary>
    /// <param name="lowest">The lowest height on the canvas that the card may cover.</param>
    public void Show(GameMapBlock? block, float lowest)
    {
        if (block != _block || _isOutdated)
            Describe(block);
        if (block is not null && GameApplication.Instance.Run is { View: { } view } run && HeadBars.WorldCameraOf(root.Scene) is { } eye)
            PlaceCard(lowest, HeightRangeOf(eye, run.At, HeroTop), HeightRangeOf(eye, (block.X, block.Y), view.TopOf(block), blocksBeside: 1));
    }

    /// <summary>Describes the foe again, because the verdict depends on the hero's health, gear and statuses.</summary>
    public void Refresh() => _isOutdated = true;

    /// <summary>The height of the hero's head in the world, on his ride too.</summary>
    static float HeroTop => GameApplication.Instance.GetPlayer() is { _objModel: { Gone: false } body } hero ? body.WorldPosition.Y + hero.GetColliderBoxY() : 0;

    /// <summary>Returns the part of the canvas's height that somebody covers, with his block.</summary>
    /// <param name="blocksBeside">The number of blocks beside him that are his too, and can be pointed at.</param>
    static (float Low, float High) HeightRangeOf(Camera eye, (int X, int Y) at, float top, int blocksBeside = 0)
    {
        var middle = GameMap.GetBlockPosition(at.X, at.Y);
        return (eye.ToScreen(middle + new Vector3(.5f + blocksBeside, 0, .5f) * BlockLayer.BlockSize).Y, eye.ToScreen(middle with { Y = top + SpaceAboveHead }).Y);
    }

    /// <summary>Places the card above, below or between the hero and the foe, wherever most room is. If that is too little, the card shrinks.</summary>
    void PlaceCard(float lowest, (float Low, float High) one, (float Low, float High) other)
    {
        var (lower, upper) = one.Low < other.Low ? (one, other) : (other, one);
        var room = (From: lowest, To: lower.Low);
        foreach (var gap in (ReadOnlySpan<(float From, float To)>)[(MathF.Max(lowest, lower.High), MathF.Min(Highest, upper.Low)), (MathF.Max(lower.High, upper.High), Highest)])
            if (gap.To - gap.From > room.To - room.From)
                room = gap;
        float height = root.Size.Y, scale = MathF.Min(1, (room.To - room.From) / height), half = height * scale / 2;
        root.Scale = new(scale);
        root.Position = new(0, MathF.Max(room.From + half, MathF.Min(PreferredMiddle, room.To - half)) - height / 2, 0);
    }

    void Describe(GameMapBlock? block)
    {
        (_block, _isOutdated) = (block, false);
        root.Active = block is not null;
        if (block is null || Data.GetMonsterData(block.Monster) is not { } data)
            return;
        var foes = GameApplication.Instance.Run!.CreateMonsters(block);
        var foe = foes.GetMonsterByIdx(0);
        eRoleAttr[] strengths = [.. FoeLook.ShownAttributesOf(foe.GetAttr())];
        root.Height = BaseHeight + LineHeight * ((strengths.Length + StrengthsPerLine - 1) / StrengthsPerLine) + SkillHeight * ShowSkills(foe);
        var (kind, pill) = FoePanel.KindOf(data.IsBoss ? eBlockFuncType.eBFTypeMonsterBoss : block.Kind); // a boss who guards the way down is shown as a boss, not as a gatekeeper
        root["face"].Icon = data._icon;
        root["name"].Text = data.getName();
        root["level"].Text = Phrases.Level(data._uLevel);
        root["kind"].Skin = pill;
        root["kind/txt"].Say(kind);
        (root["element"].Icon, root["element"].Active) = (FoePanel.ElementOf(foe), FoePanel.ElementOf(foe) is not null);
        (root["others"].Text, root["others"].Active) = ($"+{foes.Monsters.Count - 1}", foes.Monsters.Count > 1);
        var counted = FoeLook.WithDefaults(foe.GetAttr());
        root["strengths"].Children.OfType<Widget>().Fill(strengths, (part, kind) =>
            (part["icon"].Icon, part["val"].Text) = (AttributeLines.IconOf(kind), counted.GetLine(kind)));
        Judge(root, foes);
        root["leavesWhat"].Say(foe.HasLeftLoot ? "@emptyPockets" : "@foeLeaves");
        uint[] drops = foe.HasLeftLoot ? [] : [.. DropsOf(data).DistinctBy(static id => Data.GetItemData(id)?._icon)];
        _dropSlots.Fill(drops, static (slot, thing) => slot.Show(thing, 1));
    }

    /// <summary>Shows the foe's tricks and skills. Returns the number of lines.</summary>
    int ShowSkills(Monster foe)
    {
        (string Icon, string Text, Colour? Colour)[] skills =
        [
            .. foe.Tricks.Select(static trick => trick.Data).OfType<AICtrlData>().Select(static trick => (trick._icon, Records.Text(trick._descID), (Colour?)Colour.Of(0xFFC04A))),
            .. foe.GetMonsterData()._arrSkillID.Select(Data.GetSkillData).OfType<SkillData>().Select(static skill => (skill._icon, skill.getDesc(), (Colour?)null)),
        ];
        _skillLines.Fill(skills, static (line, way) => (line["icon"].Icon, line["txt"].Text, line["txt"].TextColour) = way);
        return Math.Min(skills.Length, _skillLines.Length);
    }

    /// <summary>Writes into the parts "verdict" and "cost" how a fight would go for the hero as he is now.</summary>
    internal static void Judge(Widget root, MonsterGroup foes)
    {
        var (cost, text, colour) = Judge(foes);
        root["verdict"].Say(text);
        root["verdict"].TextColour = colour;
        root["cost"].Text = cost < 1 ? GameApplication.Instance.Texts.Format("@foeCost", Math.Max(1, (int)Math.Round(cost * 100))) : "";
    }

    /// <summary>Returns the share of the hero's health that a fight would cost, and the verdict on that.</summary>
    internal static (double Cost, string Text, Colour Colour) Judge(MonsterGroup foes)
    {
        double cost = Odds.EstimateCost(GameApplication.Instance.GetPlayer()!, foes);
        var (_, text, colour) = Array.Find(_verdicts, verdict => cost < verdict.Below);
        return (cost, text, colour);
    }

    /// <summary>Returns the items that a monster can leave. The first item of a group stands for all of them.</summary>
    internal static IEnumerable<uint> DropsOf(MonsterData monster)
    {
        if (Data.GetDropTableData(monster._idDropTable) is not { } table)
            yield break;
        if (table._moneyMax.data > 0)
            yield return Resource.Gold;
        for (int i = 0; i < CommonDefine._dropTableMaxItem; i++)
            if (table._arrDropMixID[i] is not 0 and var id && table._arrDropConType[i] == 0 && table._arrDropConData[i] > 0) // drops of another type than 0 never happen
                yield return Data.FirstOfDrop(id);
    }
}
