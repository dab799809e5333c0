/*
 * Turns each row of a table into the prizes for a range of ranks, both ends included. DataManager
 * takes the first row that contains the hero's rank, or else the last one, so the order of the
 * rows matters.
 */
namespace Gloamhold;

/// <summary>The arena's reward for a range of ranks.</summary>
public sealed class PVPRewardData(CsvRow row)
{
    public const int REWARDITEM_MAX = 3;

    public readonly uint _uRankBegin = row.Uint(1);
    public readonly uint _uRankEnd = row.Uint(2);
    public readonly string _desc = row.Text(3);
    public readonly string _descCN = row.Text(4);
    public readonly RandomData._UINT _uGem = row.Uint(5).Guarded();
    /// <summary>
    /// Ids and amounts alternate: ids in columns 6, 8 and 10, their amounts in 7, 9 and 11. Prizes
    /// skips an id of 0.
    /// </summary>
    public readonly ArrayTemplate_UINT _arrItem = row.GuardedColumns(6, REWARDITEM_MAX, 2);
    public readonly ArrayTemplate_UINT _arrItemOverlay = row.GuardedColumns(7, REWARDITEM_MAX, 2);

    /// <summary>All parts of the reward, gems last.</summary>
    public IReadOnlyList<CItemInfo> Prizes =>
    [
        .. Enumerable.Range(0, REWARDITEM_MAX).Where(i => _arrItem[i] != 0).Select(i => new CItemInfo(_arrItem[i], (int)_arrItemOverlay[i])),
        .. _uGem == 0 ? [] : new[] { new CItemInfo(Resource.Gems, (int)_uGem.data) },
    ];

    public static bool Load(List<PVPRewardData> list) => Records.Load("@pvpreward", list, row => new(row));

    public string GetDesc() => GameApplication.Instance.Texts.Language == Language.Simplified ? _descCN : _desc;
}
