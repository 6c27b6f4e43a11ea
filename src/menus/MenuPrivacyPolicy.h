#pragma once

#include "engine/core/Task.h"
#include "menus/BaseMenuItem.h"

namespace Framework::Custom {

/// The button in the main menu that leads grown-ups to the privacy policy on the web.
class MenuPrivacyPolicy : public BaseMenuItem {
public:
    std::string policyUrl = "https://playroom.example/privacy";

    void OnStart() override;

private:
    void Run() { AskGrownUp(policyUrl); }
    static Task<> AskGrownUp(std::string address);
};

}  // namespace Framework::Custom
