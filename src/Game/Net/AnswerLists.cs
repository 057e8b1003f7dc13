namespace Quillmoor;

/// <summary>Cleans lists in answers of the server.</summary>
public static class AnswerLists
{
    extension<T>(List<T>? list)
    {
        /// <summary>Removes null entries, which screens cannot show. Returns the same list.</summary>
        public List<T>? Whole()
        {
            list?.RemoveAll(static entry => entry is null);
            return list;
        }
    }
}
