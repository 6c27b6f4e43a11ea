#pragma once

#include "engine/physics/BoxCollider2D.h"
#include "framework/core/ComeToRest.h"
#include "framework/core/Tags.h"
#include "rules/actions/ActionAudioControl.h"
#include "rules/animators/ActionSpriteAnimator.h"
#include "touch/Zone.h"

namespace Framework::Custom {

/// Guards the way out of a shop. Goods that nobody has paid set it off, also in somebody's hand or bag: a light blinks, a
/// siren sounds and the camera looks. Goods carry the shop's tag in a `DataHolderKeyTag`, and whether they are paid in a
/// `DataHolderBool`.
class ShopliftingAlarm final : public Behaviour, public IComeToRest {
public:
    /// Seconds, at least 2.
    float alarmTime = 5;
    /// Its picture is empty while it is quiet here.
    Ref<Actions::ActionSpriteAnimator> alarmLight;
    Ref<Actions::ActionAudioControl> alarmSound;
    /// Not to be touched during the alarm.
    Ref<BoxCollider2D> collToDeactivate;
    Ref<Zone> zone;
    /// The first delay of the `EventDelayer` beside it lets it look around at other times.
    Ref<Actions::ActionSpriteAnimator> CCTV;
    /// What goods of this shop carry.
    Ref<KeyTag> keyTag;

    void OnStart() override;
    /// Starts after the light, which shows its first picture then.
    int GetHookOrder() const override { return 100; }
    /// Nobody finds an alarm when coming in.
    void ComeToRest() override;

private:
    void DraggableEnter(ZoneEventData&, DraggableEventData& draggableData);
    bool IsUnpaid(const Component& thing) const;
    Routine Alarm();
    void LookAround(bool isIdle);
    void BeQuiet();
    void TurnLightOff();

    RoutineHandle _alarm;
};

}  // namespace Framework::Custom
