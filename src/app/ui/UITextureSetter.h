#pragma once

#include "app/ui/UIPopup.h"

namespace Framework::UI {

/// Gives popups the pictures of this edition, where they have none. Once in each run of the program.
class UITextureSetter : public Behaviour {
public:
    std::vector<Ref<UIPopup>> Popups;

    void SetupUI();

    void OnStart() override;
};

}  // namespace Framework::UI
