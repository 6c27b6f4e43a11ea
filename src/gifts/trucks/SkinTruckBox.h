#pragma once

#include "gifts/skins/SkinsUnboxAnimationHandler.h"
#include "gifts/trucks/StreetTruckBox.h"

namespace Framework::Custom {

/// New looks are in it. A tap opens it early. It takes the child to the room whose furniture gets them.
class SkinTruckBox final : public StreetTruckBox {
public:
    void SetInfo(SkinTruckBoxInfo info) { _skinTruckInfo = std::move(info); }

    void OnStart() override;

protected:
    void Open() override;

private:
    SkinTruckBoxInfo _skinTruckInfo;
};

}  // namespace Framework::Custom
