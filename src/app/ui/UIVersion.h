#pragma once

#include "engine/ui/Text.h"
#include "rooms/Room.h"

namespace Framework::UI {

/// Tells the grown-ups in the main menu which version this is: "v1.4-s1-12-a" is version 1.4, which shares saves of
/// kind 1 and builds its rooms as of build 12. Its parent outlives scenes; of several labels one stays.
class UIVersion : public Behaviour {
public:
    Ref<Engine::Text> Text;

    static constexpr const char* OperatingSystem = "a";

    WIRED void ToggleVersion(bool enable);

    void OnCreate() override;
    void OnStart() override;

private:
    void HandleManagersReady();
    void HandleRoomLoad(Room* room);
};

}  // namespace Framework::UI
