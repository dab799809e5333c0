using System.Text.Json;
using System.Text.Json.Nodes;
using static Gloamhold.eNetworkError;

namespace Gloamhold;

// The server keeps a copy of the hero, and returns it to anybody who has his code.
public sealed partial class Network
{
    const string FormerKey = "GHRECOVERYKEY_FORMER";

    bool _isCopying, _isCopyDue;
    Action<bool>? _afterNextCopy;

    /// <summary>True if the server can't write to the disk. What it gets is lost when the game ends, and it takes no copies of heroes.</summary>
    public bool IsServerDataTemporary { get; private set; }

    /// <summary>The code that brings back the current hero; empty until the server has a copy of him.</summary>
    public static string RecoveryCode => App.Preferences.Get(DataManager.RecoveryKey, "");

    /// <summary>The code of the hero who was played before the current one, so that the player can bring him back.</summary>
    public static string FormerCode => App.Preferences.Get(FormerKey, "");

    /// <summary>Sends the server a copy of the hero as he is now. On a layer this waits until he is home.</summary>
    /// <param name="completed">Called with true if the server has the copy. Waits for a copy under way and for open reports, which may still change the hero.</param>
    public void RequestUploadData(Action<bool>? completed = null)
    {
        if ((_isCopying || _openReports > 0) && completed is not null)
        {
            _afterNextCopy += completed;
            return;
        }
        if (_isCopying || App.IsInGame || Hero is not { } hero)
        {
            _isCopyDue |= App.IsInGame; // makes the copy when the hero is home
            completed?.Invoke(false);
            return;
        }
        _isCopying = true;
        Data.SaveHeroFile();
        var request = CreateHeroRequest("uploaddata", action: null);
        (request["data"], request["look"]) = (hero.PackToJsonData(bSynch: false), hero.PackToJsonData(bSynch: true)); // "look" is what other heroes of his town see
        Ask(Game, request, eRequestUploadDataFailed, answer =>
        {
            string code = answer["code"].Text(), former = RecoveryCode;
            if (code.Length == 0)
                throw new JsonException("Nothing would bring him back.");
            (_isCopying, _isCopyDue) = (false, false);
            SaveCode(code, hero);
            if (code != former)
                Data.SaveHeroFile(); // his file contains the code
            UserData.SaveUploadTime();
            End(good: true);
        }, () =>
        {
            _isCopying = false;
            End(good: false);
        });

        void End(bool good)
        {
            if (completed is not null)
                PostCallback(completed, good);
            CopyForCallers();
        }
    }

    /// <summary>Makes the copy that callers wait for, unless another copy or a report is still under way.</summary>
    void CopyForCallers()
    {
        if (_isCopying || _openReports > 0 || _afterNextCopy is not { } waiting)
            return;
        _afterNextCopy = null;
        RequestUploadData(waiting);
    }

    /// <summary>Brings back the hero with this code, from this machine or else from the server. He replaces the current hero.</summary>
    /// <param name="completed">Called with true if the hero is back.</param>
    public void RequestRecoveryData(string code, Action<bool> completed) => CopyCurrentHero(completed, () =>
    {
        code = code.ToLowerInvariant(); // the player may have typed capitals
        if (KnownHero.Find(code) is var (save, id, who))
        {
            PostCallback(restored => completed(ReplaceHero(restored, id, who.Code == id ? "" : who.Code)), save); // the id only replaces a missing code
            return;
        }
        Ask("/recoverydata.php", new() { ["rc"] = "recoverydata", ["code"] = code }, eRequestRecoveryDataFailed, answer =>
        {
            string player = answer["uuid"].Text(), data = answer["data"].Text();
            if (data.Length == 0 || !Guid.TryParseExact(player, "n", out _))
                throw new JsonException("There is no hero in it.");
            var hero = new Player();
            hero.Create(data);
            PostCallback(restored => completed(ReplaceHero(restored, player, code)), new UserData { Hero = hero });
        }, () => ReportFailure("@nobodyCame", completed));
    });

    /// <summary>Deletes a hero who isn't the current one, first on the server. If the server can't do that, nothing changes.</summary>
    /// <param name="completed">Called with true if the hero is deleted.</param>
    public void RequestRoleDelete(KnownHero hero, Action<bool> completed) => Ask("/deleterole.php", new() { ["code"] = hero.Code }, eRequestRoleDelete, _ =>
    {
        if (!hero.Delete())
        {
            ReportFailure("@heldSave", completed);
            return;
        }
        if (FormerCode == hero.Code)
            App.Preferences.Delete(FormerKey);
        PostCallback(completed, true);
    }, () => ReportFailure("@noAnswer", completed), waits: true);

    /// <summary>Replaces the current hero with a new one.</summary>
    /// <param name="town">The id of the new hero's town.</param>
    /// <param name="completed">Called with true if the new hero is there.</param>
    public void ReplaceWithNewHero(uint town, Action<bool> completed) => CopyCurrentHero(completed, () =>
    {
        var hero = new Player();
        hero.Create(null);
        hero._idServer = town;
        completed(ReplaceHero(new() { Hero = hero }, Guid.NewGuid().ToString("n"), "")); // he gets a code with his first copy
    });

    /// <summary>Keeps the code of the current hero as the former one, because another hero replaces him.</summary>
    internal static void KeepFormerCode()
    {
        if (RecoveryCode.Length == 0)
            return;
        App.Preferences.Set(FormerKey, RecoveryCode);
        App.Preferences.Delete(DataManager.RecoveryKey);
    }

    /// <summary>Sends the server a copy of the current hero, if there is one, so that he can come back later. Then continues.</summary>
    void CopyCurrentHero(Action<bool> completed, Action then)
    {
        if (Hero is null)
            then();
        else
            RequestUploadData(kept =>
            {
                if (kept)
                    then();
                else
                    ReportFailure("@noAnswer", completed);
            });
    }

    /// <summary>Replaces the current hero, if possible. At the title screen, this also ends his run on a layer; the player has agreed to that.</summary>
    bool ReplaceHero(UserData save, string playerId, string code)
    {
        if (Hero is not null && playerId == UserData.GetUUID())
            return true; // this hero is played already, and every copy of him is older
        if (Hero is not null && App.IsAtTitle && App.IsHeroAway)
            App.EndSavedRun();
        RequestResLog(); // sends the log of the hero who leaves
        if (!App.SwitchHero(save, playerId))
            return false;
        SaveCode(code, save.Hero!);
        return true;
    }

    /// <summary>Shows the player why a request has failed, and tells the caller.</summary>
    static void ReportFailure(string why, Action<bool> completed)
    {
        App.Windows.HintText(why, bad: true);
        PostCallback(completed, false);
    }

    static void SaveCode(string code, Player hero)
    {
        if (code.Length > 0)
            KnownHero.UpdateCurrent(code, hero);
        App.Preferences.Set(DataManager.RecoveryKey, code);
        App.Preferences.Save();
    }

    void CopyIfDue()
    {
        if (_isCopyDue || UserData.IsUploadTime())
            RequestUploadData();
    }

    [Hears("uploaddata")]
    void OnCopyWanted(JsonNode value) => _isCopyDue |= value.As(0) == 1;

    [Hears("upload_interval")]
    void OnCopyInterval(JsonNode value) => UserData.uploadInterval = value.As(UserData.uploadInterval);

    [Hears("kept")]
    void OnServerCanSave(JsonNode value) => IsServerDataTemporary = value.As(1) == 0;
}
