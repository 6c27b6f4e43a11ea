#pragma once

#include "pets/DefaultPet.h"

namespace Framework::Custom {

class PetBird : public DefaultPet {};

}  // namespace Framework::Custom
