#pragma once

#include <string_view>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/GameObject.h"
#include "engine/math/AffineTransform.h"

namespace Engine {

/// What a change of parent keeps: the place in the world, or the values relative to the parent.
enum class Keep { WorldPlacement, LocalPlacement };

/// Is told at once when a transform may stand elsewhere in the world, or has a new parent or layer: for those who keep
/// something in step with it. After a move it hears of the next one only once the matrix has been read.
class TransformWatcher {
protected:
    TransformWatcher() = default;
    TransformWatcher(const TransformWatcher&) = delete;
    ~TransformWatcher() { StopWatching(); }
    void Watch(Transform& transform);
    void StopWatching();
    /// Only takes a note: the change is still under way.
    virtual void OnPlaceChanged() = 0;

private:
    friend class Transform;
    Transform* _watched = nullptr;
    TransformWatcher* _next = nullptr;
};

/// The size of an object, as one gives it: two numbers are the size of a flat picture and leave the depth at 1.
struct LocalScale {
    Vector3 value;
    constexpr LocalScale() = default;
    constexpr LocalScale(float x, float y, float z = 1) : value(x, y, z) {}
    constexpr LocalScale(Vector2 flat) : value(flat, 1) {}
    constexpr LocalScale(Vector3 value) : value(value) {}
};

/// Where a scene object stands, and its place in the tree. Places are 3D: sprites may tilt, a scale may be 0 or -1,
/// and a negative scale mirrors everything below.
class Transform : public Component {
public:
    // Relative to the parent.
    DESIGNED Vector3 GetLocalPosition() const { return _position; }
    void SetLocalPosition(Vector3 position);
    DESIGNED Quaternion GetLocalRotation() const { return _rotation; }
    void SetLocalRotation(Quaternion rotation);
    DESIGNED Vector3 GetLocalScale() const { return _scale; }
    void SetLocalScale(LocalScale scale);
    Vector3 GetLocalEulerAngles() const { return _rotation.Euler(); }
    void SetLocalEulerAngles(Vector3 degrees) { SetLocalRotation(Quaternion::FromEuler(degrees)); }

    // In the world.
    Vector3 GetPosition() const;
    void SetPosition(Vector3 position);
    Quaternion GetRotation() const;
    void SetRotation(Quaternion rotation);
    Vector3 GetEulerAngles() const { return GetRotation().Euler(); }
    void SetEulerAngles(Vector3 degrees) { SetRotation(Quaternion::FromEuler(degrees)); }
    /// What the scales of all parents come to, seen along the object's own axes.
    Vector3 GetWorldScale() const;
    Vector3 GetRight() const { return GetRotation() * Vector3(1, 0, 0); }
    Vector3 GetUp() const { return GetRotation() * Vector3(0, 1, 0); }
    Vector3 GetForward() const { return GetRotation() * Vector3(0, 0, 1); }

    // One axis alone.
    void SetLocalX(float x) { SetLocalPosition({x, _position.y, _position.z}); }
    void SetLocalY(float y) { SetLocalPosition({_position.x, y, _position.z}); }
    void SetLocalZ(float z) { SetLocalPosition({_position.x, _position.y, z}); }
    void SetX(float x);
    void SetY(float y);
    void SetZ(float z);
    /// Turns the object in the picture's plane and keeps its tilt.
    void SetLocalAngle(float degrees);
    void SetAngle(float degrees);

    Vector3 TransformPoint(Vector3 local) const;
    Vector3 InverseTransformPoint(Vector3 world) const;
    /// A direction or a length: scaled and turned, but not moved.
    Vector3 InverseTransformVector(Vector3 world) const;
    /// The world's rotation as this object's children have it.
    Quaternion InverseTransformRotation(Quaternion world) const;
    /// From here to the world. Cached until something above moves.
    const AffineTransform& GetMatrix() const {
        if (!_matrixValid) UpdateMatrix();
        return _matrix;
    }
    /// Rises whenever the place in the world may have changed: for those who keep something in step with it.
    uint32_t GetVersion() const {
        GetMatrix();
        return _version;
    }

    // The tree ---------------------------------------------------------------------------------------------------

    Transform* GetParent() const { return _parent; }
    /// Becomes the last child and moves to the parent's scene; without a parent, to the root of the scene it is in.
    /// Refused when the new parent stands below this object.
    void SetParent(Transform* parent, Keep keep = Keep::WorldPlacement);

    int GetChildCount() const { return static_cast<int>(_children.size()); }
    /// None when there is no such child.
    Transform* GetChild(int index) const;
    const std::vector<Transform*>& GetChildren() const { return _children; }
    int GetSiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsLastSibling() { SetSiblingIndex(INT32_MAX); }
    Transform& GetRoot();
    /// 0 is the object itself; none above the root.
    Transform* GetAncestor(int steps);
    /// Whether it is the other or stands somewhere below it.
    bool IsBelow(const Transform& other) const;
    /// A child by exact name or by a path with "/", inactive ones included.
    Transform* FindChild(std::string_view path) const;
    /// All transforms below, itself first, depth first, inactive ones included.
    std::vector<Transform*> GetHierarchy();

    /// Rises with every change of place in any tree: for those who keep a list in the order of the hierarchy.
    static uint32_t GetTreeVersion() { return _treeVersion; }

    /// Kept for saves; has no effect.
    int hierarchyCapacity = 1;

protected:
    /// Called when its own values were set, so that a kind of transform with more of them can follow.
    virtual void OnMoved() {}

private:
    friend class GameObject;
    friend class SceneManager;
    friend class TransformWatcher;

    void Touch();
    void UpdateMatrix() const;
    void TellWatchers();
    void TellChildrenChanged();
    /// Takes the object out of its parent's or its scene's list.
    void Unlink();
    /// Takes the place, values and children of another one.
    void TakeOver(Transform& other);

    Vector3 _position;
    Quaternion _rotation;
    Vector3 _scale{1, 1, 1};
    Transform* _parent = nullptr;
    std::vector<Transform*> _children;
    TransformWatcher* _watchers = nullptr;

    mutable AffineTransform _matrix;
    mutable bool _matrixValid = false;
    uint32_t _version = 1;
    static inline uint32_t _treeVersion = 1;
};

inline Transform& Component::GetTransform() const { return _gameObject->GetTransform(); }

template <class T>
void GameObject::GetComponentsInChildren(std::vector<T*>& found, Include include) const {
    if (include == Include::ActiveOnly && !_activeInHierarchy) return;
    GetComponents(found);
    for (Transform* child : _transform->GetChildren()) child->GetGameObject().GetComponentsInChildren(found, include);
}
template <class T>
void GameObject::GetComponentsInParent(std::vector<T*>& found, Include include) const {
    for (const Transform* t = _transform; t; t = t->GetParent())
        if (include == Include::Inactive || t->GetGameObject().IsActiveInHierarchy())
            t->GetGameObject().GetComponents(found);
}

}  // namespace Engine
