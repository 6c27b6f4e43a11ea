#include "engine/content/Guid.h"

#include <random>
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

uint64_t Hash(std::string_view text, uint64_t hash) {
    for (const char c : text) hash = (hash ^ static_cast<uint8_t>(c)) * 0x100000001B3u;
    return hash ^ hash >> 31;
}

int DigitOf(char c) {
    return c >= '0' && c <= '9'   ? c - '0'
           : c >= 'a' && c <= 'f' ? c - 'a' + 10
           : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                  : -1;
}

}  // namespace

Guid Guid::Of(std::string_view text) {
    Guid guid;
    guid.Parse(text);
    return guid;
}

Guid Guid::Random() {
    static std::random_device device;
    auto draw = [] { return static_cast<int64_t>(static_cast<uint64_t>(device()) << 32 | device()); };
    return {draw(), draw()};
}

bool Guid::Parse(std::string_view text) {
    uint64_t halves[2] = {};
    int digits = 0;
    for (const char c : text) {
        if (c == '-') continue;
        const int digit = DigitOf(c);
        digits = digit < 0 ? 33 : digits + 1;
        if (digits > 32) break;
        uint64_t& half = halves[digits > 16];
        half = half << 4 | static_cast<uint64_t>(digit);
    }
    if (digits != 32 && !text.empty()) {
        halves[0] = Hash(text, 0xCBF29CE484222325u);
        halves[1] = Hash(text, 0x9E3779B97F4A7C15u);
    }
    high = static_cast<int64_t>(halves[0]);
    low = static_cast<int64_t>(halves[1]);
    return true;
}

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
