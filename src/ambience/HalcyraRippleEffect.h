#pragma once

#include "framework/core/ComeToRest.h"
#include "rules/actions/ActionSpriteTint.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// A pond of six rings. A tap sends a wave of light from the middle outwards: one ring after another turns white and
/// back. Each picture has an `ActionSpriteTint` that colours it.
class HalcyraRippleEffect : public Behaviour, public IComeToRest {
public:
    using Ring = std::vector<Ref<SpriteRenderer>>;

    Ring middle, middleOuter1, middleOuter2, outterOutside1, outterOutside2, outterOutside3;

    void OnStart() override;
    void OnDisable() override { ComeToRest(); }
    void ComeToRest() override;

private:
    struct Picture {
        Ref<Actions::ActionSpriteTint> tint;
        Ref<SpriteRenderer> renderer;
        Color color;  // by day, with no wave upon it
    };

    void Tapped(UpInputData data);
    void RememberColors();
    Routine SendWave();
    Routine Flash(size_t ring);
    /// From its own colour, 0, to white, 1.
    static void Whiten(const std::vector<Picture>& ring, float share);

    std::vector<std::vector<Picture>> _rings;
    int _waves = 0;  // under way
};

}  // namespace Framework::Custom
