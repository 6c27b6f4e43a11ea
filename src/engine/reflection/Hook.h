#pragma once

#include <cstdint>

namespace Engine {

/// Which hooks a class overrides, itself or through its bases. The generator finds out; `Type::hooks` keeps it.
namespace Hook {
inline constexpr uint32_t Start = 1;
inline constexpr uint32_t Update = 2;
inline constexpr uint32_t LateUpdate = 4;
inline constexpr uint32_t Collision = 8;  // OnCollisionEnter or Exit
inline constexpr uint32_t Trigger = 16;   // OnTriggerEnter or Exit
inline constexpr uint32_t Visible = 32;   // OnBecameVisible or OnBecameInvisible
inline constexpr uint32_t Focus = 64;     // OnFocus or OnPause
inline constexpr uint32_t Stay = 128;     // OnCollisionStay or OnTriggerStay
}  // namespace Hook

}  // namespace Engine
