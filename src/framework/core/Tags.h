#pragma once

#include "engine/core/DataAsset.h"
#include "engine/core/Ref.h"
#include "framework/Namespaces.h"

// Tags are data assets that are nothing but their names. Code compares them by name, `item.tag == wantedTag`, so two
// assets of one name are one tag. An empty reference equals only another one.

namespace Framework::Core {

/// The kind of an item: what it is for the gadgets, sockets and zones that it meets.
class KeyTag final : public DataAsset {
public:
    bool Equals(const Object* other) const;
    /// Tells assets apart, also those of one name.
    int32_t GetHashCode() const { return GetInstanceId(); }
};

/// The name of something that the apps of the series share.
class ShareableTag : public DataAsset {
public:
    /// Whether the other is of the same kind too.
    bool Equals(const Object* other) const;
    bool Equals(const ShareableTag* other) const { return other && GetName() == other->GetName(); }
    /// The same for equal names, in every app.
    int32_t GetHashCode() const { return GetInt32Hash(GetName()); }
};

class CharacterTag final : public ShareableTag {};
class SkinTag final : public ShareableTag {};
/// A room that receives travelling things.
class ShareableRoomTag final : public ShareableTag {};
/// A vehicle that the phone can call.
class ShareableVehicleTaskTag final : public ShareableTag {};

namespace Sockets {
/// The kind of a socket or of what fits into it: a seat, a left hand, a plate.
class SocketTag final : public DataAsset {
public:
    bool Equals(const Object* other) const;
    int32_t GetHashCode() const { return GetInstanceId(); }
};
}  // namespace Sockets
using Sockets::SocketTag;

/// Whether both are none or have one name.
inline bool IsSameTag(const Object* a, const Object* b) { return a == b || (a && b && a->GetName() == b->GetName()); }

}  // namespace Framework::Core

// References to tags compare their names.
#define COMPARE_BY_NAME(Tag)                                                \
    template <>                                                             \
    inline bool Engine::Ref<Tag>::operator==(const Ref<Tag>& other) const { \
        return Framework::Core::IsSameTag(Get(), other.Get());              \
    }                                                                       \
    template <>                                                             \
    inline bool Engine::Ref<Tag>::operator==(const Tag* other) const {      \
        return Framework::Core::IsSameTag(Get(), other);                    \
    }
COMPARE_BY_NAME(Framework::Core::KeyTag)
COMPARE_BY_NAME(Framework::Core::ShareableTag)
COMPARE_BY_NAME(Framework::Core::CharacterTag)
COMPARE_BY_NAME(Framework::Core::SkinTag)
COMPARE_BY_NAME(Framework::Core::ShareableRoomTag)
COMPARE_BY_NAME(Framework::Core::ShareableVehicleTaskTag)
COMPARE_BY_NAME(Framework::Core::Sockets::SocketTag)
#undef COMPARE_BY_NAME
