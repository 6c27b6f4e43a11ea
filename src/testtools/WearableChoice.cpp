#include "testtools/WearableChoice.h"

#include "characters/Outfit.h"
#include "engine/core/Copy.h"
#include "parts/DraggableTwins.h"

namespace Framework::FrameworkTests {
namespace {

/// Somebody may wear the original, and the copy has inherited the pictures on that person.
void LetGoOfWearer(Custom::Outfit& copy) {
    if (!copy.character) return;
    copy.character->onBodyStateChanged.RemoveOwner(&copy);
    copy.character->onHandsStateChanged.RemoveOwner(&copy);
    copy.character = nullptr;
    for (auto* pictures :
         {&copy.torsoClone, &copy.armRightClone, &copy.armLeftClone, &copy.legRightClone, &copy.legLeftClone})
        pictures->clear();
    copy.Unequip();  // it is folded again
}

GameObject& CopyWearable(const GameObject& item) {
    GameObject& copy = Copy(item);
    if (auto* twins = copy.GetComponent<Custom::DraggableTwins>()) twins->clones.clear();
    if (auto* handler = copy.GetComponent<SocketHandlerBase>()) handler->SetCurrentSocket(nullptr);
    if (auto* outfit = copy.GetComponent<Custom::Outfit>()) LetGoOfWearer(*outfit);
    return copy;
}

void TakeOffAndDestroy(GameObject& copy) {
    if (auto* handler = copy.GetComponent<SocketHandlerBase>()) handler->DiscardFromCurrentSocket(true);
    Object::DestroyNow(&copy);
}

}  // namespace

void WearableChoice::Fill(std::vector<Ref<GameObject>> items) {
    _items = std::move(items);
    _index = 0;
}

GameObject* WearableChoice::Step(int by) {
    DestroyCopy();
    std::erase_if(_items, [](const Ref<GameObject>& item) { return !item; });
    if (_items.empty()) return nullptr;
    _index = (_index + _items.size() + by) % _items.size();
    _copy = &CopyWearable(*_items[_index]);
    return _copy.Get();
}

void WearableChoice::DestroyCopy() {
    if (!_copy) return;
    if (auto* pair = _copy->GetComponent<Custom::DraggableTwins>())
        for (const Ref<Custom::DraggableTwins>& twin : Live(std::exchange(pair->clones, {}))) {
            twin->SetEnabled(false);  // the thing itself stays on for now
            TakeOffAndDestroy(twin->GetGameObject());
        }
    TakeOffAndDestroy(*_copy);
}

}  // namespace Framework::FrameworkTests
