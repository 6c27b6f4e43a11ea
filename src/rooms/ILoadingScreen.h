#pragma once

#include <vector>

#include "engine/graphics/Sprite.h"
#include "framework/Namespaces.h"

namespace Framework::Core::Rooms {

class Room;

/// Covers the screen while one room makes way for another. The rooms look for it among what outlives scenes.
class ILoadingScreen {
public:
    virtual ~ILoadingScreen() = default;
    virtual bool IsVisible() const = 0;
    virtual void ShowLoadingScreen(Room& room) = 0;
    virtual void ShowTooltips(const std::vector<Ref<Sprite>>& extraTooltips) = 0;
    virtual void HideLoadingScreenAndTooltip() = 0;
};

/// Makes the loading screen where there is none yet.
class ILoadingScreenLoader {
public:
    virtual ~ILoadingScreenLoader() = default;
    virtual void TrySetInstance() = 0;
};

}  // namespace Framework::Core::Rooms
