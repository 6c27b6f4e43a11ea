#include "gifts/trucks/DraggablesTruck.h"

#include "gifts/trucks/DraggablesTruckBox.h"

namespace Framework::Custom {

GameObject* DraggablesTruck::GetGiftWithTag(const std::string& keyTag) const {
    for (const DraggablesTruckLoad& own : load)
        for (const Ref<GameObject>& object : own.gameObjects) {
            const auto* thing = object ? object->GetComponent<Draggable>() : nullptr;
            if (thing && thing->keyTag && thing->keyTag->GetName() == keyTag) return object.Get();
        }
    return nullptr;
}

std::vector<StreetTruckLoad*> DraggablesTruck::GetTruckLoads() {
    std::vector<StreetTruckLoad*> loads;
    for (DraggablesTruckLoad& own : load) loads.push_back(&own);
    return loads;
}

void DraggablesTruck::Unload() {
    for (const DraggablesTruckLoad& own : load) {
        auto* box = own.type == LoadType::Unlocked ? Cast<DraggablesTruckBox>(own.box.Get()) : nullptr;
        if (!box) continue;  // stays on the truck
        box->SetItems(std::exchange(itemsToDeliver, {}));
        box->DropBoxFromTruck();
    }
}

}  // namespace Framework::Custom
