namespace Gloamhold.Engine;

/// <summary>Tells where a line may end: after spaces and between Chinese characters, but never between punctuation and its word.</summary>
static class LineBreaks
{
    const string NeverFirst = "，。、；：！？）》」』】〉〕”’…—～·％¹²³,.;:!?)]}%»‰℃°";
    const string NeverLast = "（《「『【〈〔“‘([{«№$¥￥#";

    public static bool CanBreak(int left, int right)
    {
        if (left == ' ' || right == ' ')
            return right is not (' ' or '—');
        return (IsChinese(left) || IsChinese(right)) && !NeverFirst.Contains((char)right) && !NeverLast.Contains((char)left);
    }

    /// <summary>True for Chinese punctuation that ends a clause. A colon leads on to what it introduces.</summary>
    public static bool EndsClause(int character) => character is '，' or '。' or '、' or '；' or '！' or '？';

    public static bool IsChinese(int character) => character is (>= 0x2E80 and < 0xFF60) or (>= 0x20000 and < 0x40000);
}
