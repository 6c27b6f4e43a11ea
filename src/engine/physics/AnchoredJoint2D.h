#pragma once

#include "engine/physics/Joint2D.h"

namespace Engine {

/// A joint between two points, each in the space of its own object.
class AnchoredJoint2D : public Joint2D {
public:
    DESIGNED Vector2 GetAnchor() const { return _anchor; }
    void SetAnchor(Vector2 anchor) {
        _anchor = anchor;
        OnChanged();
    }
    DESIGNED Vector2 GetConnectedAnchor() const { return _connectedAnchor; }
    void SetConnectedAnchor(Vector2 anchor) {
        _connectedAnchor = anchor;
        OnChanged();
    }
    /// Takes the place where the own anchor lies when the joint is made.
    DESIGNED bool IsAutoConfigureConnectedAnchor() const { return _autoConfigure; }
    void SetAutoConfigureConnectedAnchor(bool autoConfigure) {
        _autoConfigure = autoConfigure;
        OnChanged();
    }

private:
    Vector2 _anchor, _connectedAnchor;
    bool _autoConfigure = true;
};

}  // namespace Engine
