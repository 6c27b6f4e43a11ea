/*
 * Collects the tools brought to a zone while a piece of a known kind lies in the socket, and turns
 * the piece into a toy when they match a recipe. ItemReceived finds the kind and starts listening
 * to the zone, and ToolBrought gathers tool indexes until TryRecipe can judge them. A match starts
 * a delayed SpawnRecycledItem, while a mismatch empties the list through ResetMachine. Taking the
 * piece out during the delay cancels the toy.
 */
#include "gadgets/machines/RecyclingManufacture.h"

#include "engine/core/Copy.h"
#include "touch/Draggable.h"

namespace Framework::Custom {

/// -1 for none of them.
static int32_t FindKey(const std::vector<Ref<KeyTag>>& keys, const Ref<KeyTag>& wanted) {
    const auto place = std::ranges::find_if(keys, [&](const Ref<KeyTag>& key) { return key == wanted; });
    return place == keys.end() ? -1 : static_cast<int32_t>(place - keys.begin());
}

void RecyclingManufacture::OnStart() {
    if (!recyclablesSocket) return;
    recyclablesSocket->onReceivedHandlerBase.Add(this, &RecyclingManufacture::ItemReceived);
    recyclablesSocket->onRemovedHandlerBase.Add(this, &RecyclingManufacture::ItemRemoved);
    // With a piece already in the socket and its saved index known, tools are listened for at
    // once, without waiting for ItemReceived.
    if (toolsZone && recyclablesSocket->GetCount() > 0 && _recyclableObjectIndex >= 0)
        toolsZone->onDraggableEnter.Add(this, &RecyclingManufacture::ToolBrought);
}

// The piece -----------------------------------------------------------------------------------------------------------

void RecyclingManufacture::ItemReceived(SocketBase*, SocketHandlerBase* item) {
    _currentRecyclableItem = item->GetComponent<Draggable>();
    const bool hasKey = _currentRecyclableItem && _currentRecyclableItem->keyTag;
    _recyclableObjectIndex = hasKey ? FindKey(recyclableKeys, _currentRecyclableItem->keyTag) : -1;
    if (toolsZone && _recyclableObjectIndex >= 0)
        toolsZone->onDraggableEnter.Add(this, &RecyclingManufacture::ToolBrought);
}

void RecyclingManufacture::ItemRemoved(SocketBase*, SocketHandlerBase*) {
    if (toolsZone) toolsZone->onDraggableEnter.Remove(this, &RecyclingManufacture::ToolBrought);
    if (_isToySpawning) ResetMachine();
    _currentRecyclableItem = nullptr;
    _recyclableObjectIndex = -1;
}

// Tools ---------------------------------------------------------------------------------------------------------------

void RecyclingManufacture::ToolBrought(ZoneEventData&, DraggableEventData& tool) {
    if (_isZoneCooling || _isToySpawning) return;
    // The pause begins before the key is looked at, so a thing without a key uses it up too.
    _isZoneCooling = true;
    CallLater(&RecyclingManufacture::ResetZoneCooling, zoneCoolDown);
    if (!tool.draggable || !tool.draggable->keyTag) return;
    const int32_t index = FindKey(toolsKeys, tool.draggable->keyTag);
    // A tool counts once, however often it is brought. One with an unknown key goes in as -1,
    // which spoils the match unless a recipe names -1.
    if (std::ranges::find(_toolsIndexList, index) == _toolsIndexList.end()) _toolsIndexList.push_back(index);
    // A failed try empties the list, so with the default of 2 a recipe can be reached only if it
    // names exactly two tools.
    if (static_cast<int32_t>(_toolsIndexList.size()) >= minNumberOfTools) TryRecipe();
}

GameObject* RecyclingManufacture::FindToy() const {
    for (const Tutorial& recipe : tutorial.tutorialsByFinalProducts) {
        const std::vector<int32_t>& needed = recipe.toolsIndexes;
        const auto isNeeded = [&](int32_t tool) { return std::ranges::find(needed, tool) != needed.end(); };
        // The brought tools hold no duplicates, so the order is free: {3, 0} fits a recipe of {0,
        // 3}, but {0, 1} does not.
        if (needed.size() != _toolsIndexList.size() || !std::ranges::all_of(_toolsIndexList, isNeeded)) continue;
        // An index of -1 becomes the largest size_t and fails the bounds check below. The first
        // recipe that fits decides, even if it has no toy for this kind of piece.
        const size_t kind = _recyclableObjectIndex;
        return kind < recipe.finalProducts.size() ? recipe.finalProducts[kind].Get() : nullptr;
    }
    return nullptr;
}

void RecyclingManufacture::TryRecipe() {
    _toyToSpawn = FindToy();
    if (!_toyToSpawn) {
        PlaySoundAt(*this, badToolClip);
        return ResetMachine();
    }
    PlaySoundAt(*this, goodToolClip);
    if (recycleItemEntity) recycleItemEntity->Play();
    _isToySpawning = true;
    CallLater(&RecyclingManufacture::SpawnRecycledItem, timeToRecicleItem);
}

void RecyclingManufacture::SpawnRecycledItem() {
    // ItemRemoved sets _currentRecyclableItem to null, so the piece is remembered here before the
    // socket is emptied.
    const Ref<Draggable> usedUp = _currentRecyclableItem;
    GameObject& toy = Copy(*_toyToSpawn, GetTransform());
    if (auto* thing = toy.GetComponent<Draggable>()) {
        thing->destroyForever = true;
        thing->BeginFall();
    }
    PlaySoundAt(*this, recycleItemClip);
    recyclablesSocket->TryToRemoveAll(false, true);
    if (usedUp) usedUp->DestroyMe(true);
    ResetMachine();
}

void RecyclingManufacture::ResetMachine() {
    // The kind of piece is left alone, so after a wrong set other tools can be tried on the same
    // piece.
    CancelCalls(&RecyclingManufacture::SpawnRecycledItem);
    if (recycleItemEntity) recycleItemEntity->Stop();
    _toolsIndexList.clear();
    _isToySpawning = false;
}

}  // namespace Framework::Custom
