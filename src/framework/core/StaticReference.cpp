/*
 * Keeps a map from identities to components: OnCreate enters the component, OnDestroy takes it
 * out, and Find reads the map. The identity is stored as 16 bytes, which GetGuid and SetGuid turn
 * into two 64-bit halves and back by the same order table. Entry and removal each work out the key
 * afresh, so the identity must stay the same between them, or the old entry remains.
 */
#include "framework/core/StaticReference.h"

#include <map>
#include <tuple>

#include "framework/core/Debug.h"

namespace Framework::Core {
namespace {

struct ByValue {
    bool operator()(const Guid& a, const Guid& b) const { return std::tie(a.high, a.low) < std::tie(b.high, b.low); }
};
std::map<Guid, Ref<StaticReference>, ByValue> references;

// The first eight of the sixteen bytes stand in groups of 4, 2 and 2, each from its lowest byte on.
constexpr int kOrder[16] = {3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15};

}  // namespace

StaticReference* StaticReference::Find(const Guid& guid) {
    const auto found = references.find(guid);
    return found != references.end() ? found->second.Get() : nullptr;
}

// Byte 0 has place 3 in the high half and is shifted by 56 - 24 = 32 bits. Any length but 16 gives
// an identity of zeros.
Guid StaticReference::GetGuid() const {
    uint64_t halves[2] = {};
    if (serializedGuid.size() == 16)
        for (int i = 0; i < 16; ++i)
            halves[kOrder[i] / 8] |= static_cast<uint64_t>(serializedGuid[i]) << (56 - kOrder[i] % 8 * 8);
    return {static_cast<int64_t>(halves[0]), static_cast<int64_t>(halves[1])};
}

void StaticReference::SetGuid(Guid guid) {
    serializedGuid.resize(16);
    for (int i = 0; i < 16; ++i)
        serializedGuid[i] = static_cast<uint8_t>((kOrder[i] < 8 ? guid.high : guid.low) >> (56 - kOrder[i] % 8 * 8));
}

void StaticReference::OnCreate() {
    // An identity that is new to the map gets an empty entry here, which passes the test below
    // without an error.
    Ref<StaticReference>& place = references[GetGuid()];
    if (place)
        Debug::LogError("StaticReference already contains a reference with the key of <b>" + GetName() +
                        "</b>. It will be overvritten!");
    place = this;
}

void StaticReference::OnDestroy() {
    const auto found = references.find(GetGuid());
    if (found == references.end())
        Debug::LogError("StaticReference doesn't contain a reference with the key of <b>" + GetName() +
                        "</b>. Still someone tries to unassign it!");
    else if (found->second.GetInstanceId() == GetInstanceId())  // a newer one may have taken the place
        references.erase(found);
}

}  // namespace Framework::Core
