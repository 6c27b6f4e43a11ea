#include "engine/content/GuidComponent.h"

#include <unordered_map>

#include "engine/core/GameObject.h"
#include "engine/core/Log.h"

namespace Engine {
namespace {

struct GuidHash {
    size_t operator()(const Guid& guid) const { return static_cast<size_t>(guid.high ^ guid.low); }
};
/// Copies share the identity of their original. The first one answers to it, and after its end the next.
std::unordered_map<Guid, std::vector<Ref<GuidComponent>>, GuidHash> known;

}  // namespace

void GuidComponent::OnCreate() {
    if (guid.IsEmpty()) return;
    std::vector<Ref<GuidComponent>>& holders = known[guid];
    const bool isDouble = !holders.empty() && GetInstanceId() > 0 && holders.front().GetInstanceId() > 0;
    if (isDouble && holders.front()->GetScene() == GetScene())
        Log::Error("Content gives " + ToText() + " the same id as " + holders.front()->ToText(), this);
    holders.push_back(this);
}

void GuidComponent::OnDestroy() {
    const auto entry = known.find(guid);
    if (entry == known.end()) return;
    std::erase_if(entry->second, [&](const auto& holder) { return holder.GetInstanceId() == GetInstanceId(); });
    if (entry->second.empty()) known.erase(entry);
}

GameObject* GuidComponent::Find(const Guid& guid) {
    const auto entry = guid.IsEmpty() ? known.end() : known.find(guid);
    return entry != known.end() ? &entry->second.front()->GetGameObject() : nullptr;
}

}  // namespace Engine
