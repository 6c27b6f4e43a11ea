#pragma once

#include "framework/Namespaces.h"

namespace Engine {
class GameObject;
}

namespace Framework::Core {

namespace Sockets {
struct ReceivingSetting;
}

/// A place that can hold a thing, and take it back when it returns: a surface or a socket.
class IHoldGameObject {
public:
    virtual ~IHoldGameObject() = default;

    virtual bool CanHold(GameObject* object) = 0;
    virtual bool IsHoldingMe(GameObject* object) = 0;
    virtual void HoldMe(GameObject* object) = 0;
    virtual void HoldMe(GameObject* object, const Sockets::ReceivingSetting* setting) = 0;
};

}  // namespace Framework::Core
