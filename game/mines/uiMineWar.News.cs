/*
 * Turns log entries into text, for the lines of the log page and for the note that opens over the
 * map. Both use TitleOf and TextOf, so an entry reads the same in either place. ShowNote keeps its
 * entry in _notedEntry until OnClickCollectLog closes the note and collects the reward.
 */
using static Gloamhold.MineWar;
using static Gloamhold.MineWarLog._logEvent;

namespace Gloamhold;

// The log, and the notes that tell the player about new entries.
public partial class uiMineWar
{
    static void ShowEntry(Widget line, MineWarLog entry)
    {
        (line["title"].Text, line["what"].Text) = (TitleOf(entry), TextOf(entry));
        line["time"].Text = TimeOf(entry);
    }

    static string TimeOf(MineWarLog entry) => uiManager.GetDateTime(entry.time);

    static string TitleOf(MineWarLog entry) => Game.Texts[entry._event switch
    {
        occupy => "1703",
        finish => "1705",
        defence_fail => "1707",
        defence_success => "1709",
        challenge_success => "1711",
        _ => "1713",
    }];

    static string TextOf(MineWarLog entry)
    {
        string size = NameOf((_MineType)entry.minetype), metal = Data.GetItemData(MetalOf(entry.outputtype))?.getName() ?? "", gain = GameApplication.GetKMBTxt(entry.mineRemain);
        // The name is escaped because it goes into text with markup. The town is added in brackets
        // only if NameOfOtherTown returns one.
        string town = RankLines.NameOfOtherTown(entry.serverid), who = Markup.Escape(entry.attacker_name) + (town.Length > 0 ? $" ({town})" : "");
        // The last two arms take what is left, such as a lost fight: the first names the opponent,
        // the second gives the size of the mine if there is no name.
        return entry._event switch
        {
            occupy => Game.Texts.Format("1704", size),
            finish => Game.Texts.Format("1706", size, FormatSpan(entry.mineTake), metal, gain),
            defence_fail => Game.Texts.Format(entry.occupie ? "90093" : "90094", who, metal, GameApplication.GetKMBTxt(entry.mineTake), gain),
            defence_success => Game.Texts.Format("1710", who),
            challenge_success => Game.Texts.Format(entry.occupie ? "90091" : "90095", who, metal, gain, size),
            _ when who.Length > 0 => Game.Texts.Format("90092", who),
            _ => Game.Texts.Format("90105", size),
        };
    }

    void ShowLog(MineWar war)
    {
        _figures[0]["val"].Text = FormatSpan(MineWarRules.MaxOccupyTime - war.GetTodayOccupyTime(Now));
        _figures[1]["val"].Text = FormatSpan(Player.GetNextDayTimeSec());
        _figures[2]["val"].Text = war.GetDefenceSuccessTimes().ToString();
        _figures[3]["val"].Text = war.ChallengesLeft.ToString();
        // Relies on Refresh having set the number of entries before it calls ShowLog.
        _quiet.Active = _entries.Count == 0;
    }

    /// <summary>Tells the player about a log entry. The hero gets its reward when the note is closed.</summary>
    void ShowNote(MineWarLog entry)
    {
        bool good = entry._event is finish or challenge_success or occupy or defence_success;
        bool fought = entry._event is challenge_success or challenge_fail or occupy; // a fight of the hero that has just ended
        (_notedEntry, _note.Active, _rays.Active) = (entry, true, good);
        (_noteTitle.Text, _noteText.Text) = (TitleOf(entry), TextOf(entry));
        _noteTime.Text = fought ? "" : TimeOf(entry);
        // For a finish entry mineTake is a time in seconds, not an amount of metal. An entry at
        // 50,000 with 20,000 seconds held therefore counts the defences from 30,000 on.
        if (entry._event is finish && War.GetDefenceSuccessTimes(entry.time - (uint)entry.mineTake) is > 0 and var held)
            _noteText.Text += "\n" + Game.Texts.Format("@labelled", Game.Texts["@mineDefended"], held);
        _gain.Active = entry.mineRemain > 0;
        (_nothing.Active, _nothing.Icon) = (!_gain.Active, entry._event is challenge_fail or defence_fail ? "swords" : "mine");
        // The slot takes an int, so a larger reward is shown as 2,147,483,647 instead of
        // overflowing.
        _gain.Show(MetalOf(entry.outputtype), (int)Math.Min(entry.mineRemain, int.MaxValue));
        _take.TextId = _gain.Active ? "920083" : good ? "@fine" : "@goOn";
        if (fought)
            Game.Sound.Interface.Play(good ? "uiareanwin" : "uiareanlose");
    }

    void OnClickCollectLog()
    {
        Game.Sound.Interface.Play("uiclick");
        _note.Active = false;
        if (_notedEntry is not { } entry)
            return;
        // Forgotten before the reward is collected, so a second call finds no entry and stops
        // above.
        _notedEntry = null;
        War.CollectReward(entry);
        if (entry is { occupie: true, _event: occupy or challenge_success } && War.HeldMine is { } won)
            _mines[won.Number].ScaleTo(1.25f, .2f).PingPong(2).Real(); // shows the player which mine it is
    }
}
