using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>The operation configuration that a game receives at login and keeps under its hash.</summary>
internal sealed class OperationConf
{
    public OperationConf(JsonObject tree)
    {
        Tree = tree;
        var text = JsonUtil.ToJson(tree);
        Values = JsonUtil.FromJson<Conf>(text)!;
        Hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..32];
    }

    public JsonObject Tree { get; }
    public Conf Values { get; }
    public string Hash { get; }
}
