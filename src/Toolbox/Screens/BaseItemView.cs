namespace Quillmoor;

/// <summary>Base class for the code of a component outside a list. Adds its listeners at once, even without a component.</summary>
public abstract class BaseItemView<T> : BaseItem<T, object> where T : UIObject
{
    protected BaseItemView(T? component = null)
    {
        if (component == null)
            AddListeners();
        else
            Attach(component);
    }
}
