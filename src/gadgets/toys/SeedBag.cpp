/*
 * Sows a seed once the bag has been held over free earth for pourDuration. The start of an
 * interaction schedules ChangeState, its end cancels it, and ChangeState sows and counts. When the
 * count reaches seedsCount, nothing more is sown until the draggable's onDestroyed calls FillUp.
 */
#include "gadgets/toys/SeedBag.h"

#include "framework/core/Debug.h"
#include "gadgets/toys/SeedPlant.h"

namespace Framework::Custom {

void SeedBag::OnReset() {
    interactionsCustomizer = GetComponent<DraggableInteractionsCustomizer>();
    if (!interactionsCustomizer)
        interactionsCustomizer = &GetGameObject().AddComponent<DraggableInteractionsCustomizer>();
}

void SeedBag::OnStart() {
    SeedBase::OnStart();
    if (interactionsCustomizer) {
        interactionsCustomizer->OnBegin.Add(this, &SeedBag::InteractionCustomizer_OnStart);
        interactionsCustomizer->OnEnd.Add(this, &SeedBag::InteractionCustomizer_OnEnd);
    }
    if (draggable)
        draggable->onDestroyed.Add(this, &SeedBag::FillUp);
    else
        Debug::LogError(GetType().fullName + " no draggable on " + GetName(), this);
}

SeedPlant* SeedBag::FindEarth() const {
    auto* plant = _currentTarget ? _currentTarget->GetComponent<SeedPlant>() : nullptr;
    return plant && !plant->isGrowing && !plant->grown ? plant : nullptr;
}

void SeedBag::InteractionCustomizer_OnStart(Transform* target) {
    if (!IsEnabled()) return;
    _currentTarget = target;
    if (usedCount < seedsCount && FindEarth())
        CallLater(&SeedBag::ChangeState, pourDuration);
    else
        interactionsCustomizer->RevertModules();
}

void SeedBag::InteractionCustomizer_OnEnd(Transform* target) {
    _currentTarget = target;
    // Taken away after 1.5 of 2 seconds, it sows nothing, and the next try waits the full time
    // again.
    CancelCalls(&SeedBag::ChangeState);
}

void SeedBag::ChangeState() {
    if (!IsEnabled()) return;
    // Somebody else may have sown something there meanwhile.
    seedPlant = FindEarth();
    if (seedPlant) {
        if (animator) animator->Execute();
        SetupPlant();
        ++usedCount;
    }
    interactionsCustomizer->RevertModules();
    // With five seeds, the fifth brings usedCount to 5 and the bag goes. If destroyWhenFinished is
    // off it stays, but pours no more.
    if (usedCount >= seedsCount && destroyWhenFinished && draggable) draggable->DestroyMe();
}

void SeedBag::FillUp() {
    usedCount = 0;
    if (animator) animator->ResetAnimation(true);
}

}  // namespace Framework::Custom
