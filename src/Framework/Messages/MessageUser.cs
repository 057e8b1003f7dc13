namespace Quillmoor;

/// <summary>Base class of models, controllers and screens. Gives access to the dispatchers and the models.</summary>
public abstract class MessageUser
{
    protected static ModuleMgr ModuleMgr => ModuleMgr.Instance;

    protected static AppDispatcher AppDispatcher => AppDispatcher.Instance;

    protected static ModelDispatcher ModelDispatcher => ModelDispatcher.Instance;

    protected static CtrlDispatcher CtrlDispatcher => CtrlDispatcher.Instance;

    protected static UICtrlDispatcher UICtrlDispatcher => UICtrlDispatcher.Instance;

    protected static DataDispatcher DataDispatcher => DataDispatcher.Instance;

    protected static GameDispatcher GameDispatcher => GameDispatcher.Instance;

    /// <summary>Returns the model that is registered with the name of its class.</summary>
    protected static T Model<T>() where T : BaseModel => ModuleMgr.GetModel<T>();
}
