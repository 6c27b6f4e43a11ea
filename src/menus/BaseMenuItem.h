#pragma once

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

/// A menu, or a single button, that the menu manager shows where a room has use for it.
class BaseMenuItem : public Behaviour {
public:
    Event<> OnShown, OnHidden;

    virtual void Show() {
        GetGameObject().SetActive(true);
        OnShown();
    }
    virtual void Hide() {
        GetGameObject().SetActive(false);
        OnHidden();
    }
    // Whether it reacts while it is shown.
    virtual void Enable() { SetEnabled(true); }
    virtual void Disable() { SetEnabled(false); }
};

}  // namespace Framework::Custom
