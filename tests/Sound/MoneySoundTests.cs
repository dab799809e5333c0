/*
 * Listens to the sounds the game plays while the hero gets money, and compares them, in order,
 * with those expected for each deed.
 */
namespace Gloamhold.Tests;

[Collection("game")]
public sealed class MoneySoundTests : GameTests
{
    [Fact]
    public void Money_rings_once_for_a_deed_and_never_over_the_deeds_own_sound()
    {
        var (hero, heard, sounds) = (_game.BeginAtOnce(), new List<string>(), _game.Sound.Interface);
        // Lets the sounds of the beginning fade out before the test starts to listen.
        Wait(1);
        _game.Sound.Played += (_, sound) => heard.Add(sound);
        AssertSounds("getcoin", () => Give(Resource.Gold));
        // Gems outrank gold, and three payments ring once.
        AssertSounds("uiclick gem", () =>
        {
            sounds.Play("uiclick");
            Give(Resource.Gold, Resource.Gems, Resource.Gold);
        });
        AssertSounds("uigetreward", () =>
        {
            Give(Resource.Gems);
            sounds.Play("uigetreward");
        });
        AssertSounds("", () =>
        {
            Give(Resource.Gold);
            _game.MoneySound.MuteThisFrame(); // as if the sound of a hammer followed
        });

        void Give(params uint[] money)
        {
            foreach (uint kind in money)
                hero.GetReward(kind, 10, "test");
        }

        void AssertSounds(string all, Action deed)
        {
            heard.Clear();
            deed();
            // Money rings a little later than it is paid, so a sound played after the payment can
            // still silence it.
            Wait(.2f);
            Assert.Equal(all, string.Join(' ', heard));
        }
    }
}
