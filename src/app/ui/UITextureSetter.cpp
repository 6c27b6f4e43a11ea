#include "app/ui/UITextureSetter.h"

#include "app/GameInformations.h"
#include "engine/graphics/Screen.h"
#include "engine/ui/Image.h"
#include "engine/ui/WidgetTweens.h"
#include "framework/core/Debug.h"

namespace Framework::UI {

void UITextureSetter::OnStart() {
    if (!Popups.empty()) SetupUI();
}

void UITextureSetter::SetupUI() {
    auto* build = Core::App::GameInformations::GetInstance();
    if (!build) return Debug::LogError("Game informations are null, please set them");
    if (!build->UITextures) return;
    const auto& pictures = build->UITextures->PopupTextures;
    const std::array sprites = {pictures.Background.Sprite, pictures.ButtonOk.Sprite, pictures.ButtonCancel.Sprite};
    for (const Ref<UIPopup>& popup : Popups) {
        if (!popup) continue;
        std::vector<Image*> images = popup->GetGameObject().GetComponentsInChildren<Image>();
        if (!images.empty()) images.erase(images.begin());  // the popup's own
        std::erase_if(images, [](const Image* image) { return static_cast<bool>(image->sprite); });
        for (size_t i = 0; i < std::min(images.size(), sprites.size()); ++i) {
            images[i]->sprite = sprites[i];
            images[i]->color = Color::white;
            images[i]->SetNativeSize();
        }
    }
    build->UITextures = nullptr;
}

// Long screens --------------------------------------------------------------------------------------------------------

constexpr float kFuelArrowSeconds = 0.3f, kFuelArrowInset = 40;

bool SafeAreaOffsetSize::IsLongScreen() {
    const Vector2Int size = Screen::Get().size;
    return static_cast<float>(size.x) * ScreenHeightTarget > static_cast<float>(size.y) * ScreenWidthTarget;
}

void SafeAreaOffsetSize::OnStart() {
    auto* rooms = FindManager<RoomManager>();
    if (!rooms) return;
    rooms->OnRoomLoaded.Add(this, &SafeAreaOffsetSize::RoomLoaded);
    float smallest = std::numeric_limits<float>::max();
    for (const Ref<Room>& room : rooms->Rooms)
        if (room) smallest = std::min(smallest, room->RightLimit - room->LeftLimit);
    if (IsLongScreen() && !rooms->Rooms.empty()) UpdateSafeAreaDistance(static_cast<int>(smallest * OffsetMultiplyer));
}

void SafeAreaOffsetSize::UpdateSafeAreaDistance(int offset) {
    for (const Ref<ColumnLayout>& column : _uiVerticalSafeAreaHolder)
        if (column) column->padding.left = offset;
    for (const Ref<RowLayout>& row : _uiHorizontalSafeAreaHolder)
        if (row) row->padding.right = offset;
}

void SafeAreaOffsetSize::RoomLoaded(Room*) {
    if (_fuelArrow) TweenAnchoredX(*_fuelArrow, IsLongScreen() ? 0 : kFuelArrowInset, kFuelArrowSeconds);
}

}  // namespace Framework::UI
