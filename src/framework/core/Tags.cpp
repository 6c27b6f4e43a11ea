/*
 * Gives tags an equality that asks for the same class as well as the same name, so a key tag never
 * equals a socket tag.
 */
#include "framework/core/Tags.h"

namespace Framework::Core {

namespace {
bool IsSameKind(const Object& tag, const Object* other) {
    return other && &other->GetType() == &tag.GetType() && IsSameTag(&tag, other);
}
}  // namespace

bool KeyTag::Equals(const Object* other) const { return IsSameKind(*this, other); }
bool ShareableTag::Equals(const Object* other) const { return IsSameKind(*this, other); }
bool SocketTag::Equals(const Object* other) const { return IsSameKind(*this, other); }

}  // namespace Framework::Core
