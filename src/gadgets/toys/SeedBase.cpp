/*
 * Looks up the draggable, and hands looks and fruit to the plant, which must have them before its
 * growth starts.
 */
#include "gadgets/toys/SeedBase.h"

#include "gadgets/toys/SeedPlant.h"

namespace Framework::Custom {

void SeedBase::OnStart() { draggable = GetComponent<Draggable>(); }

void SeedBase::SetupPlant() {
    if (!seedPlant) return;
    seedPlant->SetupPlant(plantStates, fruit.Get(), fruitPositions);
    if (startPlantGrowth) seedPlant->StartGrowth();
}

}  // namespace Framework::Custom
