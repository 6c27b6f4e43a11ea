#pragma once

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Core {

/// Finds an object at the moment when a wired event needs it: the manager that is running by then, the socket nearest
/// to a hand. It can stand in for a stored value, or for the target of a call.
class DynamicEventParameter : public Behaviour {
public:
    virtual Object* GetObject() = 0;
    /// What kind of object it finds, known without looking for it.
    virtual const Type* GetObjectType() = 0;
};

}  // namespace Framework::Core
