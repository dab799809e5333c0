using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>A rival: the hero of another player, built from the data that other players get. He chooses his skills himself.</summary>
public sealed class PvpPlayer : IPlayer
{
    const float ChoiceInterval = 1 / 3f; // seconds between two choices of a skill

    float _untilNextChoice;

    /// <summary>Reads a rival from JSON. Returns null if the text is empty or damaged.</summary>
    public static PvpPlayer? Read(string build)
    {
        try
        {
            var player = new PvpPlayer();
            player.Create(build);
            return build.Length > 0 ? player : null;
        }
        catch (JsonException fault)
        {
            Log.Warn($"The hero of another player can't be read: {fault.Message}");
            return null;
        }
    }

    public override void FromJson(JsonNode data)
    {
        var build = data["basedata"];
        base.FromJson(build ?? data);
        if (build is null)
            return;
        _roleRight.UnpackFromJsonData(build["right"]);
        foreach (var step in DataManager.Instance()._arrSuit)
            while (_roleRight.DelRight(step._idRight)) // only worn pieces of a suit may give its advantages
            {
            }
    }

    public override void Update(float dt)
    {
        base.Update(dt);
        _untilNextChoice -= dt;
        if (_untilNextChoice > 0)
            return;
        _untilNextChoice += ChoiceInterval;
        if (GetHp() > 0 && _freeze <= 0 && GetAttackTarget() is { } target && target.GetHp() > 0 && !GameApplication.Instance.IsHeldByLesson && ChooseSkill() is { } skill)
            _playerSkill.UseSkill(skill._id, target);
    }

    /// <summary>Returns the skill to cast now: the one with the highest priority, and the first of several equals. The pet's skill comes last.</summary>
    Skill? ChooseSkill()
    {
        Skill? best = null;
        foreach (var skill in CastableSkills)
            if (skill._data is var data && (best is null || data._uAIPriority > best._data._uAIPriority)
                && (data._fAIConditionLowHP == 0 || GetHpRate() <= data._fAIConditionLowHP) && skill.CanCast())
                best = skill;
        return best;
    }
}
