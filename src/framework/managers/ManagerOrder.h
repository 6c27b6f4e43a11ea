#pragma once

#include <cstdint>

namespace Framework::Core::Managers {

/// Who has its turn when: lower ones come first.
namespace ManagerOrder {
inline constexpr int32_t APP_MANAGER = -50;
inline constexpr int32_t INPUT_MANAGER = -40;
inline constexpr int32_t SLIDE_MANAGER = -30;
inline constexpr int32_t MENU_MANAGER = -20;
inline constexpr int32_t SAVE_MANAGER = -10;
inline constexpr int32_t ROOM_MANAGER = 10;
inline constexpr int32_t SOUND_MANAGER = 20;
inline constexpr int32_t QUALITY_MANAGER = 30;
inline constexpr int32_t COREAPP_MANAGER = 40;
inline constexpr int32_t DAILYGIFT_MANAGER = 50;
inline constexpr int32_t ENVIRONMENT_MANAGER = 60;
inline constexpr int32_t PHONE_SYSTEM_MANAGER = 70;
inline constexpr int32_t STREET_TRUCKS_MANAGER = 80;
inline constexpr int32_t SKINS_MANAGER = 90;
inline constexpr int32_t STREET_MANAGER = 100;
inline constexpr int32_t CURRENCY_MANAGER = 110;
inline constexpr int32_t STICKER_MANAGER = 120;
inline constexpr int32_t MINIGAME_MANAGER = 120;
inline constexpr int32_t TUTORIAL_MANAGER = 130;
}  // namespace ManagerOrder

}  // namespace Framework::Core::Managers
