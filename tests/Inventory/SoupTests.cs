/*
 * Checks for each language that an item which adds a status repeats the description of that
 * status, compared without its full stop, in its own text.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public sealed class SoupTests : GameTests
{
    [Fact]
    public void A_soup_says_what_it_does()
    {
        _game.BeginAtOnce();
        foreach (var language in Enum.GetValues<Language>())
        {
            _game.Texts.Language = language;
            Assert.All(_game.Data._arrItemData.Where(static thing => thing._effectType == eItemEffectType.eItemEffectTypeAddStatus),
                thing => Assert.Contains(_game.Data.GetStatusData(thing._effectData![0])!.getDesc().TrimEnd('.', '。'), thing.getDesc()));
        }
    }
}
