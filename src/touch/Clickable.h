#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/physics/Collider2D.h"
#include "framework/core/Interogation.h"
#include "framework/events/FrameworkEvent.h"
#include "framework/input/IBlocker.h"
#include "framework/input/IInput.h"
#include "framework/sound/AudioController.h"
#include "touch/InputData.h"

namespace Framework::Core {

/// Something to press or tap that stays where it is: a door, a switch, a bell.
class Clickable : public Behaviour, public IInput, public IBlocker {
public:
    /// A finger that leaves sooner than this after it came has tapped.
    static constexpr float TAP_BIAS = 0.15f;

    Ref<Collider2D> clickableCollider;
    Ref<SortingGroup> sortingGroup;
    /// A finger that moves on it doesn't pan the room.
    bool shouldIgnoreBackground = true;
    /// After each release it takes no notice of fingers for this long.
    float inputCoolDown = 0.2f;

    Ref<AudioClip> clickSound;
    /// Otherwise it sounds as soon as it is pressed.
    bool playSoundOnlyOnTap = false;
    /// Keeps a player of sounds for itself.
    bool lockAudioController = false;

    Event<DownInputData> onPointerDown;
    Event<UpInputData> onPointerUp, onPointerTap;
    Event<HoldInputData> onPointerHold;
    FrameworkEvent pointerDown, pointerUp, pointerHold, pointerTap;

    Interogation<IBlocker*> shouldBlockInputBehind;
    Interogation<const std::vector<IBlocker*>&> canBeBlocked;

    /// Acts as if it had been tapped.
    WIRED virtual void SimulateTap();
    /// Fits the touch area to the pictures.
    void CalculateColliders();
    /// What plays its sound, once it has sounded.
    UNSAVED Ref<Framework::Core::AudioController> AudioController;

    void PointerDown(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex) override;
    void PointerHold(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex) override;
    void PointerUp(Vector2 worldPosition, int32_t pointerID, int32_t pointerIndex, bool discarded) override;
    bool ShouldIgnoreBackground(Vector2, int32_t, int32_t) override { return shouldIgnoreBackground; }

    SortingGroup* GetSortingGroup() override { return sortingGroup.Get(); }
    Collider2D* GetCollider() override { return clickableCollider.Get(); }
    bool CanBlock(IBlocker* toBlock) override { return shouldBlockInputBehind.AllTrue(toBlock); }
    bool CanBeBlockedBy(const std::vector<IBlocker*>& blockers) override { return canBeBlocked.AllTrue(blockers); }
    bool IsValidBlocker() override { return true; }

    void OnReset() override;

private:
    bool TakesNotice() const { return IsEnabled() && !_inputCoolingDown; }
    void EndInputCoolingDown() { _inputCoolingDown = false; }
    void PlayClickSound();

    float _pointerDownTime = 0;
    bool _inputCoolingDown = false;
};

}  // namespace Framework::Core
