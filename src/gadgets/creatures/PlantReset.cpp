#include "gadgets/creatures/PlantReset.h"

namespace Framework::Custom {

void PlantReset::TotalPlnatReset() {
    if (!_seedPlant) return;
    _seedPlant->ResetPlant();
    _seedPlant->plantSpriteStates.clear();
}

}  // namespace Framework::Custom
