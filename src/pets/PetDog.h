#pragma once

#include "pets/DefaultPet.h"

namespace Framework::Custom {

class PetDog : public DefaultPet {};

}  // namespace Framework::Custom
