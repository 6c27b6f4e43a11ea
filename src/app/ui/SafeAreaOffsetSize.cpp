#include "app/ui/SafeAreaOffsetSize.h"

#include "engine/graphics/Screen.h"
#include "engine/ui/WidgetTweens.h"
#include "framework/managers/ManagerBase.h"
#include "rooms/RoomManager.h"

namespace Framework::UI {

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
    for (const Ref<Room>& room : Live(rooms->Rooms)) smallest = std::min(smallest, room->RightLimit - room->LeftLimit);
    if (IsLongScreen() && !rooms->Rooms.empty()) UpdateSafeAreaDistance(static_cast<int>(smallest * OffsetMultiplyer));
}

void SafeAreaOffsetSize::UpdateSafeAreaDistance(int offset) {
    for (const Ref<ColumnLayout>& column : Live(_uiVerticalSafeAreaHolder)) column->padding.left = offset;
    for (const Ref<RowLayout>& row : Live(_uiHorizontalSafeAreaHolder)) row->padding.right = offset;
}

void SafeAreaOffsetSize::RoomLoaded(Room*) {
    if (_fuelArrow) TweenAnchoredX(*_fuelArrow, IsLongScreen() ? 0 : kFuelArrowInset, kFuelArrowSeconds);
}

}  // namespace Framework::UI
