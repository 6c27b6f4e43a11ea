#pragma once

#include "gadgets/common/DraggableInteractionsCustomizer.h"
#include "gadgets/toys/SeedBase.h"
#include "rules/animators/ActionBaseAnimator.h"

namespace Framework::Custom {

/// Held over the earth of a `SeedPlant` for a while, it sows what grows there. It holds a few seeds, and is full again
/// when it comes back.
class SeedBag : public SeedBase {
public:
    /// Seconds for each seed.
    float pourDuration = 2;
    int32_t seedsCount = 5;
    /// What tips it over what it is held above.
    Ref<DraggableInteractionsCustomizer> interactionsCustomizer;
    /// The empty bag goes, and comes back full.
    bool destroyWhenFinished = false;
    int32_t usedCount = 0;
    /// Its looks, from full to empty.
    Ref<Actions::ActionBaseAnimator> animator;

    void OnStart() override;
    void OnReset() override;

protected:
    virtual void InteractionCustomizer_OnStart(Transform* target);
    virtual void InteractionCustomizer_OnEnd(Transform* target);

private:
    void ChangeState();
    void FillUp();
    /// The earth that it is held over, as long as nothing grows there.
    SeedPlant* FindEarth() const;

    Ref<Transform> _currentTarget;
};

}  // namespace Framework::Custom
