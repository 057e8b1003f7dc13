namespace Quillmoor;

/// <summary>Holds data and its rules. It can store them for the player who is logged in.</summary>
public abstract class BaseModel : BaseModule
{
    private string storageSuffix = "";

    /// <summary>Removes and adds its listeners and begins anew.</summary>
    public void Reset()
    {
        Dispose();
        OnReset();
        Init();
    }

    protected virtual void OnReset() { }

    /// <summary>Stores the data under a name of its own, the same for every player.</summary>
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

    /// <summary>None before the login, so that no player gets another's data.</summary>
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
