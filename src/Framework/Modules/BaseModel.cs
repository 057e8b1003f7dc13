namespace Quillmoor;

/// <summary>Base class of models, which contain the data of a feature. A model can store its data for the current player.</summary>
public abstract class BaseModel : BaseModule
{
    private string storageSuffix = "";

    /// <summary>Disposes the model, resets its data and initialises it again.</summary>
    public void Reset()
    {
        Dispose();
        OnReset();
        Init();
    }

    protected virtual void OnReset() { }

    /// <summary>Makes the model store its data under this name, for all players together. By default each player has separate data.</summary>
    protected void SetStorageKeySuffix(string suffix) => storageSuffix = suffix;

    protected void SaveData(object data)
    {
        if (StorageKey is { } key)
            PrefsUtil.WriteObject(key, data);
    }

    protected T? LoadData<T>() => StorageKey is { } key ? PrefsUtil.ReadObject<T>(key) : default;

    protected bool HasData() => StorageKey is { } key && PrefsUtil.HasKey(key);

    protected void DeleteData()
    {
        if (StorageKey is { } key)
            PrefsUtil.DeleteKey(key);
    }

    /// <summary>Key of the stored data. Null before the login, so that no player gets the data of another one.</summary>
    private string? StorageKey
    {
        get
        {
            if (storageSuffix.Length > 0)
                return Name + "_" + storageSuffix;
            return AppFacade.UserInfo is { Uid.Length: > 0 } user ? "M_" + Name + "_" + user.Uid : null;
        }
    }
}
