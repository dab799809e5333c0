using System.Text.Json.Nodes;
using static Gloamhold.eAddonEffectType;
using static Gloamhold.eNetworkError;

namespace Gloamhold;

// Features that the server can switch off or tune.
public sealed partial class Network
{
    /// <summary>The keys of the advantages that can be switched off. The first key of a row stands for the given type, the others for the types after it.</summary>
    static readonly (eAddonEffectType First, string Keys)[] _advantageKeys =
    [
        (eAETReduceShopCoinsCost, """
            rscoincost rsdomaindcost afreshshop aslottime rminecost adroppetfeed rpetfoodcost rpetballcost agoldmaxstore aironmaxstore acoppermaxstore asilvermaxstore
            agoldproduct aironproduct acopperproduct asilverproduct apvpticket aattripoint rwingstarcost rwinglevelcost rrecastnotcost aengry rbadstate rtrap
            aattrackintower ahpintower ampintower aattrackinpvp ahpinpvp ampinpvp aattrackingame ahpingame ampingame rskillcoldcd askilldamage
            """),
        (eAETAddAttackValueInTower, "aattrack_v_intower ahp_v_intower amp_v_intower aattrack_v_inpvp ahp_v_inpvp amp_v_inpvp aattrack_v_ingame ahp_v_ingame amp_v_ingame rhurtingame"),
        (eAETRideUpgradeCost, "rideupcost rideupcostpro mineallproductper2 mineallmaxper2 attrattack attrhp attrmp attrdefense atrrpenet"),
    ];

    string _strMonsterCardSwitchVersion = "";

    /// <summary>Requests which features are switched on, and their settings.</summary>
    public void RequestFunctionSwitchList() =>
        Ask(Game, new() { ["rc"] = "functionswitch", ["version"] = GameSwitch._strSwitchVersion }, eRequestFunctionSwitchFailed, static answer => GameSwitch.Apply(answer, App.GetTodayTime()));

    /// <summary>Requests which types of advantages are switched on.</summary>
    public void RequestMonsterCardSwitchList() =>
        Ask(Game, new() { ["rc"] = "monstercardswitch", ["version"] = _strMonsterCardSwitchVersion }, eRequestMonsterCardSwitchFailed, answer =>
        {
            foreach (var (first, keys) in _advantageKeys)
                foreach (var (i, key) in keys.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Index())
                    if (answer[key] is { } on)
                        App._bSwitchRight[(int)first + i] = on.Text().Trim().Equals("true", StringComparison.OrdinalIgnoreCase);
            _strMonsterCardSwitchVersion = answer["version"].Text();
        });

    [Hears("switch_version")]
    void OnSwitchVersion(JsonNode value)
    {
        if (value.Text() != GameSwitch._strSwitchVersion)
            RequestFunctionSwitchList();
    }

    [Hears("mastercard_version")]
    void OnRightsVersion(JsonNode value)
    {
        if (value.Text() != _strMonsterCardSwitchVersion)
            RequestMonsterCardSwitchList();
    }
}
