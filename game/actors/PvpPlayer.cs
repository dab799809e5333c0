using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gloamhold;

/// <summary>The hero of another player, made from what others get to see of him. He fights by himself.</summary>
public sealed class PvpPlayer : IPlayer
{
    const float Thought = 1 / 3f; // seconds from one choice to the next

    float _untilThought;

    /// <summary>The hero of a build; null if it is damaged.</summary>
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
            while (_roleRight.DelRight(step._idRight)) // only the pieces of a suit give that
            {
            }
    }

    public override void Update(float dt)
    {
        base.Update(dt);
        _untilThought -= dt;
        if (_untilThought > 0)
            return;
        _untilThought += Thought;
        if (GetHp() > 0 && _freeze <= 0 && GetAttackTarget() is { } target && target.GetHp() > 0 && !GameApplication.Instance.IsHeldByLesson && Choose() is { } skill)
            _playerSkill.UseSkill(skill._id, target);
    }

    /// <summary>Of what he can cast now the most important skill, and of equals the first. His pet's comes last.</summary>
    Skill? Choose()
    {
        Skill? best = null;
        foreach (var skill in Castable)
            if (skill._data is var data && (best is null || data._uAIPriority > best._data._uAIPriority)
                && (data._fAIConditionLowHP == 0 || GetHpRate() <= data._fAIConditionLowHP) && skill.CanCast())
                best = skill;
        return best;
    }
}
