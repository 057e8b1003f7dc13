using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Quillmoor.Protocol;

namespace Quillmoor.LocalServer;

/// <summary>The configuration that a game receives at the login. The game stores it with its hash and receives it again only if it changes.</summary>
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
