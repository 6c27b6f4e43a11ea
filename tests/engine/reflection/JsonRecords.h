#pragma once

#include "engine/core/DataAsset.h"
#include "engine/core/Ref.h"
#include "engine/math/Rect.h"
#include "engine/reflection/Flag.h"
#include "engine/reflection/StoredMap.h"

namespace Tests {

class JsonTag : public DataAsset {};

enum class Powerup { Rainbow, Bee, Decrement = -3 };

struct RECORD JsonEntry {
    std::string Key;
    std::vector<uint8_t> FileBytes;
    float Weight = 0.5f;
};

struct RECORD JsonBase {
    int32_t inherited = 1;
};

struct RECORD JsonSave : JsonBase {
    int64_t DeleteAllIndex = 0;
    uint64_t big = 0;
    double offset = 0;
    bool IsDayTime = true;
    Powerup powerup = Powerup::Bee;
    std::string LastRoomName;
    std::vector<Flag> rewards;
    std::vector<JsonEntry> _entries;
    StoredMap<Powerup, int32_t> powerupCount;
    Vector2 place;
    Ref<JsonTag> tag;
    UNSAVED int32_t prepared = 0;

    void OnBeforeSerialize() { ++prepared; }
};

}  // namespace Tests
