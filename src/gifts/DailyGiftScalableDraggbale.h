#pragma once

#include "engine/audio/AudioClip.h"
#include "framework/core/ComeToRest.h"
#include "gifts/DailyGiftDraggable.h"

namespace Framework::Custom {

/// A toy that grows where it lies. Until its day nobody sees or takes it: content gives it no size, and switches its
/// colliders off.
class DailyGiftScalableDraggbale : public DailyGiftDraggable, public IComeToRest {
public:
    Ref<AudioClip> audioClip;

    void Scale(bool up);

    void GiveGift() override;
    void OnStart() override;
    void ComeToRest() override;

private:
    void Grown();

    bool _isGrowing = false;
};

}  // namespace Framework::Custom
