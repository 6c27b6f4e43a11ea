#pragma once

#include <optional>
#include <vector>

#include "engine/core/Transform.h"
#include "framework/core/Tags.h"

namespace Framework::Core::Sockets {

/// One way in which an item behaves differently in a kind of socket.
struct RECORD SocketHandlerReceiveEffectModule {
    enum class Type {
        Offset,           // moves it away from its usual place
        Rotation,         // turns it, in degrees
        Scale,            // resizes it
        ReceiveDuration,  // seconds on the way, in place of the socket's
        SnapOverride,     // where its preview sits; allows the preview in any case
        InstantSnap,      // its preview jumps
        DetectionRadius,  // diameter of a circle that must touch the socket
        DetectionOffset,  // the circle's centre from the item
        ColliderSize,     // of its touch area while it is held; a circle has its radius in x
        ColliderOffset,   // of its touch area while it is held
        SupportOffset,    // of its foot while it is held
        IgnoreDetection   // below 0.5: no full socket takes it; above: only a full one does
    };

    Vector2 value;
    Type type = Type::Offset;
    Ref<Transform> transform;
};

/// A kind of socket that an item fits into, and how it behaves there.
struct RECORD SocketHandlerTagData {
    Ref<SocketTag> tag;
    std::vector<SocketHandlerReceiveEffectModule> effects;
    /// It shows that it would fit, but is never received.
    bool hoverOnly = false;
    bool enabled = true;

    /// The value of the first effect of the type, or none.
    std::optional<Vector2> GetEffectValue(SocketHandlerReceiveEffectModule::Type type) const;
};

}  // namespace Framework::Core::Sockets
