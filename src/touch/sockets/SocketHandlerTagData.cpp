/*
 * Looks up an effect's value by type, keeping a missing effect apart from one set to (0, 0).
 */
#include "touch/sockets/SocketHandlerTagData.h"

namespace Framework::Core::Sockets {

std::optional<Vector2> SocketHandlerTagData::GetEffectValue(SocketHandlerReceiveEffectModule::Type type) const {
    for (const SocketHandlerReceiveEffectModule& effect : effects)
        if (effect.type == type) return effect.value;
    return std::nullopt;
}

}  // namespace Framework::Core::Sockets
