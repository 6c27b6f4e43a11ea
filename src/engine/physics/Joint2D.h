#pragma once

#include <limits>

#include "engine/core/Component.h"
#include "engine/physics/Rigidbody2D.h"

namespace Engine {

/// Ties the body of its object to another one, or to a place in the world.
class Joint2D : public Behaviour {
public:
    /// None ties it to the world.
    DESIGNED const Ref<Rigidbody2D>& GetConnectedBody() const { return _connectedBody; }
    void SetConnectedBody(Ref<Rigidbody2D> body) {
        _connectedBody = body;
        OnChanged();
    }
    /// Whether the two still bump into each other.
    DESIGNED bool IsEnableCollision() const { return _enableCollision; }
    void SetEnableCollision(bool enable) {
        _enableCollision = enable;
        OnChanged();
    }
    /// The joint goes when it has to bear more.
    DESIGNED float breakForce = std::numeric_limits<float>::infinity();
    DESIGNED float breakTorque = std::numeric_limits<float>::infinity();

protected:
    /// Something that describes the joint has a new value.
    virtual void OnChanged() {}

private:
    Ref<Rigidbody2D> _connectedBody;
    bool _enableCollision = false;
};

}  // namespace Engine
