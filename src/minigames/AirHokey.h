#pragma once

#include "engine/audio/AudioSource.h"
#include "engine/physics/Rigidbody2D.h"
#include "engine/text/TextMesh.h"
#include "framework/core/ComeToRest.h"
#include "rooms/RoomManager.h"
#include "touch/Clickable.h"

namespace Framework::Custom {

/// An air hockey table. Switched on, it fills the view and counts goals: whatever hits a solid collider of the table's own
/// object. Pushers and walls are objects of their own, and the puck is an `AirHokeyPuck`.
class AirHokey : public Behaviour, public IComeToRest {
public:
    Ref<Transform> puck;
    Ref<Clickable> TurnOn, TurnOff;
    // Seen while it is on. A goal counts for the side where the puck lies.
    Ref<TextMesh> leftScoreDisplay, rightScoreDisplay;
    Ref<AudioClip> scoreSound;

    WIRED void TurnMachineOn();
    WIRED void TurnMachineOff();
    // Show nothing by themselves.
    WIRED void IncrementScoreForLeft() { ++_leftScore; }
    WIRED void IncrementScoreForRight() { ++_rightScore; }
    WIRED void UpdateScoreText();
    /// Back to the middle of its parent, and off to either side.
    WIRED void ResetPuck();

    void OnStart() override;
    void OnCollisionEnter(const Collision2D& collision) override;
    void ComeToRest() override { TurnMachineOff(); }

private:
    void ShowScore(bool shown) const;
    void SetPuckVelocity(Vector2 velocity) const;
    void SetCameraLocked();
    void SetCameraUnlocked();
    bool GetPuckOrientation() const;

    int32_t _leftScore = 0, _rightScore = 0;
    Ref<RoomManager> _roomManager;
};

}  // namespace Framework::Custom
