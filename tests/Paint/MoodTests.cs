/*
 * Paints window parts in different moods and compares the pixel in their middle. PaintPart asks
 * for the part, lets Finish paint it and asks again for the finished picture.
 */
namespace Gloamhold.Tests;

public class MoodTests
{
    [Theory, InlineData("panel"), InlineData("card"), InlineData("well"), InlineData("tab")]
    public void A_window_s_mood_changes_the_hue_of_its_ground_and_not_its_brightness(string part)
    {
        var skins = new Skins(IconBook.Read("", "{}", (_, _) => { }));
        var (night, nightLight) = MiddleColour(Mood.Night);
        // Leaves out the lowest value, which has to be Night, or the night would be compared with
        // itself.
        foreach (var mood in Enum.GetValues<Mood>().Skip(1))
        {
            var (colour, light) = MiddleColour(mood);
            Assert.NotEqual(night, colour);
            Assert.InRange(light, nightLight * .9, nightLight * 1.1); // so text is equally readable on all of them
        }

        (uint Colour, double Light) MiddleColour(Mood mood)
        {
            var picture = PaintPart(skins, part, mood);
            uint pixel = picture.Pixels[picture.Width * (picture.Height / 2) + picture.Width / 2];
            // Undoes a gamma of 2.2, so that the parts can be added up as light: a byte of 128
            // gives about .22 and not .5.
            double Part(int shift) => Math.Pow((pixel >> shift & 255) / 255.0, 2.2);
            return (pixel, .2126 * Part(0) + .7152 * Part(8) + .0722 * Part(16));
        }
    }

    [Fact]
    public void Buttons_look_the_same_in_every_mood_and_are_painted_once()
    {
        var skins = new Skins(IconBook.Read("", "{}", (_, _) => { }));
        // Same compares the objects, so an equal picture painted twice would fail.
        Assert.Same(PaintPart(skins, "green", Mood.Night), PaintPart(skins, "green", Mood.Ember));
    }

    static Picture PaintPart(Skins skins, string part, Mood mood)
    {
        skins.UpdateScale(1);
        _ = skins.Skin(part, grey: false, mood);
        skins.Finish();
        return skins.Skin(part, grey: false, mood)!;
    }
}
