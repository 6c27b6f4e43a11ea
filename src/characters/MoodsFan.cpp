#include "characters/MoodsFan.h"

#include "rooms/MainCameraController.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

constexpr float kSecondsOfView = 0.3f;

void MoodsFan::OnStart() {
    auto* fan = GetComponent<ContextMenu>();
    if (!fan) return;
    fan->OnMenuOpen.Add(this, [this] {
        MarkMood();
        BringIntoView();
    });
    for (const ContextMenuModule& module : fan->modules)
        if (module.interactionBase) module.interactionBase->OnTap.Add(this, &MoodsFan::MarkMood);
}

void MoodsFan::MarkMood() {
    const auto& buttons = GetComponent<ContextMenu>()->modules;
    const size_t mood = face ? static_cast<size_t>(face->currentEmotion) : buttons.size();
    if (!ring || mood >= buttons.size() || !buttons[mood].interactionBase) return;
    ring->SetParent(&buttons[mood].interactionBase->GetTransform(), Keep::LocalPlacement);
    ring->GetGameObject().SetActive(true);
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

}  // namespace Framework::Custom
