#include "characters/MoodsFan.h"

#include "engine/graphics/Camera.h"
#include "framework/extensions/ComponentExtensions.h"
#include "framework/extensions/SortingGroupExtensions.h"
#include "rooms/MainCameraController.h"
#include "rooms/RoomManager.h"
#include "rooms/navigation/NavigatorBase.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

constexpr float kSecondsOfView = 0.3f;
/// How far the fan can move until a button lies on the face, and where the face is free again.
constexpr float kUntilFace = 0.5f, kBesideFace = 2.2f;
/// In front of the arrows on doors, behind the buttons of the fan.
constexpr int kOrderBeforeArrows = 31800;

void MoodsFan::OnStart() {
    auto* fan = GetComponent<ContextMenu>();
    if (!fan) return;
    fan->OnMenuOpen.Add(this, [this] {
        _isOpen = true;
        _start = GetPerson() ? GetPerson()->GetTransform().GetPosition().x : 0;
        MarkMood();
        StepInwards();
        BringIntoView();
        StepBeforeArrows();
    });
    fan->OnMenuClose.Add(this, [this] {
        _isOpen = false;
        StepBack();
    });
    for (const ContextMenuModule& module : fan->modules)
        if (module.interactionBase) module.interactionBase->OnTap.Add(this, &MoodsFan::MarkMood);
    if (auto* input = FindManager<InputManager>()) input->shouldIgnoreIInput.Add(this, &MoodsFan::IsBehindPaper);
}

void MoodsFan::OnLateUpdate() {
    const SortingGroup* person = _isOpen ? GetPerson() : nullptr;
    if (!person) return;
    if (std::abs(person->GetTransform().GetPosition().x - _start) > reach) {
        if (auto* fan = GetComponent<ContextMenu>()) fan->Close(-1, true, false);
        return;
    }
    StayBeforeArrows();
    Transform* paper = person->GetTransform().FindChild("Paper");
    if (!paper) return;
    // The buttons have left the person, who may still sink or swing. The paper is a part of it, so that it lies behind.
    paper->SetPosition(GetTransform().GetPosition());
    paper->SetRotation(GetTransform().GetRotation());
}

SortingGroup* MoodsFan::GetPerson() const {
    const auto* person = face ? face->GetComponentInParent<Draggable>(Include::Inactive) : nullptr;
    return person ? person->sortingGroup.Get() : nullptr;
}

bool MoodsFan::IsBehindPaper(IInput* thing, Vector2 finger) const {
    if (!_isOpen || Distance(Vector2(GetTransform().GetPosition()), finger) > reach) return false;
    auto* place = dynamic_cast<IBlocker*>(thing);
    return place && IsInFront(GetPerson(), place->GetSortingGroup());
}

void MoodsFan::MarkMood() {
    const auto& buttons = GetComponent<ContextMenu>()->modules;
    const size_t mood = face ? static_cast<size_t>(face->currentEmotion) : buttons.size();
    if (!ring || mood >= buttons.size() || !buttons[mood].interactionBase) return;
    ring->SetParent(&buttons[mood].interactionBase->GetTransform(), Keep::LocalPlacement);
    ring->GetGameObject().SetActive(true);
}

void MoodsFan::StepInwards() {
    const auto* rooms = FindManager<RoomManager>();
    const Rect room = rooms ? rooms->GetRoomArea() : Rect();
    if (!GetPerson() || room.width < 2 * reach) return;
    const Vector2 usual = GetTransform().GetPosition();
    float x = std::clamp(usual.x, room.x + reach, room.Max().x - reach), y = usual.y;
    if (Camera::GetMain()) y = std::min(y, CalculateMainCameraBounds().Max().y - reach);
    // The buttons would lie on the face: it is to be seen when its mood changes.
    if (std::abs(x - usual.x) > kUntilFace || usual.y - y > kUntilFace)
        x = usual.x + std::copysign(kBesideFace, x == usual.x ? room.Center().x - x : x - usual.x);
    GetTransform().SetPosition({x, y, GetTransform().GetPosition().z});
}

void MoodsFan::BringIntoView() const {
    const auto* rooms = FindManager<RoomManager>();
    if (!rooms || rooms->IsSlideDisabled() || rooms->IsCameraHeld()) return;
    auto& view = rooms->GetGameCameraController();
    const float way = GetTransform().GetPosition().x - view.GetWorldPosition().x;
    const float space = view.GetCameraSize() / 2 - reach;
    if (std::abs(way) <= space || view.IsCameraTweening()) return;
    view.TweenCamera(view.GetPositionWithoutOffset().x + way - std::copysign(space, way),
                     MainCameraController::Events::Silent, kSecondsOfView)
        .SetEase(Ease::QuadInOut);
}

void MoodsFan::StepBeforeArrows() {
    if (!IsArrowBehind()) return;
    _person = GetPerson();
    StayBeforeArrows();
}

void MoodsFan::StayBeforeArrows() {
    if (!_person) return;
    const Transform* ground = _person->GetTransform().GetParent();
    const bool isPartOfSeat = ground && ground->GetComponentInParent<SortingGroup>();
    if (isPartOfSeat) return StepBack();
    // A floor sorts all who stand on it whenever something comes or goes.
    if (_person->GetSortingOrder() == kOrderBeforeArrows) return;
    _usualOrder = _person->GetSortingOrder();
    _person->SetSortingOrder(kOrderBeforeArrows);
}

void MoodsFan::StepBack() {
    // Whoever was taken or sorted anew meanwhile has another order already.
    if (_person && _person->GetSortingOrder() == kOrderBeforeArrows) _person->SetSortingOrder(_usualOrder);
    _person = nullptr;
}

bool MoodsFan::IsArrowBehind() const {
    const auto ways = World::Get().scenes.FindAll<Rooms::NavigatorBase>();
    return std::any_of(ways.begin(), ways.end(), [this](const Rooms::NavigatorBase* way) {
        constexpr float kArrow = 0.45f;
        return Distance(way->GetTransform().GetPosition(), GetTransform().GetPosition()) < reach + kArrow;
    });
}

}  // namespace Framework::Custom
