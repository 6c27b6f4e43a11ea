#include "minigames/locks/CoralynSecondPuzzleGame.h"

#include "engine/core/Text.h"
#include "engine/physics/BoxCollider2D.h"
#include "framework/core/Debug.h"
#include "lighting/FlatLightStatic.h"

namespace Framework::Custom {
namespace {

constexpr float kCloseEnough = 0.3f;
constexpr float kFlight = 0.1f;  // seconds
constexpr float kFade = 0.5f;

}  // namespace

void CoralynSecondPuzzleGame::OnStart() {
    if (puzzleSocket) puzzleSocket->onReceivedHandlerBase.Add(this, &CoralynSecondPuzzleGame::Received);
}

auto CoralynSecondPuzzleGame::GetTarget(const std::string& name) -> TargetWithName* {
    const auto found = std::ranges::find(places, name, &TargetWithName::placeName);
    return found == places.end() ? nullptr : &*found;
}

Transform* CoralynSecondPuzzleGame::GetTransformByName(const std::string& name) {
    const TargetWithName* target = GetTarget(name);
    return target ? target->targetPlace.Get() : nullptr;
}

bool CoralynSecondPuzzleGame::CheckIfClose(Vector3 placePosition, Vector3 pointerUpPosition) {
    const float distance = (placePosition - pointerUpPosition).Length();
    Debug::LogInfo(Engine::ToText(distance));
    return distance < kCloseEnough;
}

bool CoralynSecondPuzzleGame::CheckPuzzles(const std::string& theme) const {
    bool any = false;
    for (const TargetWithName& place : places) {
        if (!ContainsIgnoringCase(place.placeName, theme)) continue;
        if (!place.hasAccepted) return false;
        any = true;
    }
    return any;
}

void CoralynSecondPuzzleGame::Received(SocketBase*, SocketHandlerBase* item) {
    auto* piece = item->GetComponent<Draggable>();
    TargetWithName* place = piece ? GetTarget(piece->GetName()) : nullptr;
    if (!place || !place->targetPlace) return;
    if (CheckIfClose(place->targetPlace->GetPosition(), piece->GetTransform().GetPosition()))
        Place(*piece, *place);
    else if (chestSocket)
        FlyPuzzle(*piece, chestSocket->GetTransform().GetPosition());
}

void CoralynSecondPuzzleGame::Place(Draggable& piece, TargetWithName& place) {
    const Vector3 position = place.targetPlace->GetPosition();
    if (puzzlePower) {
        puzzlePower->GetGeneratedParticleSystem().GetTransform().SetPosition(position);
        puzzlePower->Play();
    }
    piece.GetTransform().SetPosition(position);
    if (piece.draggableCollider) piece.draggableCollider->SetEnabled(false);
    chestSocketCanAccept = true;
    if (hand) hand->Revert();
    place.hasAccepted = true;
    FinishTheme("Skylad", skyladDone);
    FinishTheme("Coralyn", coralynDone);
    FinishTheme("Rosehall", rosehallDone);
    if (skyladDone && coralynDone && rosehallDone) Finish();
}

void CoralynSecondPuzzleGame::FinishTheme(const char* theme, bool& done) const {
    if (!CheckPuzzles(theme)) return;
    Debug::LogInfo(std::string(theme) + " done!", this);
    done = true;
}

void CoralynSecondPuzzleGame::Finish() {
    if (auto* way = teleporter ? teleporter->GetComponentInChildren<BoxCollider2D>(Include::Inactive) : nullptr)
        way->SetEnabled(true);
    if (leftCharacterDoor) leftCharacterDoor->Execute();
    if (rightCharacterDoor) rightCharacterDoor->Execute();
    FadeIn();
}

void CoralynSecondPuzzleGame::FadeIn() {
    if (doneWallpaper) _fade = TweenDayColor(*doneWallpaper, Color::white, kFade).SetEase(Ease::Linear);
}

void CoralynSecondPuzzleGame::FlyPuzzle(Draggable& piece, Vector3 endPosition) {
    _flight.Kill(KillMode::Complete);
    if (puzzleSocket) puzzleSocket->TryToRemove(&piece, false, true);
    _flying = &piece;
    if (piece.draggableCollider) piece.draggableCollider->SetEnabled(false);
    _flight = TweenPosition(piece.GetTransform(), endPosition, kFlight)
                  .SetEase(Ease::Linear)
                  .OnComplete(this, &CoralynSecondPuzzleGame::Land);
}

void CoralynSecondPuzzleGame::Land() {
    Draggable* piece = _flying.Get();
    _flying = nullptr;
    if (!piece) return;
    if (piece->draggableCollider) piece->draggableCollider->SetEnabled(true);
    const ReceivingSetting atOnce = ReceivingSetting::DisableTweens();
    const bool isInChest = chestSocket && chestSocket->TryToReceive(&piece->GetGameObject(), nullptr, nullptr, &atOnce);
    Debug::LogInfo(Engine::ToText(isInChest), this);
    if (!isInChest) piece->BeginFall();
}

void CoralynSecondPuzzleGame::ComeToRest() {
    _flight.Kill(KillMode::Complete);
    _fade.Kill(KillMode::Complete);
}

}  // namespace Framework::Custom
