#include "minigames/AirHokey.h"

#include "engine/core/World.h"
#include "framework/managers/ManagerRunner.h"
#include "menus/MenuManager.h"
#include "minigames/ScoreText.h"
#include "rooms/MainCameraController.h"
#include "rooms/Room.h"

namespace Framework::Custom {
namespace {

constexpr float kPuckResetDelay = 0.1f;
constexpr Vector2 kPuckStart{0, 0.225f};
constexpr float kCameraHeight = 0.15f;
constexpr float kCameraSeconds = 2;
constexpr size_t kGoalDigits = 2;

Vector2 GetRandomDirection() {
    Random& random = World::Get().random;
    const float strength = random.Between(0.5f, 1);
    return {random.Integer(0, 2) ? strength : -strength, 0};
}

}  // namespace

void AirHokey::OnStart() {
    _roomManager = FindManager<RoomManager>();
    if (TurnOn) TurnOn->onPointerTap.Add(this, &AirHokey::TurnMachineOn);
    if (TurnOff) TurnOff->onPointerTap.Add(this, &AirHokey::TurnMachineOff);
    SetCameraUnlocked();
}

void AirHokey::TurnMachineOn() {
    ShowScore(true);
    _leftScore = _rightScore = 0;
    UpdateScoreText();
    ResetPuck();
    SetCameraLocked();
}

void AirHokey::TurnMachineOff() {
    ShowScore(false);
    ResetPuck();
    SetPuckVelocity({});
    SetCameraUnlocked();
}

void AirHokey::OnCollisionEnter(const Collision2D&) {
    SetPuckVelocity({});  // bouncing about in the goal, it would count again
    if (GetPuckOrientation())
        IncrementScoreForRight();
    else
        IncrementScoreForLeft();
    UpdateScoreText();
    if (auto* source = GetComponent<AudioSource>()) {
        source->SetClip(scoreSound);
        source->Play();
    }
    CallLater(&AirHokey::ResetPuck, kPuckResetDelay);
}

bool AirHokey::GetPuckOrientation() const { return puck && puck->GetPosition().x > GetTransform().GetPosition().x; }

void AirHokey::ShowScore(bool shown) const {
    for (const auto& display : Live(leftScoreDisplay, rightScoreDisplay)) display->GetGameObject().SetActive(shown);
}

void AirHokey::UpdateScoreText() {
    if (leftScoreDisplay) leftScoreDisplay->SetText(ToScoreText(_leftScore, kGoalDigits));
    if (rightScoreDisplay) rightScoreDisplay->SetText(ToScoreText(_rightScore, kGoalDigits));
}

void AirHokey::ResetPuck() {
    if (!puck) return;
    puck->SetLocalPosition(kPuckStart);
    SetPuckVelocity({});
    if (auto* body = puck->GetComponent<Rigidbody2D>()) body->AddImpulse(GetRandomDirection());
}

void AirHokey::SetPuckVelocity(Vector2 velocity) const {
    auto* body = puck ? puck->GetComponent<Rigidbody2D>() : nullptr;
    if (body) body->SetVelocity(velocity);
}

void AirHokey::SetCameraLocked() {
    Room* room = _roomManager ? _roomManager->GetCurrentRoom() : nullptr;
    if (!room) return;
    MenuManager::PutDrawerAway();
    _roomManager->GetGameCameraController().TweenCamera(GetTransform().GetPosition().x, kCameraHeight,
                                                        MainCameraController::Events::Send, kCameraSeconds);
    room->disableSlide = true;
}

void AirHokey::SetCameraUnlocked() {
    Room* room = _roomManager ? _roomManager->GetCurrentRoom() : nullptr;
    if (!room) return;
    _roomManager->GetGameCameraController().StopTweenCamera();
    room->disableSlide = false;
}

}  // namespace Framework::Custom
