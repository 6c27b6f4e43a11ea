#include "gifts/trucks/SkinTruckBox.h"

#include "engine/graphics/SpriteRenderer.h"
#include "gifts/skins/SkinsManager.h"

namespace Framework::Custom {

void SkinTruckBox::OnStart() {
    StreetTruckBox::OnStart();
    if (draggable) draggable->onPointerTap.Add(this, &SkinTruckBox::Open);
}

void SkinTruckBox::Open() {
    auto* skins = FindManager<SkinsManager>();
    // One that has opened already is about to vanish; a restored one knows nothing of what was in it.
    if (!skins || _skinTruckInfo.unboxTruckSkinRoom.empty()) return;
    const auto* picture = GetComponentInChildren<SpriteRenderer>(Include::Inactive);
    if (picture) _skinTruckInfo.unboxTruckSkinIcon = picture->GetSprite();
    skins->GoToRoomAndCollectSkins(std::exchange(_skinTruckInfo, {}));
    StreetTruckBox::Open();
    Object::Destroy(&GetGameObject());
}

}  // namespace Framework::Custom
