#include "minigames/locks/KeyManager.h"

#include "framework/managers/ManagerRunner.h"

namespace Framework::Custom {
namespace {

/// Fewer than five keys leave the last places empty.
bool CanBeChosen(const KeyManager::KeyWatcher& key) {
    return key.keyReference && !key.hasBeenGenerated && !key.hasBeenTapped;
}

}  // namespace

void KeyManager::OnCreate() {
    if (auto* rooms = FindManager<RoomManager>()) rooms->OnRoomLoaded.Add(this, &KeyManager::RoomLoaded);
}

void KeyManager::OnStart() {
    if (!HasBeenGenerated()) ChooseNext();
}

bool KeyManager::HasBeenGenerated() {
    return std::ranges::any_of(GetKeys(), [](const KeyWatcher* key) { return key->hasBeenGenerated; });
}

bool KeyManager::CanGenerate() {
    return std::ranges::any_of(GetKeys(), [](const KeyWatcher* key) { return CanBeChosen(*key); });
}

auto KeyManager::GenerateRandomKey() -> KeyWatcher* {
    std::vector<KeyWatcher*> left;
    for (KeyWatcher* key : GetKeys())
        if (CanBeChosen(*key)) left.push_back(key);
    return left.empty() ? nullptr : World::Get().random.Pick(left);
}

auto KeyManager::GetGeneratedKey() -> KeyWatcher* {
    for (KeyWatcher* key : GetKeys())
        if (key->hasBeenGenerated && !key->hasBeenTapped) return key;
    return nullptr;
}

auto KeyManager::GetKeyByDraggable(const Draggable& draggable) -> KeyWatcher* {
    for (KeyWatcher* key : GetKeys())
        if (key->keyReference.Get() == &draggable.GetGameObject()) return key;
    return nullptr;
}

void KeyManager::ChooseNext() {
    if (KeyWatcher* next = GenerateRandomKey()) next->hasBeenGenerated = true;
}

void KeyManager::RoomLoaded(Room* room) {
    const KeyWatcher* key = GetGeneratedKey();
    if (!key || !room || !key->keyReference) return;
    if (key->sceneReference.GetSceneName() != room->SaveHierarchy.GetSceneName()) return;
    key->keyReference->SetActive(true);
    if (auto* thing = key->keyReference->GetComponent<Draggable>()) {
        thing->onPointerDown.Remove(this, &KeyManager::KeyTouched);  // the same room may have come back
        thing->onPointerDown.Add(this, &KeyManager::KeyTouched);
    }
}

void KeyManager::KeyTouched(DownInputData data) {
    auto* thing = dynamic_cast<Draggable*>(data.target);
    if (!thing) return;
    thing->onPointerDown.Remove(this, &KeyManager::KeyTouched);
    if (KeyWatcher* key = GetKeyByDraggable(*thing)) key->hasBeenTapped = true;
    ChooseNext();
}

}  // namespace Framework::Custom
