#pragma once

#include "engine/core/Transform.h"
#include "engine/tween/Tween.h"

namespace Framework::Custom {

/// A frame on the wall in which posters follow one another: one rolls up out of it while the next comes in.
class MetroAdvertisment final : public Behaviour {
public:
    /// At least two.
    std::vector<Ref<Transform>> advertisment;
    // Heights in the frame: where a poster comes from, where it is seen, and where it goes.
    float startPosY = 0, endPosY = 0, posOutOfScene = 5.77f;
    /// Of each move, in seconds.
    float animationDuration = 1;
    /// How long one stays.
    float onBoardTime = 3;

    void ChangeAd();

    void OnStart() override;

private:
    Tween Move(size_t poster, float height, int32_t order);
    void ShowNext();
    void Wait();

    size_t _index = 1;  // of the one that is seen, or coming in
};

}  // namespace Framework::Custom
