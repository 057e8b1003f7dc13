namespace Quillmoor.Engine;

/// <summary>The rules for line breaks.</summary>
internal static class TextBreaks
{
    private const string NeverFirst = "、。，．,.!?！？：；:;)]}」』】〉》）］％%ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ…";
    private const string NeverLast = "([{「『【〈《（［$";

    /// <summary>Returns true if a line may begin with the character at this index, which must be above 0.</summary>
    public static bool CanBreakBefore(string text, int at)
    {
        var (before, next) = (text[at - 1], text[at]);
        if (next == ' ' || char.IsLowSurrogate(next))
            return false;
        if (before is ' ' or '\u200B' || before == '-' && char.IsLetter(next))
            return true;
        if (IsThai(next))
            return IsThai(before) && BeginsThaiSyllable(next) && !IsThaiLead(before) && !IsOpenThaiVowel(text, at - 1) && !IsThaiCluster(before, next);
        if (IsKatakana(before) && IsKatakana(next))
            return false;
        return (IsIdeograph(before) || IsIdeograph(next)) && !NeverFirst.Contains(next) && !NeverLast.Contains(before);
    }

    public static bool IsThai(char c) => c is >= '\u0E00' and <= '\u0E7F';

    private static bool IsIdeograph(char c) => c is >= '\u2E80' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFFEF';

    /// <summary>Returns true for Katakana. These letters are used for foreign words, which are not split.</summary>
    private static bool IsKatakana(char c) => c is >= '\u30A1' and <= '\u30FA' or 'ー';

    private static bool IsThaiLead(char c) => c is >= '\u0E40' and <= '\u0E44';

    /// <summary>Returns true for a vowel, with or without a tone mark, that must be followed by a consonant of the same syllable.</summary>
    private static bool IsOpenThaiVowel(string text, int at) => text[at] switch
    {
        '\u0E31' or '\u0E37' or '\u0E47' => true,
        >= '\u0E48' and <= '\u0E4B' when at > 0 => IsOpenThaiVowel(text, at - 1),
        'อ' when at > 0 => text[at - 1] == '\u0E47',
        _ => false,
    };

    /// <summary>Returns true for two consonants that usually begin a syllable together.</summary>
    private static bool IsThaiCluster(char first, char second) =>
        second is 'ร' or 'ล' or 'ว' && first is 'ก' or 'ข' or 'ค' or 'ต' or 'ป' or 'พ' || (first, second) is ('บ', 'ล');

    private static bool BeginsThaiSyllable(char c) => c is >= '\u0E01' and <= '\u0E2E' || IsThaiLead(c);
}
