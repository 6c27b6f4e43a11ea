#pragma once

#include "framework/Namespaces.h"

namespace Framework::Custom {

/// The numbers are stored, and are the places of the buttons around a person.
enum class CharacterEmotionType { Laugh = 0, Smile = 1, Normal = 2, Wonder = 3, Angry = 4, Cry = 5 };

}  // namespace Framework::Custom
