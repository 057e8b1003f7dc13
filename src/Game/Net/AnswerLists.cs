namespace Quillmoor;

/// <summary>Lists as a server may send them.</summary>
public static class AnswerLists
{
    extension<T>(List<T>? list)
    {
        /// <summary>The same list without its empty entries, which no screen could show.</summary>
        public List<T>? Whole()
        {
            list?.RemoveAll(static entry => entry is null);
            return list;
        }
    }
}
