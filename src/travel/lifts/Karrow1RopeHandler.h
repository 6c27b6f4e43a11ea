#pragma once

#include "framework/core/ComeToRest.h"
#include "rules/actions/ActionAudioControl.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// A crank that follows the finger. Turned clockwise it lowers a basket on a rope, turned the other way it raises it.
class Karrow1RopeHandler final : public Behaviour, public IComeToRest {
public:
    static constexpr float kLowest = -8.44f, kHighest = -0.42f;  // the basket's own height

    /// Where fingers take hold of the crank.
    Ref<Clickable> clickable;
    /// Its own y scale is 1.1 times the way from it to the basket.
    Ref<Transform> rope;
    /// Its upper end points at the finger.
    Ref<Transform> lever;
    Ref<Transform> basket;
    /// The last turn was clockwise.
    bool goingRight = false;
    /// Sounds while the crank turns.
    Ref<Actions::ActionAudioControl> soundAc;

    void OnStart() override;
    void ComeToRest() override { Silence(); }

private:
    void Turn(HoldInputData data);
    void MoveBasket();
    void Silence();

    float _silentUntil = 0;  // it sounds already
};

}  // namespace Framework::Custom
