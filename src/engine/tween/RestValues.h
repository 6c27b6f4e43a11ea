#pragma once

#include <cstdint>
#include <unordered_map>
#include <utility>

#include "engine/math/Vector.h"

namespace Engine {

/// Remembers where swinging values are at home. Children tap quickly: a punch that is killed half-way, or overtaken by
/// the next one, leaves its object a little aside, and without this each tap would push it further away for good.
class RestValues {
public:
    /// A value of an object: its identifier and a number for the kind of value.
    struct Key {
        int32_t objectId;
        int32_t value;
        bool operator==(const Key&) const = default;
    };

    /// Where the value belongs: its home, if it still is where its last swing has left it, or else where it is now.
    Vector3 GetHome(Key key, Vector3 current) const;
    void Remember(Key key, Vector3 home, Vector3 leftAt);
    /// The value has come home.
    void Forget(Key key) { _places.erase(key); }
    /// Forgets all, and calls `visit(Key, home, leftAt)` for each.
    template <class Visit>
    void TakeAll(const Visit& visit) {
        for (const auto& [key, place] : std::exchange(_places, {})) visit(key, place.home, place.leftAt);
    }

private:
    struct Hash {
        size_t operator()(Key key) const {
            return static_cast<size_t>(key.objectId) * 4 + static_cast<size_t>(key.value);
        }
    };
    struct Place {
        Vector3 home, leftAt;
    };
    std::unordered_map<Key, Place, Hash> _places;
    size_t _tidyAt = 64;
};

}  // namespace Engine
