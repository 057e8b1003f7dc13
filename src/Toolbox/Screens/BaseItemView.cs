namespace Quillmoor;

/// <summary>The code behind one component that is no row of a list. It listens from the start, also without a component.</summary>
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
