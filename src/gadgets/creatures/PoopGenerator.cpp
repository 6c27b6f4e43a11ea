#include "gadgets/creatures/PoopGenerator.h"

#include "engine/core/Copy.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/physics/Rigidbody2D.h"

namespace Framework::Custom {

void PoopGenerator::UpdateDate() {
    if (IsNewDay()) GeneratePoop();
}

bool PoopGenerator::IsNewDay() {
    const int today = Device::Get().GetTime().GetDayOfYear();
    return std::exchange(lastDay, today) != today;
}

bool PoopGenerator::CheckIfThereIsAnySpawnedItem() const {
    return std::ranges::any_of(transformToSpawnArray,
                               [](const auto& place) { return place && place->GetChildCount(); });
}

void PoopGenerator::GeneratePoop() {
    if (gameObjectToSpawn.empty() || transformToSpawnArray.empty() || CheckIfThereIsAnySpawnedItem()) return;
    const Ref<Transform> place = World::Get().random.Pick(transformToSpawnArray);
    const Ref<GameObject> item = World::Get().random.Pick(gameObjectToSpawn);
    if (!place || !item) return;
    if (auto* body = Copy(*item, *place).GetComponent<Rigidbody2D>()) body->SetBodyType(BodyType::Kinematic);
}

}  // namespace Framework::Custom
