#include "engine/graphics/RenderSystem.h"

#include <algorithm>

#include "engine/core/Guard.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/Pose.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Texture2D.h"
#include "engine/reflection/Hook.h"

namespace Engine {
namespace {

bool Overlap(const Bounds& a, const Bounds& b) {
    const Vector3 apart = a.center - b.center, reach = a.extents + b.extents;
    return std::abs(apart.x) <= reach.x && std::abs(apart.y) <= reach.y && std::abs(apart.z) <= reach.z;
}

std::optional<DrawingInto> UseDisplay() {
    const Display* display = Display::Get();
    if (!display || display->IsLeftOut()) return std::nullopt;
    return std::optional<DrawingInto>(std::in_place, display->GetTargetId(), display->GetSize());
}

/// A moon by day, a puddle in sunshine.
bool IsClear(const DrawOrder::Entry& entry) {
    return entry.isReady && std::all_of(entry.vertices.begin(), entry.vertices.end(),
                                        [](const QuadVertex& v) { return v.color.a == 0; });
}

/// So far beside the view pictures are made ready: who looks around a room comes there in a few frames.
constexpr Vector3 kSoonSeen(1, 1);

void Expect(const DrawOrder::Entry& entry) {
    if (IsClear(entry)) return;
    if (auto* texture = Cast<Texture2D>(entry.texture)) texture->Expect();
}

/// Unpacking pages of pictures takes longer than all else that a new room needs to be seen: page beside page it is quick.
void ExpectTextures(const std::vector<DrawOrder::Entry>& entries, const Bounds& space, uint32_t layers) {
    for (const DrawOrder::Entry& entry : entries)
        if ((layers & entry.layerBit) && Overlap(entry.bounds, space)) Expect(entry);
}

/// Tells all components of the renderer's object that it came into view or left it.
void TellVisible(Renderer& renderer, bool isVisible) {
    const auto hook = isVisible ? &Component::OnBecameVisible : &Component::OnBecameInvisible;
    for (Component* component : std::vector(renderer.GetGameObject().GetComponents()))
        if ((component->GetType().hooks & Hook::Visible) && component->IsAlive())
            Guarded(component, "A change of visibility failed", [&] { (component->*hook)(); });
}

}  // namespace

RenderSystem::RenderSystem() : FrameSystem({FramePhase::Draw}) {}
RenderSystem::~RenderSystem() {
    if (Display* display = Display::Get()) display->ForgetLeftOut();
}

void RenderSystem::Add(Camera& camera) { _cameras.push_back(&camera); }
void RenderSystem::Remove(Camera& camera) { std::erase(_cameras, &camera); }

const std::vector<Camera*>& RenderSystem::GetCameras() {
    auto isEarlier = [](const Camera* a, const Camera* b) { return a->depth < b->depth; };
    if (!std::is_sorted(_cameras.begin(), _cameras.end(), isEarlier))
        std::stable_sort(_cameras.begin(), _cameras.end(), isEarlier);
    return _cameras;
}

void RenderSystem::Run(FramePhase) {
    _batcher.statistics = {};
    OnBeforeDraw();
    MovePoses();
    if (Display* display = Display::Get())
        display->LeaveOut([this] {
            Draw();
            for (DrawOrder::Entry& entry : order.Get()) entry.isSeen = false;
        });
    Draw();
    _statistics = _batcher.statistics;
    TellVisibility();
}

void RenderSystem::MovePoses() {
    const float seconds = Time::Delta();
    bool hasGaps = false;
    // Whatever wakes up meanwhile has its first turn too.
    for (size_t i = 0; i < _moving.size(); ++i) {
        Pose* pose = _moving[i];
        bool goesOn = false;
        if (pose) Guarded(pose, "A movement failed", [&] { goesOn = pose->Move(seconds); });
        if (goesOn) continue;
        if (_moving[i]) pose->_isMoving = false;
        _moving[i] = nullptr;
        hasGaps = true;
    }
    if (hasGaps) std::erase(_moving, nullptr);
}

void RenderSystem::Draw() {
    // A room may be narrower than the screen. Beside it the last one would stay.
    const auto first = std::ranges::find_if(GetCameras(), [](const Camera* camera) { return !camera->target; });
    if (first != _cameras.end() && (*first)->viewport != Rect{0, 0, 1, 1})
        if (const auto scope = UseDisplay()) DrawingInto::Clear(Color::black);
    for (Camera* camera : GetCameras()) Render(*camera);
    DrawOverlay();
}

void RenderSystem::Render(Camera& camera) {
    RenderTarget* picture = camera.target.Get();
    const auto scope = picture ? picture->Use() : UseDisplay();
    if (scope) {
        DrawingInto::SetArea(camera.GetPixelRect());
        if (camera.clearsBackground) DrawingInto::Clear(camera.backgroundColor);
        _batcher.Begin(camera.GetProjection());
    }
    Gather(camera, scope ? &_batcher : nullptr);
    if (scope) _batcher.End();
}

void RenderSystem::Gather(const Camera& camera, Batcher* batcher) {
    const Bounds space = camera.GetVisibleSpace();
    const Bounds wideSpace{space.center, space.extents + Vector3(0.5f, 0.5f)};  // what is bent may lean into view
    const Bounds soonSeen{space.center, space.extents + kSoonSeen};
    const auto layers = static_cast<uint32_t>(camera.cullingMask);
    const Texture* last = nullptr;
    bool areExpected = false;
    std::vector<DrawOrder::Entry>& entries = order.Get();
    for (DrawOrder::Entry& entry : entries) {
        if (!(layers & entry.layerBit)) continue;
        const bool isBent = entry.pose && entry.pose->IsBent();
        if (!Overlap(entry.bounds, isBent ? wideSpace : space)) {
            if (batcher && Overlap(entry.bounds, soonSeen)) Expect(entry);
            continue;
        }
        entry.isSeen = true;
        if (!batcher) continue;
        if (IsClear(entry)) continue;
        if (!areExpected && std::exchange(last, entry.texture) != entry.texture) {
            const auto* texture = Cast<Texture2D>(entry.texture);
            areExpected = texture && !texture->IsOnChip();
            if (areExpected) ExpectTextures(entries, wideSpace, layers);
        }
        const size_t first = batcher->GetQuadCount();
        if (!entry.isReady) {
            entry.renderer->Draw(*batcher, camera);
        } else {
            GpuTexture* pixels = entry.texture ? batcher->GetPixels(*entry.texture) : nullptr;
            if (pixels || !entry.texture) batcher->Add({pixels, entry.pass.program, entry.pass.blend}, entry.vertices);
        }
        if (isBent) entry.pose->Apply(batcher->GetVerticesFrom(first));
    }
}

void RenderSystem::DrawOverlay() {
    if (!OnDrawOverlay.GetCount()) return;
    const auto scope = UseDisplay();
    if (!scope) return;
    const Vector2Int size = Display::Get()->GetSize();
    _batcher.Begin(Projection::Flat({0, 0, static_cast<float>(size.x), static_cast<float>(size.y)}, -1000, 1000));
    OnDrawOverlay(_batcher);
    _batcher.End();
}

void RenderSystem::Leave(Renderer& renderer) {
    if (renderer._isVisible) _left.emplace_back(&renderer);
}

void RenderSystem::TellVisibility() {
    // Hooks may destroy or switch off anything, so they run when the lists have been read.
    auto note = [this](Renderer& renderer, bool isSeen) {
        if (std::exchange(renderer._isVisible, isSeen) != isSeen) _changed.emplace_back(&renderer);
    };
    for (DrawOrder::Entry& entry : order.Get()) {
        const bool isSeen = std::exchange(entry.isSeen, false);
        if (isSeen != entry.wasVisible) note(*entry.renderer, entry.wasVisible = isSeen);
    }
    for (const Ref<Renderer>& left : Live(_left))
        if (!left->IsActiveAndEnabled()) note(*left, false);
    _left.clear();
    for (size_t i = 0; i < _changed.size(); ++i)
        if (Renderer* renderer = _changed[i].Get()) TellVisible(*renderer, renderer->_isVisible);
    _changed.clear();
}

}  // namespace Engine
