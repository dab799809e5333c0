namespace Gloamhold.Engine;

/// <summary>Tells where a line may end: after spaces and between Chinese characters, but never between punctuation and its word.</summary>
static class LineBreaks
{
    const string NeverFirst = "，。、；：！？）》」』】〉〕”’…—～·％¹²³,.;:!?)]}%»‰℃°";
    const string NeverLast = "（《「『【〈〔“‘([{«№$¥￥#";
    const string ShortWords = "не ни но на по за из от до об во со ко"; // Russian words of two letters that belong to the word after them

    public static bool CanBreak(int left, int right)
    {
        if (left == ' ' || right == ' ')
            return right is not (' ' or '—');
        return (IsChinese(left) || IsChinese(right)) && !NeverFirst.Contains((char)right) && !NeverLast.Contains((char)left);
    }

    /// <summary>True for Chinese punctuation that ends a clause. A colon leads on to what it introduces.</summary>
    public static bool EndsClause(int character) => character is '，' or '。' or '、' or '；' or '！' or '？';

    /// <summary>True if the text before <paramref name="end"/> ends with a Russian word that belongs to the next one: a single letter, a short preposition or a number such as "10-м".</summary>
    public static bool EndsWithShortWord(List<MarkupCharacter> text, int end)
    {
        while (end > 0 && text[end - 1].Character == ' ')
            end--;
        int start = end;
        while (start > 0 && IsCyrillic(text[start - 1].Character))
            start--;
        if (start == end || end - start > 2)
            return false;
        if (start > 0 && text[start - 1].Character == '-')
            return start > 1 && text[start - 2].Character is >= '0' and <= '9';
        return end - start == 1 || ShortWords.AsSpan().Contains([(char)text[start].Character, (char)text[start + 1].Character], StringComparison.OrdinalIgnoreCase);
    }

    static bool IsCyrillic(int character) => character is >= 0x400 and < 0x500;

    public static bool IsChinese(int character) => character is (>= 0x2E80 and < 0xFF60) or (>= 0x20000 and < 0x40000);
}
