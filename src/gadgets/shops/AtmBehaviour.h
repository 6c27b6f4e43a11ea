#pragma once

#include "engine/content/Guid.h"
#include "engine/text/TextMesh.h"
#include "framework/core/ComeToRest.h"
#include "gadgets/common/SimpleSpawner.h"
#include "rules/actions/ActionTransform.h"
#include "rules/animators/ActionSpriteAnimator.h"
#include "touch/Clickable.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

/// A cash machine. The first tap wakes it, each of the next four puts a star on its screen, and then it prints a receipt
/// and pays one to three notes. It stands on the screens, whose pictures it shows and hides, and is touched there.
class AtmBehaviour final : public Behaviour, public IComeToRest {
public:
    // What the screen shows while it wakes up, pays and goes to sleep, and sleeps.
    Ref<Actions::ActionSpriteAnimator> turnOnAnimator, turnOffAnimator, sleepAnimator;
    Ref<SpriteRenderer> pinSr;
    /// The text with the stars.
    GuidReference textGuid;
    Ref<SimpleSpawner> receiptSpawner;
    /// Gives a note a call. The `ActionTransform` beside it brings the note out, and has to be started by the spawner.
    Ref<SimpleSpawner> moneySpawner;

    WIRED void SpawnReceipt();

    void OnStart() override;
    /// Starts after the screens, which show what they showed last.
    int GetHookOrder() const override { return 100; }
    /// No note is saved half-way.
    void ComeToRest() override;

private:
    void ResetOnStart();
    void PointerTap(UpInputData data);
    void TurnOn();
    void HideTurnOnScreenAndEnablePin();
    void AddPasswordOnScreen();
    void HidePinScreenAndSpawnItems();
    void SpawnMoney();
    void MoneyAnimationExecuteEnd();
    void TurnOff();
    void ExecuteEnd(Actions::ActionBaseAnimator* animator, int index, int count);
    void TurnOffExecuteEnd();

    void SetStars(int count);
    void SetTouchable(bool isTouchable);
    void Sleep();
    Actions::ActionTransform* GetMoneyAction() const;

    Ref<Clickable> _clickable;
    Ref<Draggable> _note;  // on its way out
    int _tapCount = 0;
    int _moneySpawnValue = 0, _moneyCount = 0;
};

}  // namespace Framework::Custom
