#pragma once

#include "engine/core/Component.h"
#include "framework/Namespaces.h"

namespace Framework::Custom {

class MenuMain;

/// The picture book that a new thing comes into each day, as the other menus know it.
class GiftMenuBase : public Behaviour {
public:
    /// Once, when it is put on the canvas. The template shows off what is new.
    virtual void Init(MenuMain& menuMain, const GameObject* showoffPrefab) = 0;
    virtual void OpenBook(bool silent) = 0;
};

}  // namespace Framework::Custom
