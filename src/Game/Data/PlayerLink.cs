/*
 * Send returns false for each request; the listener methods do nothing.
 */
namespace Quillmoor;

public sealed partial class PlayerDataMgr
{
    private static bool Send(BaseJsonProto request) => false;

    private void AddServerListeners() { }

    private void RemoveServerListeners() { }
}
