#pragma once

#include <string>
#include <vector>

#include "engine/core/DataAsset.h"
#include "engine/graphics/Sprite.h"
#include "framework/Namespaces.h"

namespace Framework::Core::Rooms {

/// What those who design the town note about a room. The game does not read it.
class RoomInfo : public DataAsset {
public:
    std::string roomName;
    bool isStreet = false;
    /// How many doors it has.
    int32_t roomNavigators = 0;
    std::vector<Ref<Sprite>> backgrounds;
};

}  // namespace Framework::Core::Rooms
