#include "gadgets/creatures/PlantReset.h"

namespace Framework::Custom {

void PlantReset::TotalPlnatReset() {
    if (_seedPlant) _seedPlant->ResetPlant();
}

}  // namespace Framework::Custom
