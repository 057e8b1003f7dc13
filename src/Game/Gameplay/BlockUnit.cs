namespace Quillmoor;

/// <summary>One block of the board. Blocks are made once; a level shows, colours and hides them.</summary>
public sealed class BlockUnit : BaseEntity
{
    private readonly SpriteRenderer star;
    private readonly SpriteRenderer gold;
    private readonly SceneObject chest;

    public BlockUnit(int color)
    {
        BlockObject = SceneMgr.Instance.AssetLoader.SyncLoadCacheInstance("Prefab/Block")!;
        var visual = BlockObject.Children[0];
        star = visual.Find("star")!.Get<SpriteRenderer>()!;
        gold = visual.Find("gold")!.Get<SpriteRenderer>()!;
        chest = visual.Find("chest")!;
        SetColor(color);
    }

    public SceneObject BlockObject { get; }

    /// <summary>Column and row, counted from the bottom left.</summary>
    public (int X, int Y) Cell { get; set; }

    /// <summary>1 to 5; 0 is no block.</summary>
    public int Color { get; private set; }

    public BlockType BlockType { get; private set; }

    public void SetColor(int color)
    {
        if (color == Color)
            return;
        Color = color;
        if (color == 0)
        {
            BlockObject.Active = false;
            return;
        }
        star.Sprite = gold.Sprite = SceneMgr.Instance.AssetLoader.SyncLoadCacheAsset<Texture>("Sprite/Block/star_" + color, LoadKind.Sprite);
    }

    public void SetBlockType(BlockType type)
    {
        BlockType = type;
        star.Object.Active = type == BlockType.Normal;
        gold.Object.Active = type == BlockType.Gold;
        chest.Active = type is BlockType.Chest or BlockType.PPK;
    }
}
