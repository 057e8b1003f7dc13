/*
 * Wraps property setters and helper calls so that they can be chained. The first block extends
 * scene objects. The second extends components, but its setters act on the object that owns the
 * component, through the private With.
 */
namespace Quillmoor;

/// <summary>Setters that return their object, for method chaining.</summary>
public static class SceneObjectUtil
{
    extension(SceneObject item)
    {
        public SceneObject Show()
        {
            item.Active = true;
            return item;
        }

        public SceneObject Hide()
        {
            item.Active = false;
            return item;
        }

        public SceneObject SetName(string name)
        {
            item.Name = name;
            return item;
        }

        /// <summary>Sets the layer of the object and its active descendants.</summary>
        public SceneObject SetLayer(string layerName)
        {
            // Children that are not active in the hierarchy are skipped with their subtrees, so
            // call this before Hide if they should change too.
            HierarchyUtil.SetLayerRecursively(item, layerName);
            return item;
        }

        /// <summary>Sets the sorting order of the object and its active descendants.</summary>
        public SceneObject SetSortingOrder(int order)
        {
            ObjectUtil.SetSortingOrder(item, order);
            return item;
        }

        /// <summary>Destroys the object and returns null, so that the caller can clear its reference in the same statement.</summary>
        public SceneObject? DestroyLater(float delay = 0)
        {
            item.Destroy(delay);
            return null;
        }
    }

    /// <summary>
    /// T keeps the caller's own component type, so members of that type stay available further
    /// along the chain.
    /// </summary>
    extension<T>(T component) where T : Component
    {
        public T SetPosition(Vector3 position) => component.With(item => item.Position = position);

        public T SetLocalPosition(Vector3 position) => component.With(item => item.LocalPosition = position);

        public T SetRotation(float rotation) => component.With(item => item.Rotation = rotation);

        public T SetLocalRotation(Vector3 rotation) => component.With(item => item.LocalRotation = rotation);

        public T SetPositionAndRotation(Vector3 position, float rotation) =>
            component.With(item => TransformUtil.PlaceAt(item, position, rotation));

        public T SetLocalScale(Vector3 scale) => component.With(item => item.LocalScale = scale);

        // Uses the same factor on all three axes: 2 becomes (2, 2, 2).
        public T SetLocalScale(float scale) => component.SetLocalScale(new Vector3(scale));

        // Hands a null parent on to the object, unlike HierarchyUtil.SetParent, which ignores
        // null.
        public T SetParent(SceneObject? parent, bool keepWorld = true) => component.With(item => item.SetParent(parent, keepWorld));

        public T SetAsFirstSibling() => component.SetSiblingIndex(0);

        // Passes an index beyond the last sibling, so it relies on the SiblingIndex setter to
        // accept that.
        public T SetAsLastSibling() => component.SetSiblingIndex(int.MaxValue);

        public T SetSiblingIndex(int index) => component.With(item => item.SiblingIndex = index);

        // Changes the whole object, so other components on it are affected as well. It returns the
        // component, not the object.
        private T With(Action<SceneObject> set)
        {
            set(component.Object);
            return component;
        }
    }
}
