#include "engine/core/Transform.h"

#include "engine/core/Guard.h"
#include "engine/core/Lifecycle.h"
#include "engine/core/World.h"

namespace Engine {
namespace {

/// A scale of 0 counts as 1 when a placement is inverted.
float Divide(float value, float scale) { return scale == 0 ? value : value / scale; }
Vector3 Divide(Vector3 a, Vector3 b) { return {Divide(a.x, b.x), Divide(a.y, b.y), Divide(a.z, b.z)}; }

}  // namespace

void Transform::Touch() {
    OnMoved();
    if (!_matrixValid) return;  // then everything below has been told already
    _matrixValid = false;
    ++_version;
    TellWatchers();
    for (Transform* child : _children) child->Touch();
}

void Transform::TellWatchers() {
    for (TransformWatcher* watcher = _watchers; watcher; watcher = watcher->_next) watcher->OnPlaceChanged();
}

void TransformWatcher::Watch(Transform& transform) {
    StopWatching();
    _watched = &transform;
    _next = std::exchange(transform._watchers, this);
}

void TransformWatcher::StopWatching() {
    if (!_watched) return;
    TransformWatcher** link = &_watched->_watchers;
    while (*link != this) link = &(*link)->_next;
    *link = _next;
    _watched = nullptr;
}

void Transform::SetLocalPosition(Vector3 position) {
    _position = position;
    Touch();
}
void Transform::SetLocalRotation(Quaternion rotation) {
    _rotation = rotation;
    Touch();
}
void Transform::SetLocalScale(LocalScale scale) {
    _scale = scale.value;
    Touch();
}

void Transform::UpdateMatrix() const {
    if (_rotation.x == 0 && _rotation.y == 0) {  // nearly everything lies in the picture's plane
        const float cosine = 1 - 2 * _rotation.z * _rotation.z, sine = 2 * _rotation.w * _rotation.z;
        _matrix = {{cosine * _scale.x, sine * _scale.x, 0},
                   {-sine * _scale.y, cosine * _scale.y, 0},
                   {0, 0, _scale.z},
                   _position};
    } else {
        _matrix = AffineTransform::Compose(_position, _rotation, _scale);
    }
    if (_parent) _matrix = _parent->GetMatrix() * _matrix;
    _matrixValid = true;
}

Vector3 Transform::GetPosition() const { return _parent ? _parent->TransformPoint(_position) : _position; }
void Transform::SetPosition(Vector3 position) {
    SetLocalPosition(_parent ? _parent->InverseTransformPoint(position) : position);
}

Quaternion Transform::GetRotation() const {
    Quaternion rotation = _rotation;
    for (const Transform* t = _parent; t; t = t->_parent) rotation = t->_rotation * rotation.Mirrored(t->_scale);
    return rotation;
}
Quaternion Transform::InverseTransformRotation(Quaternion world) const {
    const Quaternion below = _parent ? _parent->InverseTransformRotation(world) : world;
    return (_rotation.Inverse() * below).Mirrored(_scale);
}
void Transform::SetRotation(Quaternion rotation) {
    SetLocalRotation(_parent ? _parent->InverseTransformRotation(rotation) : rotation);
}

Vector3 Transform::GetWorldScale() const {
    if (!_parent) return _scale;
    const Quaternion back = GetRotation().Inverse();
    const AffineTransform& matrix = GetMatrix();
    return {(back * matrix.xAxis).x, (back * matrix.yAxis).y, (back * matrix.zAxis).z};
}

void Transform::SetX(float x) {
    const Vector3 p = GetPosition();
    SetPosition({x, p.y, p.z});
}
void Transform::SetY(float y) {
    const Vector3 p = GetPosition();
    SetPosition({p.x, y, p.z});
}
void Transform::SetZ(float z) {
    const Vector3 p = GetPosition();
    SetPosition({p.x, p.y, z});
}
void Transform::SetLocalAngle(float degrees) {
    const Vector3 angles = GetLocalEulerAngles();
    SetLocalEulerAngles({angles.x, angles.y, degrees});
}
void Transform::SetAngle(float degrees) {
    const Vector3 angles = GetEulerAngles();
    SetEulerAngles({angles.x, angles.y, degrees});
}

Vector3 Transform::TransformPoint(Vector3 local) const { return GetMatrix().Point(local); }
Vector3 Transform::InverseTransformPoint(Vector3 world) const {
    const Vector3 outer = _parent ? _parent->InverseTransformPoint(world) : world;
    return Divide(_rotation.Inverse() * (outer - _position), _scale);
}
Vector3 Transform::InverseTransformVector(Vector3 world) const {
    const Vector3 outer = _parent ? _parent->InverseTransformVector(world) : world;
    return Divide(_rotation.Inverse() * outer, _scale);
}

// The tree ----------------------------------------------------------------------------------------------------------

void Transform::TellChildrenChanged() {
    for (Component* component : std::vector(GetGameObject().GetComponents()))
        Guarded(component, "OnChildrenChanged failed", [&] { component->OnChildrenChanged(); });
}

void Transform::Unlink() {
    ++_treeVersion;
    if (_parent)
        std::erase(_parent->_children, this);
    else if (World::Exists())
        World::Get().scenes.RemoveRoot(GetGameObject());
    _parent = nullptr;
}

void Transform::SetParent(Transform* parent, Keep keep) {
    if (parent && (parent->IsBelow(*this) || !parent->IsAlive())) {
        Log::Error(ToText() + " can't be put below " + parent->ToText(), this);
        return;
    }
    GameObject& object = GetGameObject();
    const Scene scene = parent ? parent->GetGameObject().GetScene() : object.GetScene();
    if (keep == Keep::LocalPlacement && !_parent && object.GetScene() == Scene() && scene == Scene()) {
        // Two pieces of something that is still being built: nobody is there to be told.
        _parent = parent;
        if (parent) parent->_children.push_back(this);
        Touch();
        return;
    }
    const Vector3 position = GetPosition(), scale = GetWorldScale();
    const Quaternion rotation = GetRotation();
    Transform* before = _parent;

    Unlink();
    _parent = parent;
    if (parent) parent->_children.push_back(this);
    _matrixValid = true;  // whatever it was: the place is new to everything below
    Touch();
    if (keep == Keep::WorldPlacement) {
        SetPosition(position);
        SetRotation(rotation);
        const Vector3 own = std::exchange(_scale, Vector3(1, 1, 1));
        _matrixValid = false;
        const Vector3 outer = GetWorldScale();
        // What only a flattened parent made flat gets its own thickness back.
        auto fit = [](float world, float own, float outer) {
            return world == 0 && own != 0 ? own : Divide(world, outer);
        };
        _scale = {fit(scale.x, own.x, outer.x), fit(scale.y, own.y, outer.y), fit(scale.z, own.z, outer.z)};
        Touch();
    }
    World::Get().scenes.Settle(object, scene);

    for (Component* component : std::vector(object.GetComponents()))
        Guarded(component, "OnParentChanged failed", [&] { component->OnParentChanged(); });
    if (before && before->IsAlive()) before->TellChildrenChanged();
    if (parent && parent != before) parent->TellChildrenChanged();
}

void Transform::TakeOver(Transform& other) {
    ++_treeVersion;
    _position = other._position;
    _rotation = other._rotation;
    _scale = other._scale;
    _parent = other._parent;
    _children = std::move(other._children);
    if (_parent) std::replace(_parent->_children.begin(), _parent->_children.end(), &other, this);
    for (Transform* child : _children) child->_parent = this;
    other._parent = nullptr;
    other._children.clear();
    _version = other._version + 1;
    _watchers = std::exchange(other._watchers, nullptr);
    for (TransformWatcher* watcher = _watchers; watcher; watcher = watcher->_next) watcher->_watched = this;
    OnMoved();
    TellWatchers();
}

Transform* Transform::GetChild(int index) const {
    return index >= 0 && index < GetChildCount() ? _children[index] : nullptr;
}

int Transform::GetSiblingIndex() const {
    if (_parent)
        return static_cast<int>(std::find(_parent->_children.begin(), _parent->_children.end(), this) -
                                _parent->_children.begin());
    const auto& roots = GetScene().GetRoots();
    return static_cast<int>(std::find(roots.begin(), roots.end(), &GetGameObject()) - roots.begin());
}

void Transform::SetSiblingIndex(int index) {
    ++_treeVersion;
    auto move = [index](auto& list, auto* item) {
        std::erase(list, item);
        list.insert(list.begin() + std::clamp<int>(index, 0, static_cast<int>(list.size())), item);
    };
    if (_parent) {
        move(_parent->_children, this);
        _parent->TellChildrenChanged();
    } else if (auto* roots = World::Get().scenes.GetRootsOf(GetScene())) {
        move(*roots, &GetGameObject());
    }
}

Transform& Transform::GetRoot() {
    Transform* root = this;
    while (root->_parent) root = root->_parent;
    return *root;
}

Transform* Transform::GetAncestor(int steps) {
    Transform* ancestor = this;
    while (ancestor && steps-- > 0) ancestor = ancestor->_parent;
    return ancestor;
}

bool Transform::IsBelow(const Transform& other) const {
    for (const Transform* t = this; t; t = t->_parent)
        if (t == &other) return true;
    return false;
}

Transform* Transform::FindChild(std::string_view path) const {
    const size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    for (Transform* child : _children) {
        if (child->GetName() != first) continue;
        if (slash == std::string_view::npos) return child;
        if (Transform* found = child->FindChild(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

std::vector<Transform*> Transform::GetHierarchy() {
    std::vector<Transform*> all{this};
    // Depth first: each one's children are put in right behind it.
    for (size_t i = 0; i < all.size(); ++i)
        all.insert(all.begin() + i + 1, all[i]->_children.begin(), all[i]->_children.end());
    return all;
}

}  // namespace Engine
