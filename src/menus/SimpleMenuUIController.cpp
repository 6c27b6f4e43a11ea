#include "menus/SimpleMenuUIController.h"

#include "engine/tween/TransformTweens.h"
#include "framework/core/Debug.h"
#include "menus/MenuManager.h"
#include "rooms/RoomManager.h"

namespace Framework::Custom {

void SimpleMenuUIController::OnStart() {
    const std::string consequence = " reference is null! SimpleMenuLayoutAnimation on " + GetName() + " will not work.";
    if (!ManagerRunner::FindManagerRunner()) return Debug::LogError("ManagerRunner" + consequence);
    const auto* menus = FindManager<MenuManager>();
    MenuMain* menu = menus ? menus->GetMenuMain() : nullptr;
    if (!menu) return Debug::LogError("MenuMain" + consequence);
    menu->OnMenuOpen.Add(this, &SimpleMenuUIController::Hide);
    menu->OnHidden.Add(this, &SimpleMenuUIController::Hide);
    menu->OnMenuClose.Add(this, &SimpleMenuUIController::Show);
    menu->OnShown.Add(this, &SimpleMenuUIController::Show);
    for (const Transform* child : GetTransform().GetChildren())
        if (auto* element = child->GetComponent<RectTransform>()) _uiElements.emplace_back(element);
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &SimpleMenuUIController::RoomLoaded);
}

void SimpleMenuUIController::RoomLoaded(Room* room) {
    if (room->RoomType == Room::RoomTypes::MainMenu)
        Hide();
    else
        Show();
}

void SimpleMenuUIController::Show() {
    for (const Ref<RectTransform>& element : Live(_uiElements)) {
        KillTweens(*element);
        element->GetGameObject().SetActive(true);
        TweenLocalRotation(*element, {}, duration).SetDelay(sequencing);
        TweenScale(*element, 1, 3 * duration).SetEase(Ease::ElasticOut).SetDelay(sequencing);
    }
}

void SimpleMenuUIController::Hide() {
    for (const Ref<RectTransform>& element : Live(_uiElements)) {
        KillTweens(*element);
        if (duration > 0) {
            TweenLocalRotation(*element, {0, 0, spin}, duration).SetDelay(sequencing);
            TweenScale(*element, 0, duration).SetDelay(sequencing);
        } else {
            element->SetLocalAngle(spin);
            element->SetLocalScale({});
            element->GetGameObject().SetActive(false);
        }
    }
}

}  // namespace Framework::Custom
