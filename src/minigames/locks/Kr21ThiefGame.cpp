#include "minigames/locks/Kr21ThiefGame.h"

#include "framework/managers/ManagerRunner.h"

namespace Framework::Custom {
namespace {

void ShowThief(const Kr21ThiefGame::Thief& thief, bool visible) {
    if (thief.mainGameObject) thief.mainGameObject->SetActive(visible);
}

}  // namespace

void Kr21ThiefGame::OnCreate() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &Kr21ThiefGame::RoomLoaded);
}

void Kr21ThiefGame::OnStart() {
    for (const Thief& thief : thieves) {
        if (thief.clickable) thief.clickable->onPointerTap.Add(this, &Kr21ThiefGame::Tapped);
        if (!thief.caught) ShowThief(thief, false);  // he was looking out when the room was saved
    }
}

void Kr21ThiefGame::RoomLoaded(Room*) {
    if (isOn) PlayOn();
}

void Kr21ThiefGame::StartGame() {
    isOn = true;
    OnStarted.Invoke();
    PlayOn();
}

void Kr21ThiefGame::PlayOn() {
    // The last round may still be waiting, with somebody who looks out.
    StopRoutine(_game);
    for (const Thief& thief : thieves)
        if (!thief.caught) ShowThief(thief, false);
    _game = StartRoutine(YGame());
}

Routine Kr21ThiefGame::YGame() {
    while (isOn) {
        const std::vector<size_t> remaining = GetRemaining();
        if (remaining.empty()) {
            StopGame();
            break;
        }
        const size_t chosen = World::Get().random.Pick(remaining);
        ShowThief(thieves[chosen], true);
        co_await Seconds{GetRandomDelay(deactivateThiefDelay)};
        if (!thieves[chosen].caught) ShowThief(thieves[chosen], false);
        co_await Seconds{GetRandomDelay(nextThiefDelay)};
        co_await NextFrame{};
    }
}

void Kr21ThiefGame::Tapped(UpInputData data) {
    const auto thief = std::ranges::find_if(thieves, [&](const Thief& each) {
        return !each.caught && each.clickable && data.target == each.clickable.Get();
    });
    if (thief == thieves.end()) return;
    thief->caught = true;
    ShowThief(*thief, true);
    if (thief->spriteRenderer) thief->spriteRenderer->SetSprite(thief->caughtSprite);
    thief->clickable->SetEnabled(false);
    OnThiefCaught.Invoke();
    if (GetRemaining().empty()) StopGame();
}

void Kr21ThiefGame::StopGame() {
    isOn = false;
    OnStopped.Invoke();
    if (GetRemaining().empty()) OnWin.Invoke();
}

void Kr21ThiefGame::ResetGame() {
    for (Thief& thief : thieves) {
        if (thief.spriteRenderer) thief.spriteRenderer->SetSprite(thief.defaultSprite);
        ShowThief(thief, false);
        if (thief.clickable) thief.clickable->SetEnabled(true);
        thief.caught = false;
    }
}

std::vector<size_t> Kr21ThiefGame::GetRemaining() const {
    std::vector<size_t> remaining;
    for (size_t i = 0; i < thieves.size(); ++i)
        if (!thieves[i].caught) remaining.push_back(i);
    return remaining;
}

float Kr21ThiefGame::GetRandomDelay(Vector2 range) { return World::Get().random.Between(range.x, range.y); }

}  // namespace Framework::Custom
