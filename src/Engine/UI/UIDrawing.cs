namespace Quillmoor.Engine;

/// <summary>Draws an object with its position, scale, transparency and colour filter.</summary>
internal static class UIDrawing
{
    /// <summary>Removes most of the colour and brightens the rest a little.</summary>
    private static readonly SKColorFilter Gray = SKColorFilter.CreateColorMatrix(
    [
        0.30f, 0.45f, 0.15f, 0, 0.06f,
        0.30f, 0.45f, 0.15f, 0, 0.06f,
        0.30f, 0.45f, 0.15f, 0, 0.12f,
        0, 0, 0, 1, 0,
    ]);

    private static readonly SKColorFilter Dark = SKColorFilter.CreateBlendMode(new SKColor(0xd0, 0xd0, 0xd0), SKBlendMode.Modulate);

    /// <summary>Extra space around images. Larger than the distance by which a pressed button sinks.</summary>
    private const float Margin = 16;

    public static void Draw(UIObject item, SKCanvas canvas)
    {
        if (!item.IsSeen)
            return;
        var before = canvas.Save();
        canvas.Concat(item.ToParent.ForCanvas());
        var around = Tint.Strength;
        var alpha = around * item.Alpha * (item.Group?.Alpha ?? 1);
        var filter = item.Grayed ? Gray : (item as UIButton)?.IsDark == true ? Dark : null;
        var needsLayer = filter != null || alpha < 1 && !item.IsOnePicture;
        if (needsLayer)
            SaveLayer(canvas, item, alpha, filter);
        Tint.Strength = needsLayer ? 1 : alpha;
        var isWhole = needsLayer || item is not (UIComponent { CutsChildren: false } or UIGraph { NativeObject: not null });
        var regions = isWhole ? item.Run.DirtyRegions : null;
        var (place, stamp, outside) = regions == null ? default : (canvas.Place(), item.Stamp, regions.BeginGroup());
        if (item is UIComponent { Clips: true })
            canvas.ClipRect(new SKRect(0, 0, item.Width, item.Height), antialias: true);
        try
        {
            item.Draw(canvas);
        }
        catch (Exception e)
        {
            // Hide the object, so that it does not fail again in every frame.
            item.Run.Log.Exception(e, item.ToString());
            item.Visible = false;
        }
        regions?.EndGroup(outside, place, Reach(item), stamp, alpha);
        Tint.Strength = around;
        canvas.RestoreToCount(before);
    }

    /// <summary>Limits the layer to the drawn area, because the cost of a layer depends on its size.</summary>
    private static void SaveLayer(SKCanvas canvas, UIObject item, float alpha, SKColorFilter? filter)
    {
        using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(alpha * 255)), ColorFilter = filter };
        if (Reach(item) is { } area)
            canvas.SaveLayer(area, paint);
        else
            canvas.SaveLayer(paint);
    }

    /// <summary>Returns the area that an object and its descendants cover, in local coordinates, or null if it is unknown.</summary>
    public static SKRect? Reach(UIObject item)
    {
        if (item is UIGraph { NativeObject: not null })
            return null;
        if (item is not UIComponent { Clips: false } component)
        {
            // Images stay inside their area. Backgrounds and letters may exceed it.
            var edge = item is UIImage or UILoader ? Margin : Math.Max(Margin, item.Height / 2);
            var own = new SKRect(-edge, -edge, item.Width + edge, item.Height + edge);
            return item switch
            {
                UIText text => SKRect.Union(own, text.Area),
                UILoader { Fill: LoaderFill.None } loader => SKRect.Union(own, loader.Area),
                _ => own,
            };
        }
        var area = SKRect.Empty;
        for (var i = 0; i < component.Children.Count; i++)
        {
            var child = component.Children[i];
            if (!child.IsSeen)
                continue;
            if (Reach(child) is not { } inside)
                return null;
            var place = child.ToParent.ForCanvas().MapRect(inside);
            area = area.IsEmpty ? place : SKRect.Union(area, place);
        }
        return area;
    }

    /// <summary>Limits all further drawing to the inside or the outside of an object.</summary>
    public static void ClipTo(SKCanvas canvas, UIObject? area, SKClipOperation operation)
    {
        if (area is not { IsShown: true })
            return;
        var before = canvas.TotalMatrix;
        canvas.Concat(area.ToParent.ForCanvas());
        var most = Math.Min(area.Width, area.Height) / 2;
        var radius = area is UIGraph graph ? graph.Radius < 0 ? most : Math.Min(graph.Radius, most) : 0;
        using var shape = new SKRoundRect(new SKRect(0, 0, area.Width, area.Height), radius);
        canvas.ClipRoundRect(shape, operation, antialias: true);
        canvas.SetMatrix(before);
    }
}
