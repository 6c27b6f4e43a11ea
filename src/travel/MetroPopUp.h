#pragma once

#include "travel/StreetPopUp.h"

namespace Framework::Custom {

/// A window of the metro station. It shows what its template shows, whatever was touched, and closes by itself.
class MetroPopUp final : public StreetPopUp {
public:
    using StreetPopUp::Setup;
    void Setup(AppNavigationController*, const PopupAnimationProperties&) override {}
};

}  // namespace Framework::Custom
