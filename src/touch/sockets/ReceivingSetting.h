#pragma once

#include "framework/Namespaces.h"

namespace Framework::Core::Sockets {

/// Wishes for one single receive.
struct ReceivingSetting {
    /// A full socket keeps its oldest item.
    bool ignoreMaxLimit = false;
    /// The items beside it hear of the newcomer.
    bool sendElementEvent = true;
    bool addToElementList = true;
    bool setAsCurrentSocket = true;
    bool disableTweens = false;
    /// Takes the item out of the socket that holds it.
    bool removeFromOtherSockets = true;
    /// Above 0 it counts before everything else.
    float overrideTweenDuration = 0;

    static ReceivingSetting FullSilent();
    static ReceivingSetting IgnoreMaxLimit();
    static ReceivingSetting DisableTweens();
    /// Lands in the next frame.
    static ReceivingSetting SkipFrame();
};

}  // namespace Framework::Core::Sockets
