namespace Gloamhold;

/// <summary>Short texts that many windows use.</summary>
static class Phrases
{
    public static string Level(uint level) => Records.Text(9940010) + level;

    public static string Layer(uint layer) => GameApplication.Instance.Texts.Format("1110", layer);
}
