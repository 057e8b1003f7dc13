namespace Quillmoor.ContentPacker;

/// <summary>
/// Collects missing translations. A language with more than <see cref="Many"/> gaps gets one summary line, so that it does not hide other build
/// messages.
/// </summary>
internal sealed class LanguageGaps(string file)
{
    private const int Many = 10;
    private readonly List<(int Line, string Text, string Language)> gaps = [];

    public void Add(int line, string text, IEnumerable<string> missing) => gaps.AddRange(missing.Select(language => (line, text, language)));

    public IEnumerable<ContentError> Tell()
    {
        var languages = gaps.ToLookup(static gap => gap.Language);
        foreach (var language in languages.Where(static language => language.Count() > Many))
            yield return new ContentError(file, language.First().Line, $"{language.Count()} texts are missing in the language \"{language.Key}\", from {language.First().Text} on");
        foreach (var text in gaps.Where(gap => languages[gap.Language].Count() <= Many).GroupBy(static gap => (gap.Line, gap.Text)))
            yield return new ContentError(file, text.Key.Line, $"{text.Key.Text} is missing in the language {string.Join(", ", text.Select(static gap => $"\"{gap.Language}\""))}");
    }
}
