using static Gloamhold.GamePvp._PVPType;

namespace Gloamhold;

// The way into the sealed land.
public sealed partial class GameApplication
{
    internal const string AlreadyBeaten = "40090082";

    /// <summary>Asks how the sealed land stands, unless that is known. Once it is sealed again he asks a last time, for something of his may still be there.</summary>
    public void CheckSealedLandInfo()
    {
        if (Data.GetCurEvent(eEventType.eEventSealedLand) is not null ? Data._sealedLand?.IsStale(GetServerTime()) != false : Data._sealedLandBeginTime.Length > 0)
            Network?.RequestSealedLandInfo();
    }

    /// <summary>The world has told how it stands.</summary>
    /// <param name="land">Nothing if it is shut.</param>
    internal void Learn(SealedLandInfo? land)
    {
        if (land?.IsOpen(GetServerTime()) == false)
            land = null; // a last fight was told
        string begin = land?.BeginTime ?? "";
        if (begin != Data._sealedLandBeginTime)
        {
            (Data._sealedLandBeginTime, Data._showSealedLandStory.data) = (begin, 0);
            Array.Clear(Data._sealedLandRanks);
            Data.SaveCacheData();
        }
        Data._sealedLand = land;
        Windows.Changed();
    }

    /// <summary>Leads the hero to a guard, or to Grandmother Weather, who have as much health as all others have left them.</summary>
    /// <param name="tower">From 0; where a guard stands.</param>
    public void ChallengeSealedLand(int tower)
    {
        if (Network is not { } network || !CanFight())
            return;
        Windows.ShowWaitingWnd(true);
        network.RequestSealedLandInfo(() =>
        {
            Windows.ShowWaitingWnd(false);
            if (CanFight())
                Face(Data._sealedLand!, tower);
        }, () => Refuse(NobodyThere));

        bool CanFight() => MayGo(Data._sealedLand switch
        {
            null or { Part: 1 } => NobodyThere,
            { FightsLeft: 0 } => NoFightsLeft,
            var land when land.FoeAt(tower).Hp < 1 => AlreadyBeaten,
            _ => null,
        });
    }

    /// <summary>Nothing keeps him from a fight. Else he is told what.</summary>
    bool MayGo(string? why)
    {
        if (why is not null)
            Windows.HintText(why, bad: true);
        return why is null;
    }

    /// <summary>He stands before one of them.</summary>
    public void Face(SealedLandInfo land, int tower)
    {
        var foe = land.FoeAt(tower);
        if (Data.GetMonsterData(foe.Id) is not { } monster)
        {
            Windows.HintText(NobodyThere, bad: true);
            return;
        }
        uint number = GetServerTime();
        GetGamePvp().StartPve(monster, new(PVESealedLand, End)
        {
            MaxHp = foe.MaxHp,
            Hp = foe.Hp,
            Tricks = foe.Tricks,
            Seconds = land.BattleSeconds,
        });

        void End(SideResult result)
        {
            long damage = foe.Hp - result.FoeHp;
            if (!result.Fled)
                Network?.RequestSealedLandDamage(land.Part, tower, number, damage, result.Damage, counted => Windows.Of<uiSealedLand>().ShowPrize(land, counted), Unheard);
            Windows.Of<uiSealedLand>().ShowResultWnd(land, tower, damage, result);
        }
    }
}
