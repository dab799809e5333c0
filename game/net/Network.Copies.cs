using System.Text.Json;
using System.Text.Json.Nodes;
using static Gloamhold.eNetworkError;

namespace Gloamhold;

// The world keeps a copy of the hero, and gives him back to whoever knows his code.
public sealed partial class Network
{
    const string FormerKey = "GHRECOVERYKEY_FORMER";

    bool _isCopying, _isCopyDue;
    Action<bool>? _next; // they wait for another copy

    /// <summary>The world can't write anything down now. What it hears is lost when the game ends, and it looks after no hero.</summary>
    public bool IsForgetful { get; private set; }

    /// <summary>The code that brings back this hero; nothing before the world has a copy of him.</summary>
    public static string RecoveryCode => App.Preferences.Get(DataManager.RecoveryKey, "");

    /// <summary>The code of the hero who played here before this one: whoever lost him finds it here.</summary>
    public static string FormerCode => App.Preferences.Get(FormerKey, "");

    /// <summary>Sends the server a copy of the hero as he is now. On a layer this waits until he is home.</summary>
    /// <param name="told">Called with true if the server has the copy. Waits for a copy under way and for open reports, which may still change the hero.</param>
    public void RequestUploadData(Action<bool>? told = null)
    {
        if ((_isCopying || _openReports > 0) && told is not null)
        {
            _next += told;
            return;
        }
        if (_isCopying || App.IsInGame || Hero is not { } hero)
        {
            _isCopyDue |= App.IsInGame; // once he is at home
            told?.Invoke(false);
            return;
        }
        _isCopying = true;
        Data.KeepHero();
        var request = Introduce("uploaddata", null);
        (request["data"], request["look"]) = (hero.PackToJsonData(false), hero.PackToJsonData(true)); // others of his town meet him as he looks
        Ask(Game, request, eRequestUploadDataFailed, answer =>
        {
            string code = answer["code"].Text(), former = RecoveryCode;
            if (code.Length == 0)
                throw new JsonException("Nothing would bring him back.");
            (_isCopying, _isCopyDue) = (false, false);
            Remember(code, hero);
            if (code != former)
                Data.KeepHero(); // his file tells it
            UserData.SaveUploadTime();
            App.Windows.Changed();
            End(true);
        }, () =>
        {
            _isCopying = false;
            End(false);
        });

        void End(bool good)
        {
            if (told is not null)
                Tell(told, good);
            CopyForWaiting();
        }
    }

    /// <summary>Makes the copy for which callers wait, unless it has to wait on.</summary>
    void CopyForWaiting()
    {
        if (_isCopying || _openReports > 0 || _next is not { } waiting)
            return;
        _next = null;
        RequestUploadData(waiting);
    }

    /// <summary>Brings back the hero of a code: out of the file in which he waits here, else from the world. The one who plays makes room for him.</summary>
    /// <param name="told">Hears whether he is back.</param>
    public void RequestRecoveryData(string code, Action<bool> told) => MakeRoom(told, () =>
    {
        code = code.ToLowerInvariant(); // whoever wrote it down may have used capitals
        if (KnownHero.Find(code) is var (waiting, id, who))
        {
            Tell(back => told(Welcome(back, id, who.Code == id ? "" : who.Code)), waiting);
            return;
        }
        Ask("/recoverydata.php", new() { ["rc"] = "recoverydata", ["code"] = code }, eRequestRecoveryDataFailed, answer =>
        {
            string player = answer["uuid"].Text(), data = answer["data"].Text();
            if (data.Length == 0 || !Guid.TryParseExact(player, "n", out _))
                throw new JsonException("There is no hero in it.");
            var hero = new Player();
            hero.Create(data);
            Tell(back => told(Welcome(back, player, code)), new UserData { Hero = hero });
        }, () => Refuse("@nobodyCame", told));
    });

    /// <summary>Deletes a hero who waits. The world forgets him first: if it can't, he stays.</summary>
    /// <param name="told">Hears whether he is gone.</param>
    public void RequestRoleDelete(KnownHero hero, Action<bool> told) => Ask("/deleterole.php", new() { ["code"] = hero.Code }, eRequestRoleDelete, _ =>
    {
        if (!hero.Delete())
        {
            Refuse("@heldSave", told);
            return;
        }
        if (FormerCode == hero.Code)
            App.Preferences.Delete(FormerKey);
        Tell(told, true);
    }, () => Refuse("@noAnswer", told));

    /// <summary>A new hero takes the place of the one who plays.</summary>
    /// <param name="town">Where he shall live.</param>
    /// <param name="told">Hears whether he is there.</param>
    public void BeginAnew(uint town, Action<bool> told) => MakeRoom(told, () =>
    {
        var hero = new Player();
        hero.Create(null);
        hero._idServer = town;
        told(Welcome(new() { Hero = hero }, Guid.NewGuid().ToString("n"), "")); // his own code comes with his first copy
    });

    /// <summary>The code stays with the hero who leaves.</summary>
    internal static void LeaveCode()
    {
        if (RecoveryCode.Length == 0)
            return;
        App.Preferences.Set(FormerKey, RecoveryCode);
        App.Preferences.Delete(DataManager.RecoveryKey);
    }

    /// <summary>Goes on once the world has a copy of the one who plays, if there is one: they can change places again.</summary>
    void MakeRoom(Action<bool> told, Action then)
    {
        if (Hero is null)
            then();
        else
            RequestUploadData(kept =>
            {
                if (kept)
                    then();
                else
                    Refuse("@noAnswer", told);
            });
    }

    /// <summary>Somebody takes the place of the one who plays, if that can be. At the title that one comes home for it: the player has agreed.</summary>
    bool Welcome(UserData save, string player, string code)
    {
        if (Hero is not null && player == UserData.GetUUID())
            return true; // he plays already, and no copy is newer than he is
        if (Hero is not null && App.IsAtTitle && App.IsOut)
            App.CallHome();
        RequestResLog(); // the one who leaves takes his notes along
        if (!App.Exchange(save, player))
            return false;
        Remember(code, save.Hero!);
        return true;
    }

    /// <summary>Tells the player why it can't be, and whoever waits that it isn't.</summary>
    static void Refuse(string why, Action<bool> told)
    {
        App.Windows.HintText(why, bad: true);
        Tell(told, false);
    }

    static void Remember(string code, Player hero)
    {
        if (code.Length > 0)
            KnownHero.Note(code, hero);
        App.Preferences.Set(DataManager.RecoveryKey, code);
        App.Preferences.Save();
    }

    void KeepCopy()
    {
        if (_isCopyDue || UserData.IsUploadTime())
            RequestUploadData();
    }

    [Hears("uploaddata")]
    void OnCopyWanted(JsonNode told) => _isCopyDue |= told.As(0) == 1;

    [Hears("upload_interval")]
    void OnCopyInterval(JsonNode told) => UserData.uploadInterval = told.As(UserData.uploadInterval);

    [Hears("kept")]
    void OnKept(JsonNode told) => IsForgetful = told.As(1) == 0;
}
