namespace Quillmoor;

/// <summary>Everything that tasks can count. The build compares the column <c>taskKey</c> of the tasks with this list.</summary>
public static class TaskKeys
{
    public const string Videos = "Watch_N_videos";
    public const string Shares = "Have_N_share";
    public const string Friends = "Invite_N_Friends";
    public const string Email = "Landing_account";
    public const string Phone = "Binding_phone";

    public static readonly string[] All = [Videos, Shares, Friends, Email, Phone];
}
