#pragma once

#include "characters/tails/CharacterFishTail.h"

namespace Framework::Custom {

/// The fish tails that there are. Each is known by the name of its template.
class CoralynManagerData : public DataAsset {
public:
    /// How strongly the water lets people sink.
    float underwaterGravity = 0.3f;
    std::vector<Ref<CharacterFishTail>> normalFishTails;
    std::vector<Ref<CharacterFishTail>> babyFishTails;
};

}  // namespace Framework::Custom
