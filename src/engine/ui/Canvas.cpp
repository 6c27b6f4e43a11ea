#include "engine/ui/Canvas.h"

#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Texture2D.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/UserInterface.h"
#include "engine/ui/WidgetPainter.h"

namespace Engine {
namespace {

/// Something scaled to nothing is neither seen nor touched: widgets are hidden that way.
bool HasArea(const Transform& transform) {
    const AffineTransform& matrix = transform.GetMatrix();
    return Cross(matrix.xAxis, matrix.yAxis).SquaredLength() > 1e-20f;
}

/// What an overlay covers in pixels, or the view in world units.
Vector2 GetSpace(CanvasMode mode) {
    const Camera* camera = mode == CanvasMode::Camera ? Camera::GetMain() : nullptr;
    if (camera) return Vector2(camera->GetAspect(), 1) * (2 * camera->orthographicSize);
    return Vector2(Screen::Get().size.x, Screen::Get().size.y);
}

}  // namespace

RectTransform& Canvas::GetRectTransform() const {
    auto* rect = Cast<RectTransform>(&GetTransform());
    return rect ? *rect : GetGameObject().AddComponent<RectTransform>();
}

Rect Canvas::GetPixels(CanvasMode mode) {
    const Camera* camera = mode == CanvasMode::Camera ? Camera::GetMain() : nullptr;
    if (camera) return camera->GetPixelRect();
    const Vector2Int screen = Screen::Get().size;
    return {0, 0, static_cast<float>(screen.x), static_cast<float>(screen.y)};
}

float Canvas::GetScaleFactor() const {
    const Canvas& root = GetRoot();
    if (root.mode == CanvasMode::World) return 1;
    const Vector2 space = GetSpace(root.mode), least = root.referenceSize;
    if (least.x <= 0 || least.y <= 0) return root.mode == CanvasMode::Camera ? 0.01f : 1;
    return std::min(space.x / least.x, space.y / least.y);
}

Canvas* Canvas::FindAbove(const Component& component) {
    return component.GetComponentInParent<Canvas>(Include::Inactive);
}

Canvas& Canvas::GetRoot() const {
    const Canvas* root = this;
    while (const Transform* parent = root->GetTransform().GetParent()) {
        const Canvas* next = FindAbove(*parent);
        if (!next) break;
        root = next;
    }
    return const_cast<Canvas&>(*root);
}

void Canvas::OnCreate() { GetRectTransform(); }

void Canvas::OnEnable() {
    Renderer::OnEnable();
    UserInterface::Get().Add(*this);
    FollowScreen();
}
void Canvas::OnDisable() {
    Renderer::OnDisable();
    UserInterface::Get().Remove(*this);
}

void Canvas::FollowScreen() {
    if (mode == CanvasMode::World || !IsRoot()) return;
    const Camera* camera = mode == CanvasMode::Camera ? Camera::GetMain() : nullptr;
    if (mode == CanvasMode::Camera && !camera) return;  // it comes with its scene
    RectTransform& rect = GetRectTransform();
    const Vector2 space = GetSpace(mode);
    const float scale = GetScaleFactor();
    if (!(rect.GetLocalScale() == Vector3(scale, scale, scale))) rect.SetLocalScale({scale, scale, scale});
    if (!(rect.GetRect().Size() == space / scale)) rect.SetSize(space / scale);
    Vector3 place = space * rect.GetPivot();
    if (camera) place += camera->GetTransform().GetPosition() - Vector3(space / 2);
    place.z = rect.GetPosition().z;
    if (!(rect.GetPosition() == place)) rect.SetPosition(place);
}

std::optional<Vector3> Canvas::FindPoint(Vector2 screenPoint) const {
    const Canvas& root = GetRoot();
    const Camera* camera = root.mode == CanvasMode::Overlay ? nullptr : Camera::GetMain();
    if (!camera) return Vector3(screenPoint);
    const Ray ray = camera->ScreenPointToRay(screenPoint);
    const AffineTransform& matrix = root.GetTransform().GetMatrix();
    const Vector3 normal = Cross(matrix.xAxis, matrix.yAxis).Normalized();
    const float slope = Dot(ray.direction, normal);
    if (std::abs(slope) < 1e-6f) return std::nullopt;
    return ray.origin + ray.direction * (Dot(matrix.origin - ray.origin, normal) / slope);
}

// The widgets -------------------------------------------------------------------------------------------------------

const std::vector<Canvas::Widget>& Canvas::GetWidgets() {
    const uint32_t tree = Transform::GetTreeVersion(), order = UserInterface::Get().GetOrderVersion();
    if (tree != _treeVersion || order != _orderVersion) {
        _treeVersion = tree;
        _orderVersion = order;
        _widgets.clear();
        _windows.clear();
        Collect(GetGameObject(), -1, nullptr);
    }
    return _widgets;
}

void Canvas::Collect(GameObject& object, int window, const Selectable* button) {
    if (!object.IsActiveInHierarchy()) return;
    const ScrollRect* scroll = nullptr;
    if (const auto* own = object.GetComponent<Selectable>(); own && own->IsActiveAndEnabled()) button = own;
    for (Component* component : object.GetComponents()) {
        if (auto* graphic = Cast<Graphic>(component)) {
            if (graphic->IsActiveAndEnabled()) _widgets.push_back({graphic, window, button});
        } else if (auto* found = Cast<ScrollRect>(component)) {
            if (found->IsActiveAndEnabled()) scroll = found;
        } else if (auto* inner = Cast<Canvas>(component)) {
            if (!inner->IsActiveAndEnabled()) return;
        }
    }
    if (scroll) {
        _windows.push_back({&scroll->GetRectTransform(), window});
        window = static_cast<int>(_windows.size()) - 1;
    }
    for (Transform* child : object.GetTransform().GetChildren()) Collect(child->GetGameObject(), window, button);
}

void Canvas::ListWindows(int window) {
    _listed.clear();
    for (; window >= 0; window = _windows[window].outer) _listed.push_back(_windows[window].rect);
}

void Canvas::FindTouched(Vector2 screenPoint, std::vector<Graphic*>& found) {
    const std::optional<Vector3> point = FindPoint(screenPoint);
    if (!point) return;
    const std::vector<Widget>& widgets = GetWidgets();
    for (size_t i = widgets.size(); i-- > 0;) {
        Graphic& graphic = *widgets[i].graphic;
        if (!graphic.takesTouches) continue;
        const RectTransform& rect = graphic.GetRectTransform();
        if (!HasArea(rect)) continue;
        const Vector2 inside = rect.InverseTransformPoint(*point);
        if (!rect.GetRect().Contains(inside) || !graphic.IsTouchedAt(inside)) continue;
        ListWindows(widgets[i].window);
        const bool isShown = std::all_of(_listed.begin(), _listed.end(), [&](const RectTransform* window) {
            return window->GetRect().Contains(window->InverseTransformPoint(*point));
        });
        if (isShown) found.push_back(&graphic);
    }
}

// Drawing -----------------------------------------------------------------------------------------------------------

Bounds Canvas::MeasureBounds() {
    // Widgets may stand anywhere, also outside of the canvas's own rectangle.
    constexpr float kAnywhere = 1e9f;
    return {{}, {kAnywhere, kAnywhere, kAnywhere}};
}

void Canvas::Draw(Batcher& batcher, const Camera& camera) {
    if (mode != CanvasMode::Overlay && IsRoot())
        Paint(batcher, camera.GetPixelRect().height / (2 * camera.orthographicSize));
}

void Canvas::Paint(Batcher& batcher, float pixelsPerUnit) {
    // Pages of pictures that are missing are unpacked beside each other, and take the place of none that is shown.
    for (const Widget& widget : GetWidgets()) {
        const auto* image = Cast<Image>(widget.graphic);
        if (!image) continue;
        const Sprite* picture = image->overrideSprite ? image->overrideSprite.Get() : image->sprite.Get();
        auto* texture = picture ? Cast<Texture2D>(picture->GetTexture()) : nullptr;
        if (texture && HasArea(image->GetRectTransform())) texture->Expect();
    }
    for (const Widget& widget : GetWidgets()) {
        const RectTransform& rect = widget.graphic->GetRectTransform();
        if (!HasArea(rect)) continue;
        ListWindows(widget.window);
        _painter.Begin(rect, _listed, pixelsPerUnit);
        if (const Selectable* button = widget.button; button && button->GetPaintedSize() != 1) {
            const auto* place = Cast<RectTransform>(&button->GetTransform());
            _painter.Resize(
                place ? place->TransformPoint(place->GetRect().Center()) : button->GetTransform().GetPosition(),
                button->GetPaintedSize());
        }
        widget.graphic->Paint(_painter);
    }
    _painter.Finish(batcher);
}

}  // namespace Engine
