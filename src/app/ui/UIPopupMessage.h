#pragma once

#include "app/ui/UIPopup.h"

namespace Framework::UI {

class UIPopupMessage : public UIPopup {};

}  // namespace Framework::UI
