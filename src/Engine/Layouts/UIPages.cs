namespace Quillmoor.Engine;

/// <summary>Updates the children of a component when a page is selected.</summary>
internal sealed class UIPages
{
    /// <summary>The text for a page. It does not replace a text that code has set.</summary>
    public static readonly UIProperty Text = new(
        static (_, text) => text,
        static item => (TextOf(item)?.Design ?? ("", "")),
        static (item, value) => item.Run.UI.Packages.Translate(item, ((string, string))value));

    private readonly UIComponent owner;
    private readonly List<(UIObject Item, IReadOnlyList<UICondition> On)> shown = [];
    private readonly List<PagedValue> values = [];

    private UIPages(UIComponent owner) => this.owner = owner;

    public static void Bind(UIComponent owner, IReadOnlyList<UIPart> parts)
    {
        UIPages? pages = null;
        for (var i = 0; i < parts.Count; i++)
        {
            var (part, item) = (parts[i], owner.Children[i]);
            if (part.Conditions.Count > 0)
                (pages ??= new UIPages(owner)).shown.Add((item, part.Conditions));
            foreach (var same in part.PageValues.GroupBy(static value => value.Property))
                (pages ??= new UIPages(owner)).values.Add(new PagedValue(item, same.Key, [.. same]));
        }
        if (pages == null)
            return;
        foreach (var controller in owner.Controllers)
            controller.Apply += pages.Apply;
        pages.Apply();
    }

    private static UIText? TextOf(UIObject item) => item as UIText ?? (item as UIButton)?.TitleText;

    private void Apply()
    {
        foreach (var (item, on) in shown)
            item.IsOnPage = on.All(Holds);
        foreach (var value in values)
            value.Apply(value.Pages.FindIndex(page => Holds(page.On)));
    }

    private bool Holds(UICondition condition) => condition.Pages.Contains(owner.Controllers[condition.Controller].SelectedIndex);

    private sealed class PagedValue(UIObject item, UIProperty property, List<UIPageValue> pages)
    {
        private int now = -1;
        private object? otherwise;

        public List<UIPageValue> Pages => pages;

        public void Apply(int page)
        {
            if (page == now)
                return;
            if (now < 0)
                otherwise = property.Get(item);
            now = page;
            property.Set(item, page < 0 ? otherwise! : pages[page].Value);
        }
    }
}
