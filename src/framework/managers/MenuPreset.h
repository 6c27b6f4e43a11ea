#pragma once

namespace Framework::Core {

/// The set of buttons that a room asks for.
enum class MenuPreset { GamePlay = 0, ResetOnly = 1, OptionsOnly = 2, Disabled = 3 };

}  // namespace Framework::Core
