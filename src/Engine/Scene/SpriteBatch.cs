namespace Quillmoor.Engine;

/// <summary>Sprites with the same texture and size, drawn in one call. Fewer draw calls are faster on a graphics card.</summary>
internal sealed class SpriteBatch
{
    private const int MinCount = 4;

    /// <summary>Differences in scale below this value are invisible.</summary>
    private const float Tolerance = 0.02f;
    private const float MinStretch = 0.25f;
    private readonly List<(SpriteRenderer Item, Matrix3x2 Place)> sprites = [];

    /// <summary>Buffers for 1, 2, 4, 8 … sprites. They are reused, so that drawing does not allocate.</summary>
    private readonly (SKRect[] Pictures, SKRotationScaleMatrix[] Places)[] rooms = new (SKRect[], SKRotationScaleMatrix[])[32];

    public int Count => sprites.Count;

    public void Clear() => sprites.Clear();

    /// <summary>Adds a sprite. Returns false if it does not match those already added.</summary>
    public bool TryAdd(Renderer item, Matrix3x2 toPixels)
    {
        if (item is not SpriteRenderer { Sprite: not null, Glow.Alpha: 0, Strength: 1 } sprite || sprite.Color != SKColors.White)
            return false;
        var place = Matrix3x2.CreateScale(1, -1) * sprite.Object.World * toPixels;
        var isEven = Math.Abs(place.M11 - place.M22) < Tolerance && Math.Abs(place.M12 + place.M21) < Tolerance;
        if (!isEven || (Count > 0 && !IsLike(sprites[0], (sprite, place))))
            return false;
        sprites.Add((sprite, place));
        return true;
    }

    /// <summary>Draws all sprites. Returns false, without drawing, if drawing them one by one is better.</summary>
    public bool TryDraw(SKCanvas canvas)
    {
        if (Count < MinCount)
            return false;
        var (first, place) = sprites[0];
        var (texture, bounds, scale) = (first.Sprite!, first.Bounds, ScaleOf(place) * Texture.ScaleOf(canvas));
        var image = texture.ImageFor(scale * Math.Max(bounds.Width / texture.Width, bounds.Height / texture.Height));
        var unit = bounds.Width / image.Width;
        if (Math.Abs(bounds.Height - unit * image.Height) * scale > MinStretch)
            return false;
        var (pictures, places) = Room();
        Array.Fill(pictures, new SKRect(0, 0, image.Width, image.Height));
        // Unused entries have no size.
        Array.Clear(places);
        for (var i = 0; i < Count; i++)
        {
            place = sprites[i].Place;
            var corner = Vector2.Transform(new Vector2(bounds.Left, bounds.Top), place);
            places[i] = new SKRotationScaleMatrix(place.M11 * unit, place.M12 * unit, corner.X, corner.Y);
        }
        canvas.DrawAtlas(image, pictures, places, Texture.Smooth, Tint.Paint(SKColors.White, default));
        return true;
    }

    private static bool IsLike((SpriteRenderer Item, Matrix3x2 Place) one, (SpriteRenderer Item, Matrix3x2 Place) other) =>
        one.Item.Sprite == other.Item.Sprite && one.Item.Size == other.Item.Size && Math.Abs(ScaleOf(one.Place) - ScaleOf(other.Place)) < Tolerance;

    private static float ScaleOf(Matrix3x2 place) => new Vector2(place.M11, place.M12).Length();

    private (SKRect[] Pictures, SKRotationScaleMatrix[] Places) Room()
    {
        ref var room = ref rooms[BitOperations.Log2((uint)Count - 1) + 1];
        if (room.Places == null)
        {
            var count = (int)BitOperations.RoundUpToPowerOf2((uint)Count);
            room = (new SKRect[count], new SKRotationScaleMatrix[count]);
        }
        return room;
    }
}
