#pragma once

#include "pets/DefaultPet.h"

namespace Framework::Custom {

class PetCat : public DefaultPet {};

}  // namespace Framework::Custom
